/*
 * Sets a scene for one song and returns a function that moves two things with the time: the fog
 * and the leaf in the hand of `chika`.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { bigLeaf } from '../../sound-stories/f/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { fog } from '../props/weather.ts';

export const picture: SongPicture = {
  backdrop: { sun: [1000, 150], clouds: [[250, 180, 0.9, 6]] },
  // biome-ignore format: a table.
  letters: [[620, 210, 110, -8], [1160, 260, 110, 8]],
  build(g) {
    hut(g).pose({ x: 1130, y: 604, k: 0.7 });
    const drift = fog(g, 1050, 490);
    makeCharacter(g, 'grandma').pose({
      x: 440,
      y: 615,
      k: 2.15,
      face: 'happy',
      arms: { l: REST, r: REST },
    });
    const chika = makeCharacter(g, 'chika');
    chika.pose({ x: 690, y: 615, k: 2.35, mouth: 'e', arms: { l: REST, r: { a: 35, b: -75 } } });
    const leaf = bigLeaf(g);
    // Read once, after the pose, because the figure then stays still.
    const hand = chika.handAt('r');
    return t => {
      drift(t);
      // The last number swings between 12 and 48, starting from 30 at time 0.
      leaf.pose(...hand, 2, 30 + 18 * Math.sin(7 * t));
    };
  },
};
