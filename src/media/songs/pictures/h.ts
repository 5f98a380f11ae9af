/*
 * Sets a still scene for one song, with `grandma` holding up a dirty, fogged pair of glasses while
 * `ada` stands by.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { hat } from '../../sound-stories/e/props.ts';
import { specs } from '../../sound-stories/h/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[660, 230, 120, -8], [880, 210, 100, 8]],
  build(g) {
    hut(g).pose({ x: 1120, y: 606, k: 0.8 });
    const grandma = makeCharacter(g, 'grandma');
    grandma.pose({
      x: 480,
      y: 615,
      k: 2.2,
      glasses: false,
      mouth: 'a',
      arms: { l: { to: [-22, -96], elbow: 'down' }, r: { to: [22, -96], elbow: 'down' } },
    });
    // Her own glasses are switched off above, so this is the one pair on her. Place and size come
    // from the posed figure and follow it if it changes.
    specs(g).pose(...grandma.at([0, -98]), 0.7 * grandma.scale(), { dirt: 1, fog: 0.7 });
    makeCharacter(g, 'ada').pose({
      x: 760,
      y: 615,
      k: 2.3,
      face: 'happy',
      arms: { l: REST, r: REST },
    });
    hat(g).pose(950, 630, 3);
  },
};
