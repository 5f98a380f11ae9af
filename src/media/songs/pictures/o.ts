/*
 * Sets up a picture of a character with both hands held out flat near two loose oranges, beside a
 * stall with a basket. Each prop is created and posed once, back to front.
 */
import { log } from '../../sound-stories/g/props.ts';
import { basket, orange, stall } from '../../sound-stories/o/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { pot } from '../../stage/props/household.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[690, 230, 130, -8], [350, 200, 90, 8]],
  build(g) {
    stall(g).pose({ x: 1020, y: 610 });
    // The basket shares the stall's x of 1020 and comes after it, so it shows in front.
    basket(g).pose({ x: 1020, y: 612, k: 1.7 });
    makeCharacter(g, 'titi').pose({
      x: 520,
      y: 615,
      k: 2.5,
      face: 'happy',
      mouth: 'o',
      arms: {
        l: { a: 140, b: -42, hand: 'flat', handRot: -30 },
        r: { a: 140, b: -42, hand: 'flat', handRot: -30 },
      },
    });
    // Opposite spins, -30 and 50, keep the two oranges from looking like copies.
    orange(g).pose({ x: 680, y: 596, r: 34, spin: -30 });
    orange(g).pose({ x: 775, y: 602, r: 30, spin: 50 });
    pot(g).pose({ x: 340, y: 630, k: 0.9 });
    log(g).pose({ x: 140, y: 630, k: 0.6 });
  },
};
