/*
 * Puts the doorstep story together: the drawings are made once, and the function that doorstep
 * returns then sets the moving ones for second t. Depth comes from the order in which they are
 * made, as later ones are painted over earlier ones. Within a frame Ada is posed before the basket
 * and Grandma, because both need the point that she returns.
 */
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import { closeIn } from '../../stage/camera.ts';
import { makeCharacter } from '../../stage/character/character.ts';
import { airPuffs, impactRings } from '../../stage/effects.ts';
import type { Draw, Kit } from '../../stage/kit.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { makeLocation } from '../../stage/scenery/location.ts';
import { el, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { DOOR, house, KITCHEN_WINDOW } from './house.ts';
import { knockAt } from './knocking.ts';
import {
  BASKET_SIZE,
  KNOCK_SPOT,
  LOUD_KNOCKS,
  poseAda,
  poseGrandma,
  SOFT_KNOCKS,
} from './people.ts';
import { basket, doorway } from './props.ts';
import { strollingCat } from './strolling-cat.ts';
import timing from './timing.ts';

export const STYLE = 'soft';

/** Grandma can't hear a soft knock in her kitchen. A big fist does it: "k, k, k"! */
export function storyScene(kit: Kit): void {
  kit.section('story', [0, timing.length], {}, doorstep);
}

function doorstep(group: SVGGElement): Draw {
  const { world, film } = makeLocation(group, {
    sun: [250, 115],
    birds: true,
    // biome-ignore format: a table.
    clouds: [[420, 185, 1, 7], [1000, 120, 0.8, 5], [640, 280, 0.5, 3, 0.85]],
  });
  tree(world).pose({ x: 170, y: 612, k: 1.3 });
  house(world);
  const steam = el(world, 'g');
  const door = doorway(world);
  // The cat's indoor copy has to enter door.mid before Grandma does, or it would be painted in
  // front of her.
  const drawCat = strollingCat(world, door.mid);
  const grandma = makeCharacter(door.mid, 'grandma');
  const ada = makeCharacter(world, 'ada');
  const cake = basket(world);
  const rings = el(world, 'g');

  return t => {
    const [far, fist, open] = [cue('far'), cue('fist').at, cue('open').at];
    const cooking = { t0: far.at - 0.6, t1: far.end, every: 0.22, life: 1.5, size: 17 };
    airPuffs(steam, t, { from: KITCHEN_WINDOW, dir: [30, -190], ...cooking });

    const opened = ramp(t, open + 0.3, open + 1.3);
    // A soft knock shakes the leaf at a quarter of the strength: 0.25 * 2.5 * 1.6 is 1 stage unit,
    // against 4 for a loud one.
    const knock = Math.max(0.25 * knockAt(t, SOFT_KNOCKS), knockAt(t, LOUD_KNOCKS));
    door.pose({ ...DOOR, open: opened, knock });
    const basketAt = poseAda(ada, t);
    cake.pose(...basketAt, BASKET_SIZE);
    poseGrandma(grandma, t, basketAt);
    show(grandma.g, opened > 0);
    drawCat(t);
    impactRings(
      rings,
      t,
      LOUD_KNOCKS.map(name => ({ at: KNOCK_SPOT, when: cue(name).at })),
    );

    const settled = closeIn({ z: 1.15, fx: 790, fy: 375 }, ramp(t, open - 0.3, open + 0.6));
    // The close view fades out over the same 0.9 s in which settled comes in, so the camera passes
    // from one to the other in a single move.
    const close = riseFall(t, fist, fist + 1, open - 0.3, open + 0.6);
    film(t, closeIn({ z: 1.55, fx: 810, fy: 430 }, close, settled));
  };
}
