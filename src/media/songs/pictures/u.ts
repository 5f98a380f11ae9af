/*
 * Sets up a picture of a surprised character shrugging with open hands next to a cup on a bench.
 * Both arms take the same values, which keeps the shrug even.
 */
import { cup } from '../../sound-stories/u/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[730, 230, 130, -8], [860, 340, 100, 8]],
  build(g) {
    hut(g).pose({ x: 1140, y: 604, k: 0.75 });
    bench(g).pose({ x: 860, y: 626, k: 1.3 });
    // The cup is created after the bench, or the bench would cover it.
    cup(g).pose({ x: 855, y: 624, k: 2.1 });
    makeCharacter(g, 'obi').pose({
      x: 510,
      y: 615,
      k: 2.7,
      shrug: 0.6,
      face: 'surprised',
      mouth: 'u',
      arms: { l: { a: 42, b: -70, hand: 'open' }, r: { a: 42, b: -70, hand: 'open' } },
    });
  },
};
