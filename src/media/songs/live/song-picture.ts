import type { SoundSong } from '../../../rules/media/songs/sound-songs.ts';
import type { Build, Draw } from '../../stage/kit.ts';
import { type BackdropOptions, makeBackdrop } from '../../stage/scenery/backdrop.ts';
import { circle, rect } from '../../stage/shapes.ts';
import { el, text, UI } from '../../stage/stage.ts';

type LetterSpot = readonly [x: number, y: number, size: number, angle: number];

/** What `pictures/<sound>.ts` exports. Only the stage's band from y 90 to 640 is seen. */
export interface SongPicture {
  /** Each option replaces that of the usual day. */
  readonly backdrop?: BackdropOptions;
  readonly letters: readonly LetterSpot[];
  readonly tileX?: number;
  /** Scenery, people and props, back to front. */
  readonly build: Build;
}

const USUAL_DAY: BackdropOptions = {
  theme: 'day',
  sun: [1000, 200],
  clouds: [
    [250, 180, 0.9, 6],
    [800, 150, 0.7, 4],
  ],
};
const TILE_Y = 270;

export function drawSongPicture(group: SVGGElement, song: SoundSong, picture: SongPicture): Draw {
  const backdrop = makeBackdrop(group, { ...USUAL_DAY, ...picture.backdrop });
  const move = picture.build(el(group, 'g'));
  const spellings = song.letter.split(' ');
  floatingLetters(group, spellings, picture.letters);
  letterTile(group, spellings.join(''), song.vowel, picture.tileX ?? 175);
  return t => {
    backdrop.pose(t);
    move?.(t);
  };
}

/** A sound with two spellings shows them in turn. */
function floatingLetters(parent: Element, spellings: string[], spots: readonly LetterSpot[]): void {
  for (const [place, [x, y, size, angle]] of spots.entries()) {
    const transform = `rotate(${angle} ${x} ${y})`;
    text(parent, spellings[place % spellings.length]!, { x, y, 'font-size': size, transform });
  }
}

function letterTile(parent: Element, letters: string, vowel: boolean, x: number): void {
  const g = el(parent, 'g', { 'data-part': 'tile' });
  const edge = { stroke: UI.cardEdge, 'stroke-width': 7 };
  rect(g, [x - 105, TILE_Y - 115, 210, 230, 34], UI.card, edge);
  // A tail would run into the dot.
  const baseline = TILE_Y + (/[gp]/.test(letters) ? 14 : 40);
  text(g, letters, { x, y: baseline, 'font-size': letters.length > 1 ? 140 : 170 });
  circle(g, [x, TILE_Y + 82, 14], vowel ? UI.vowel : UI.consonant);
}
