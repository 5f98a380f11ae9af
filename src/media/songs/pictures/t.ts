/*
 * Sets up a picture of a character pointing beside a bench that holds a row of three tomatoes and
 * a ring for one more. The bench is created first, so the row shows in front of it.
 */
import { REST } from '../../../rules/media/rig/arms.ts';
import { tomato } from '../../sound-stories/t/props.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { hut } from '../../stage/props/house.ts';
import { bench } from '../../stage/props/household.ts';
import { circle } from '../../stage/shapes.ts';
import { C } from '../../stage/stage.ts';
import type { SongPicture } from '../live/song-picture.ts';

export const picture: SongPicture = {
  // biome-ignore format: a table.
  letters: [[730, 250, 130, -8], [850, 340, 100, 8]],
  build(g) {
    hut(g).pose({ x: 1120, y: 606, k: 0.8 });
    makeCharacter(g, 'titi').pose({
      x: 500,
      y: 615,
      k: 2.7,
      face: 'smile',
      mouth: 'l',
      arms: { l: REST, r: { a: 100, b: -70, hand: 'point' } },
    });
    bench(g).pose({ x: 810, y: 634, k: 1.3 });
    // The tomatoes are 75 apart, so the next would be at 920; the ring's centre, 922, fits that
    // step. Move the ring whenever the row moves.
    for (const x of [695, 770, 845]) tomato(g).pose(x, 471, 1.7);
    // A ring where the fourth tomato goes.
    circle(g, [922, 440, 27], 'none', { stroke: C.amber, 'stroke-width': 8 });
  },
};
