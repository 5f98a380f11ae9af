/*
 * Sets a still scene for one song: two characters, a dog, and a book and a pen placed near the
 * ground. The satchel hangs on `chika` by points taken from the posed figure.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { icon, satchel } from '../../sound-stories/d/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { place } from '../../stage/stage.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { dog } from '../props/animals.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[610, 210, 110, -8], [880, 240, 120, 8]],
  build(g) {
    hut(g).pose({ x: 260, y: 606, k: 0.52 });
    tree(g).pose({ x: 1160, y: 606, k: 1.05 });
    makeCharacter(g, 'papa').pose({
      x: 450,
      y: 615,
      k: 2.15,
      arms: { l: REST, r: { a: 80, b: -85, hand: 'open' } },
    });
    const chika = makeCharacter(g, 'chika');
    chika.pose({
      x: 770,
      y: 615,
      k: 2.3,
      mouth: 'l',
      arms: { l: { a: 100, b: -60, hand: 'open' }, r: { a: 28, b: 2 } },
    });
    // Needs the pose above, as `at` turns points of the figure into points of the scene. The 2.3
    // repeats the figure's own, so change them together.
    satchel(g).pose(chika.at([-11, -109]), chika.at([19, -54]), 2.3);
    dog(g).pose({ x: 1030, y: 630, k: 1.6 });
    place(icon(g, 'book'), 570, 592, 1.4);
    place(icon(g, 'pen'), 665, 600, 1.3);
  },
};
