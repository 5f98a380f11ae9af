/*
 * Sets up a sunset picture of two characters who both hold the mouth shape 'm', with a hut on the
 * left and a palm on the right. Nothing is returned from build, so the poses are set once.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  backdrop: { theme: 'sunset', sun: [1010, 430] },
  // biome-ignore format: a table.
  letters: [[700, 220, 120, -8], [930, 240, 100, 8]],
  build(g) {
    hut(g).pose({ x: 290, y: 608, k: 0.6 });
    tree(g, { palm: true }).pose({ x: 1160, y: 608, k: 1.15 });
    // Both hands go to the cheek. The dx values, -5 and 5, mirror each other, so change them as a
    // pair to keep the hands even.
    makeCharacter(g, 'grandma').pose({
      x: 530,
      y: 615,
      k: 2.15,
      face: 'happy',
      mouth: 'm',
      arms: {
        l: { to: 'cheek', dx: -5, dy: 6, elbow: 'down' },
        r: { to: 'cheek', dx: 5, dy: 6, elbow: 'down' },
      },
    });
    makeCharacter(g, 'ada').pose({
      x: 800,
      y: 615,
      k: 2.3,
      face: 'smile',
      mouth: 'm',
      arms: { l: REST, r: { to: 'nose', dx: 4, hand: 'point', handAngle: 215, elbow: 'down' } },
    });
  },
};
