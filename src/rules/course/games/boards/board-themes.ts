/*
 * Holds the themes for the mind map, each with its name in English and Igbo, a picture and a few
 * starter words. The pictures are put together once, while the module loads, and all go through
 * `scene`, so they share the same setting.
 */
import { artFigure, artScene } from '../clip-art/clip-art.ts';
import { placed } from '../clip-art/pen.ts';
import { MARKET_TABLE } from './board-props.ts';

/** A theme of the mind map; the starters are words the adult may offer. */
export interface BoardTheme {
  readonly id: string;
  readonly en: string;
  readonly igbo: string;
  readonly picture: string;
  /**
   * The tests expect six for each theme.
   */
  readonly starters: readonly string[];
}

/**
 * Six themes, a number the tests also hold to. Most figures are called by name through
 * `artFigure`; the market table is ready-made drawing from the props, so it needs `placed` for its
 * position and size.
 */
export const BOARD_THEMES: readonly BoardTheme[] = [
  {
    id: 'water',
    en: 'Water',
    igbo: 'Mmiri',
    picture: scene(
      artFigure('tap', 76, 62, 1.9),
      artFigure('fish', 230, 66, 2.2, true),
      artFigure('water', 160, 190, 3.2),
    ),
    starters: ['drink', 'river', 'rain', 'wash', 'cold', 'fish'],
  },
  {
    id: 'food',
    en: 'Food',
    igbo: 'Nri',
    picture: scene(
      artFigure('corn', 58, 100, 2.3),
      artFigure('pot', 170, 104, 1.7),
      artFigure('pie', 262, 120, 1.6),
    ),
    starters: ['yam', 'rice', 'beans', 'eat', 'hot', 'cook'],
  },
  {
    id: 'home',
    en: 'Home',
    igbo: 'Ụlọ',
    picture: scene(
      artFigure('house', 112, 94, 1.8),
      artFigure('adult', 238, 110, 1.4),
      artFigure('girl', 292, 128, 1.2, true),
    ),
    starters: ['mother', 'sleep', 'door', 'help', 'family', 'sweep'],
  },
  {
    id: 'market',
    en: 'Market',
    igbo: 'Ahịa',
    picture: scene(
      artFigure('umbrella', 206, 66, 2.4),
      artFigure('adult', 56, 108, 1.7),
      placed(MARKET_TABLE, 206, 146, 2),
    ),
    starters: ['buy', 'sell', 'money', 'tomato', 'busy', 'walk'],
  },
  {
    id: 'school',
    en: 'School',
    igbo: 'Ụlọ akwụkwọ',
    picture: scene(
      artFigure('school', 122, 78, 1.7),
      artFigure('book', 90, 168, 1.2),
      artFigure('boy', 276, 116, 1.9, true),
    ),
    starters: ['read', 'write', 'teacher', 'friend', 'book', 'desk'],
  },
  {
    id: 'animals',
    en: 'Animals',
    igbo: 'Anụmanụ',
    picture: scene(
      artFigure('goat', 70, 106, 2.5),
      artFigure('hen', 172, 134, 1.5),
      artFigure('dog', 268, 125, 1.6, true),
    ),
    starters: ['goat', 'hen', 'dog', 'run', 'eat', 'farm'],
  },
];

/**
 * Takes the figures as separate arguments and turns the ground off for all of them, unlike the
 * story pictures, which keep the default. It must stay a hoisted function, as the list above calls
 * it on loading.
 */
function scene(...figures: string[]): string {
  return artScene(figures, { ground: false });
}
