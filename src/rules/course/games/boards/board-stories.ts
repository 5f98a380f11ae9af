import { artFigure, artScene, artText } from '../clip-art/clip-art.ts';
import { COB } from '../clip-art/nature.ts';
import { disc, line, PAINT, patch, placed } from '../clip-art/pen.ts';

/** A short story that the class corrects and then goes on with. */
export interface BoardStory {
  readonly id: string;
  readonly title: string;
  readonly sentences: readonly BoardSentence[];
  readonly picture: string;
  readonly next: { readonly igbo: string; readonly en: string };
}

export interface BoardSentence {
  readonly text: string;
  /** The right word as it stands in the text, and the wrong one that the game puts in its place. */
  readonly swap: readonly [right: string, wrong: string];
  readonly picture: string;
}

const WHAT_NEXT = { igbo: 'Gịnị ga-eme ọzọ?', en: 'What happens next?' };

export const BOARD_STORIES: readonly BoardStory[] = [
  {
    id: 'share-corn',
    title: 'Ada Shares Her Corn',
    sentences: [
      {
        text: 'Ada has a big cob of corn.',
        swap: ['big', 'pig'],
        picture: artScene([
          artFigure('sun', 42, 42, 0.9),
          artFigure('corn', 262, 92, 2.2),
          artFigure('girl', 126, 112, 1.7),
          cob(164, 84, 1.7),
        ]),
      },
      {
        text: 'Obi has no food in his bag.',
        swap: ['food', 'foot'],
        picture: artScene([
          artFigure('tree', 54, 98, 1.7),
          artFigure('boy', 160, 112, 1.7),
          artFigure('bag', 244, 138, 1.6),
        ]),
      },
      {
        text: 'Ada cooks the corn in a hot pot.',
        swap: ['hot', 'hat'],
        picture: artScene([
          artFigure('girl', 96, 112, 1.7),
          cob(194, 84, 1.5),
          cob(228, 84, 1.5),
          artFigure('pot', 212, 128, 2),
        ]),
      },
      {
        text: 'Now Ada and Obi eat the corn.',
        swap: ['eat', 'it'],
        picture: artScene([
          artFigure('girl', 94, 112, 1.7),
          cob(130, 92, 1.2),
          artFigure('boy', 226, 112, 1.7, true),
          cob(190, 92, 1.2),
        ]),
      },
    ],
    picture: artScene([
      artFigure('house', 60, 92, 1.4),
      artFigure('girl', 152, 116, 1.6),
      cob(196, 92, 1.5),
      artFigure('boy', 240, 116, 1.6, true),
    ]),
    next: WHAT_NEXT,
  },
  {
    id: 'dez-helps',
    title: 'Dez Helps the Hen',
    sentences: [
      {
        text: 'The hen sat on her nest.',
        swap: ['hen', 'pen'],
        picture: artScene([
          artFigure('tree', 62, 90, 1.9),
          artFigure('hen', 206, 96, 2),
          artFigure('nest', 200, 146, 2.2),
        ]),
      },
      {
        text: 'One egg fell and rolled down the hill.',
        swap: ['egg', 'leg'],
        picture: artScene([
          artFigure('hill', 128, 104, 4.4),
          artFigure('hen', 120, 24, 0.9),
          artFigure('egg', 213, 106, 1.4),
          line('M184 56q14 4 20 17M200 50q14 6 20 22'),
        ]),
      },
      {
        text: 'Dez put the egg in a cup.',
        swap: ['cup', 'cap'],
        picture: artScene([
          artFigure('dez', 104, 124, 2.6),
          artFigure('egg', 234, 106, 1.8),
          artFigure('cup', 238, 140, 2),
        ]),
      },
      {
        text: 'Then a little chick popped out.',
        swap: ['chick', 'stick'],
        picture: artScene([
          artFigure('dez', 66, 136, 1.9),
          artFigure('chick', 164, 96, 1.2),
          artFigure('cup', 168, 140, 2),
          artFigure('hen', 258, 124, 1.7, true),
        ]),
      },
    ],
    picture: artScene([
      artFigure('sun', 160, 40, 0.9),
      artFigure('dez', 84, 126, 2.4),
      artFigure('egg', 166, 152, 1.3),
      artFigure('hen', 242, 122, 2, true),
    ]),
    next: WHAT_NEXT,
  },
  {
    id: 'obi-honest',
    title: 'Obi Finds a Bag',
    sentences: [
      {
        text: 'Obi sees a bag on the road.',
        swap: ['bag', 'bug'],
        picture: artScene([
          patch(PAINT.sand, 'M0 166H320V192H0Z'),
          artFigure('tree', 262, 88, 1.8),
          artFigure('boy', 92, 116, 1.6),
          artFigure('bag', 190, 144, 1.5),
        ]),
      },
      {
        text: 'It is full of money!',
        swap: ['money', 'honey'],
        picture: artScene([
          coin(112, 50),
          coin(160, 32),
          coin(208, 50),
          artFigure('bag', 160, 122, 2.4),
        ]),
      },
      {
        text: 'He gives it back to a man at the bus.',
        swap: ['bus', 'bun'],
        picture: artScene([
          artFigure('bus', 246, 104, 1.5),
          artFigure('boy', 56, 122, 1.5),
          artFigure('adult', 150, 106, 1.5, true),
          artFigure('bag', 102, 124, 0.9),
        ]),
      },
      {
        text: 'The man is so glad.',
        swap: ['man', 'pan'],
        picture: artScene([
          artFigure('bus', 236, 104, 1.6),
          artFigure('boy', 62, 126, 1.4),
          artFigure('adult', 174, 106, 1.5, true),
          artFigure('bag', 112, 140, 1.1),
        ]),
      },
    ],
    picture: artScene([
      artFigure('boy', 100, 112, 1.7),
      artFigure('bag', 218, 134, 1.9),
      artText('?', 218, 70, 56),
    ]),
    next: WHAT_NEXT,
  },
];

function cob(x: number, y: number, scale: number): string {
  return placed(COB, x, y, scale);
}

function coin(x: number, y: number): string {
  return disc(PAINT.yellow, x, y, 20) + artText('₦', x, y + 10, 28);
}
