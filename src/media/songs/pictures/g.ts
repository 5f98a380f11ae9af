/*
 * Sets a scene for one song in which the frog alone moves. The rest is posed once in `build`, and
 * the returned function poses the frog for each time it is given.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { frog, log } from '../../sound-stories/g/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { tree } from '../../stage/props/outdoors.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { dog } from '../props/animals.ts';
import { bag } from '../props/things.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[650, 220, 120, -8], [810, 290, 100, 8]],
  build(g) {
    tree(g, { palm: true }).pose({ x: 1170, y: 604, k: 1.1 });
    log(g).pose({ x: 800, y: 626, k: 1 });
    // Made here but not posed until the returned function is first called.
    const sitter = frog(g);
    makeCharacter(g, 'ada').pose({
      x: 490,
      y: 615,
      k: 2.7,
      mouth: 'u',
      look: 0.4,
      arms: { l: REST, r: { to: 'throat', dy: 5, hand: 'flat', elbow: 'down' } },
    });
    dog(g).pose({ x: 1120, y: 634, k: 1.5 });
    bag(g).pose({ x: 300, y: 630, k: 1.4 });
    // `puff` runs between 0 and 1 and is 0.5 at time 0.
    return t => sitter.pose({ x: 810, y: 568, k: 2, puff: 0.5 + 0.5 * Math.sin(6 * t) });
  },
};
