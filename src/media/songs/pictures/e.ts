/*
 * Sets a still scene for one song, in which `chika` points, with a hen, a hat and a net to one
 * side.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { hat, hen } from '../../sound-stories/e/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { net } from '../props/things.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[690, 240, 130, -8], [830, 320, 100, 8]],
  build(g) {
    hut(g).pose({ x: 300, y: 608, k: 0.55 });
    net(g).pose({ x: 1120, y: 612, k: 1.55 });
    hen(g).pose({ x: 860, y: 624, k: 3.4 });
    // These fixed numbers belong to the hen at 860, 624. Moving the hen alone would leave the hat
    // behind.
    hat(g).pose(868, 516, 3.2, 14);
    makeCharacter(g, 'chika').pose({
      x: 530,
      y: 615,
      k: 2.7,
      face: 'surprised',
      mouth: 'e',
      look: 0.5,
      arms: { l: REST, r: { a: 62, b: 0, hand: 'point' } },
    });
  },
};
