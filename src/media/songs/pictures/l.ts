/*
 * Sets up a sunset picture in which a character holds out a lit lamp, with a hen, a tree and a
 * bell around. The lamp's place is worked out from the character's pose; the other places are
 * fixed numbers.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { hen, lamp } from '../../sound-stories/l/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { tree } from '../../stage/props/outdoors.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { bell } from '../props/things.ts';

export const picture: SongPicture = {
  backdrop: { theme: 'sunset', sun: [1200, 450] },
  // biome-ignore format: a table.
  letters: [[370, 230, 110, -8], [730, 210, 110, 6]],
  build(g) {
    tree(g).pose({ x: 980, y: 612, k: 1.4 });
    hen(g).pose({ x: 950, y: 345, k: 1.5 });
    const titi = makeCharacter(g, 'titi');
    titi.pose({
      x: 520,
      y: 615,
      k: 2.6,
      face: 'happy',
      mouth: 'l',
      arms: { l: REST, r: { a: 110, b: -10 } },
    });
    // Ask for the hand only after the pose is set, so that the lamp lands in it and follows any
    // change to the arm.
    const [x, y] = titi.handAt('r');
    lamp(g).pose({ x, y, k: 2.2, lit: 1 });
    bell(g).pose({ x: 800, y: 630, k: 1.3 });
  },
};
