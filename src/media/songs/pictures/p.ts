/*
 * Sets up a cooking scene: a pot on a hearth with its lid tipped, one character with a flat hand
 * by the mouth, and another looking on at rest. The cooking props share x 880 and must move
 * together.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { hearth, lid } from '../../sound-stories/p/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { pot } from '../../stage/props/household.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[760, 230, 120, -8], [890, 300, 95, 8]],
  build(g) {
    hut(g).pose({ x: 1150, y: 604, k: 0.7 });
    pot(g).pose({ x: 880, y: 578, k: 1.25 });
    // The hearth comes after the pot and so overlaps it. The lid comes last and repeats the pot's
    // 578 and 1.25 to stay fitted to it.
    hearth(g).pose(880, 626, 1.35, 0.4, 1.5);
    lid(g).pose(880, 578, 1.25, 22, -9);
    makeCharacter(g, 'mama').pose({
      x: 410,
      y: 615,
      k: 2.15,
      face: 'happy',
      arms: { l: REST, r: REST },
    });
    makeCharacter(g, 'obi').pose({
      x: 630,
      y: 615,
      k: 2.3,
      mouth: 'u',
      look: 0.5,
      arms: {
        l: REST,
        r: { to: 'mouth', dx: 20, dy: -4, hand: 'flat', handAngle: 180, elbow: 'down' },
      },
    });
  },
};
