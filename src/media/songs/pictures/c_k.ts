/*
 * Sets a still scene for one song, building a house from plain shapes and hanging a basket from
 * the hand of `ada`.
 */
import { BASKET_HANDLE_Y, basket, cat, doorway } from '../../sound-stories/c_k/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { path, rect } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { sack } from '../props/things.ts';

export const picture: SongPicture = {
  tileX: 185,
  // biome-ignore format: a table.
  letters: [[500, 220, 120, -8], [620, 200, 110, 8]],
  build(g) {
    tree(g).pose({ x: 350, y: 606, k: 0.95 });
    // The wall ends at 200 + 412 = 612, where the doorway stands. The roof below reaches 40 past
    // it on both sides.
    rect(g, [740, 200, 520, 412], C['mud-wall']);
    path(g, 'M700 212 L790 104 H1210 L1300 212 Z', C['wall-top']);
    doorway(g).pose({ x: 870, y: 612, k: 1.4 });
    cat(g).pose({ x: 1060, y: 626, k: 1.5, sit: 1, look: -0.5 });
    const ada = makeCharacter(g, 'ada');
    ada.pose({
      x: 690,
      y: 620,
      k: 2.4,
      mouth: 'u',
      look: 0.6,
      arms: { l: { a: 28, b: 0 }, r: { to: [48, -110], elbow: 'down' } },
    });
    // Read after `pose`, since the hand's place follows from it.
    const [x, y] = ada.handAt('l');
    // The handle's offset is multiplied by the basket's own 1.5, so the handle meets the hand.
    // Change both together.
    basket(g).pose(x, y - 1.5 * BASKET_HANDLE_Y, 1.5);
    sack(g).pose({ x: 1195, y: 634, k: 1.25 });
  },
};
