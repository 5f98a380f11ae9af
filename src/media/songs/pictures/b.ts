/*
 * Sets a still scene for one song, with a bus, three flowers, a bug and two characters side by
 * side. `build` returns no function, so it adds no movement.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { flower } from '../../sound-stories/b/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { bug } from '../props/animals.ts';
import { bus } from '../props/things.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[650, 220, 120, -8], [1150, 260, 110, 8]],
  build(g) {
    bus(g).pose({ x: 200, y: 606, k: 0.95 });
    flower(g, 'red').pose({ x: 950, y: 624, k: 1.1, open: 1 });
    flower(g, 'magenta').pose({ x: 1080, y: 624, k: 1, open: 1 });
    // Gives no `open`, unlike the two flowers before it, so this one keeps the prop's default.
    flower(g, 'orange').pose({ x: 1200, y: 624, k: 0.95 });
    bug(g).pose({ x: 655, y: 630, k: 1.5 });
    // Of the two characters, this one has a mouth shape set.
    makeCharacter(g, 'chidi').pose({
      x: 520,
      y: 615,
      k: 2.35,
      face: 'happy',
      mouth: 'o',
      arms: { l: { a: 70, b: -40, hand: 'open' }, r: { a: 70, b: -40, hand: 'open' } },
    });
    makeCharacter(g, 'grandma').pose({
      x: 790,
      y: 615,
      k: 2.1,
      face: 'happy',
      arms: { l: REST, r: REST },
    });
  },
};
