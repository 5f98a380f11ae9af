/*
 * Sets up a picture of a baby asleep on a mat between two characters, one with a finger to the
 * lips. Creation order gives the overlap: the mat comes before the baby, so the baby lies on top.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { baby } from '../../sound-stories/m/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { mat } from '../../stage/props/household.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { mudPuddle } from '../props/weather.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[610, 230, 120, -8], [740, 330, 90, 8]],
  build(g) {
    hut(g).pose({ x: 1160, y: 604, k: 0.7 });
    // A size of 105 makes the pool span x 105 to 315, left of the character at 440.
    mudPuddle(g, 210, 612, 105);
    mat(g).pose({ x: 690, y: 636, k: 1 });
    baby(g).pose(690, 620, 1.9, 0, { asleep: 1 });
    makeCharacter(g, 'titi').pose({
      x: 440,
      y: 615,
      k: 2.4,
      face: 'happy',
      mouth: 'm',
      arms: { l: REST, r: { to: 'lips', dx: 2, hand: 'point', handAngle: 195, elbow: 'down' } },
    });
    // The two characters stand 250 to either side of the baby's 690.
    makeCharacter(g, 'mama').pose({
      x: 940,
      y: 615,
      k: 2.1,
      face: 'happy',
      arms: { l: REST, r: REST },
    });
  },
};
