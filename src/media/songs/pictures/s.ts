/*
 * Sets up a picture of a bicycle with air puffing from its valve towards a character. The puffs
 * stand still, because they are drawn once for the fixed moment 1.4.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { airPuffs } from '../../stage/effects.ts';
import { bicycle } from '../../stage/props/bicycle.ts';
import { el } from '../../stage/stage.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  tileX: 185,
  // biome-ignore format: a table.
  letters: [[700, 220, 130, -8], [820, 300, 90, 8], [950, 210, 110, -4]],
  build(g) {
    // This group is made before the bicycle so that the puffs lie behind it, but it is filled
    // later, since the valve's place is known only once the bicycle is posed.
    const puffs = el(g, 'g');
    const bike = bicycle(g).pose({ x: 930, y: 608, k: 2.5, flat: 0.75 });
    airPuffs(puffs, 1.4, {
      from: bike.valve(),
      dir: [-170, -70],
      t0: 0,
      t1: 3,
      every: 0.14,
      life: 0.9,
      size: 18,
    });
    makeCharacter(g, 'ada').pose({
      x: 520,
      y: 608,
      k: 2.75,
      face: 'smile',
      mouth: 's',
      arms: { l: REST, r: { to: [46, -94], hand: 'flat', handAngle: 90, elbow: 'down' } },
    });
  },
};
