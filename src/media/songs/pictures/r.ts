/*
 * Sets up a picture of a character walking behind a rolling tyre, with a rat and a rain cloud. The
 * rain is the one moving part, and build passes its draw function on.
 */
import { tyre } from '../../sound-stories/r/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import type { SongPicture } from '../live/song-picture.ts';
import { rat } from '../props/animals.ts';
import { rainCloud } from '../props/weather.ts';

export const picture: SongPicture = {
  backdrop: { clouds: [[250, 180, 0.9, 6]] },
  // biome-ignore format: a table.
  letters: [[680, 230, 120, -8], [1170, 360, 100, 8]],
  build(g) {
    const rain = rainCloud(g, 880, 185);
    makeCharacter(g, 'chidi').pose({
      x: 500,
      y: 615,
      k: 2.65,
      walk: 1.1,
      face: 'happy',
      mouth: 'u',
      look: 0.5,
      arms: { l: { a: 28, b: 30 }, r: { a: 48, b: -10, hand: 'flat' } },
    });
    tyre(g).pose(730, 622, 2.5, 25);
    rat(g).pose({ x: 1060, y: 624, k: 1.8 });
    // Without this return the streaks would never be placed, and would all stay where they were
    // created.
    return rain;
  },
};
