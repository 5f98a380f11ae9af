/*
 * Sets a still scene for one song, with a hut, a tree, mangoes, a broom and a surprised `ada`.
 * `build` returns no function, so it adds no movement.
 */
import { broom, mango } from '../../sound-stories/a/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[350, 200, 100, -8], [830, 190, 120, 6]],
  build(g) {
    hut(g).pose({ x: 300, y: 610, k: 0.6 });
    tree(g).pose({ x: 1060, y: 612, k: 1.4 });
    // This mango and the next two stand at 1060 and 100 to either side, around the tree's `x` of
    // 1060. Move them with the tree.
    mango(g).pose(960, 310, 1.7);
    mango(g).pose(1060, 235, 1.7);
    mango(g).pose(1160, 305, 1.7);
    broom(g).pose(760, 618, 1.8, -86);
    mango(g).pose(950, 598, 2, 20);
    makeCharacter(g, 'ada').pose({
      x: 590,
      y: 615,
      k: 2.5,
      lift: 14,
      face: 'surprised',
      mouth: 'a',
      arms: { l: { a: 105, b: -20, hand: 'open' }, r: { a: 105, b: -20, hand: 'open' } },
    });
  },
};
