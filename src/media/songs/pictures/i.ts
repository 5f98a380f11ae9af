/*
 * Sets up a picture of a palm, a board with the letter i chalked on it, and a character with one
 * hand up. Its build hands back no draw function.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { board } from '../../sound-stories/i/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { text } from '../../stage/stage.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[360, 250, 110, -8], [690, 230, 120, 6]],
  build(g) {
    tree(g, { palm: true }).pose({ x: 1170, y: 608, k: 1.1 });
    const easel = board(g);
    easel.pose(900, 622, 1.15);
    // The letter goes into the board's own chalk element and inherits its fill; 'none' keeps an
    // inherited outline off it.
    text(easel.chalk, 'i', { y: -168, 'font-size': 170, fill: 'inherit', stroke: 'none' });
    makeCharacter(g, 'chika').pose({
      x: 520,
      y: 615,
      k: 2.7,
      face: 'happy',
      mouth: 'e',
      arms: { l: REST, r: { a: 100, b: -70, hand: 'up' } },
    });
  },
};
