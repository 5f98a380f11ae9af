/*
 * Builds the garden once and returns a function that draws it at a given time. The sunrise
 * finishes before the first pop, then the flowers, the fists and the rings all follow the same
 * cues. The characters must be posed before the rings are drawn, because the rings read the
 * positions of Chidi's hands.
 */
import { back, lerp, ramp, riseFall, seg } from '../../../rules/media/timing.ts';
import { aim, closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { circle, ellipse, rect } from '../../stage/shapes.ts';
import { C, el, opacity, place, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { POPS, poseChidi, poseGrandma } from './people.ts';
import { handHits } from './popping.ts';
import { FLOWER_HEAD_Y, flower } from './props.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

// biome-ignore format: a table.
const ROW = [['b1', 'red', 770], ['b2', 'magenta', 910], ['b3', 'orange', 1050]] as const;
const BED_Y = 612;
const FLOWER_SIZE = 1.1;

/** Chidi waits for the sun. Then he pops his fists, "b", and each time a bud opens. */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, garden);
}

function garden(group: SVGGElement): Draw {
  const { backdrop, world, film } = makeLocation(group, {
    birds: true,
    // biome-ignore format: a table.
    clouds: [[230, 175, 1, 5], [900, 130, 0.8, 4]],
  });
  const heavens = el(null, 'g');
  // Put right after the backdrop's first child, so the sun lies above that and below the rest. It
  // has no parent until then.
  backdrop.g.firstElementChild?.after(heavens);
  const risingSun = el(heavens, 'g');
  circle(risingSun, [0, 0, 110], '#FFF3B0', { 'fill-opacity': 0.3 });
  circle(risingSun, [0, 0, 78], '#FFEE9A', { 'fill-opacity': 0.45 });
  circle(risingSun, [0, 0, 52], '#FFC93C');

  // Centred on the middle flower and reaching from 695 to 1125, which takes in the whole row.
  ellipse(world, [910, BED_Y + 2, 215, 15], C.mud);
  const flowers = ROW.map(([name, colour, x]) => ({ name, x, plant: flower(world, colour) }));
  const grandma = makeCharacter(world, 'grandma');
  const chidi = makeCharacter(world, 'chidi');
  const rings = el(world, 'g');
  // Made last so that it dims everything else in the world.
  const veil = rect(world, [-400, -400, 2080, 1520], '#5A6A9A', { 'data-prop': 'veil' });

  return t => {
    // Runs from 13 to 15.4, so full daylight comes just before 'b1' at 15.6.
    const risen = ramp(t, cue('sunup').at - 0.6, cue('sunup').at + 1.8);
    place(risingSun, lerp(1060, 1150, risen), lerp(700, 125, risen));
    opacity(veil, 0.32 * (1 - risen));
    show(veil, risen < 1);

    const heads = flowers.map(({ name, x, plant }) => {
      const when = cue(name).at;
      // Opens from 0.02 before the cue to 0.18 after it, close to the opening of the hands.
      plant.pose({ x, y: BED_Y, k: FLOWER_SIZE, open: back(seg(t, when - 0.02, when + 0.18)) });
      // The ring is centred on the open head: 612 - 1.1 * 192 = 400.8. It has to use the same size
      // and ground as the pose.
      return { at: [x, BED_Y + FLOWER_SIZE * FLOWER_HEAD_Y] as const, when };
    });
    poseGrandma(grandma, t);
    poseChidi(chidi, t);
    impactRings(rings, t, [...heads, ...handHits(chidi, POPS)]);

    const [what, end] = [cue('what').at, cue('end').at];
    // Moves in from 21.1 to 22 and out from 25.4 to 26.2, so the pop at 24.2 is seen close up.
    const close = riseFall(t, what + 0.2, what + 1.1, end + 0.1, end + 0.9);
    const camera = closeIn({ z: 1.6, fx: 765, fy: 440 }, close);
    // As far away as the clouds.
    aim(heavens, closeIn(camera, 0.16));
    film(t, camera);
  };
}
