import type { Point } from '../../../rules/media/point.ts';
import { bump, lerp, ramp } from '../../../rules/media/timing.ts';
import { airPuffs } from '../../stage/effects.ts';
import type { Draw } from '../../stage/kit.ts';
import { pot } from '../../stage/props/household.ts';
import { circle } from '../../stage/shapes.ts';
import { C, el, opacity, place, show } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { hearth, lid } from './props.ts';

const X = 720;
const POT_Y = 564;

/** The lid tips to one side at each puff, and the steam leaves there. */
// biome-ignore format: a table.
const PUFFS = [['p1', 1], ['p2', -1], ['p3', 1], ['p4', 1]] as const;

/** The pot on its fire. Once the fire is big, the lid hops at every "p". */
export function cookingPot(world: Element): Draw {
  pot(world).pose({ x: X, y: POT_Y, k: 1.2 });
  // Before the pot, which would hide all that a big fire has more than a small one.
  const fire = hearth(world);
  const cover = lid(world);
  const bubbles = [0, 1].map(() =>
    circle(world, [0, 0, 10], C.white, { stroke: C['rain-cloud'], 'stroke-width': 1.5 }),
  );
  const jets = PUFFS.map(([name, side]) => ({ name, side, group: el(world, 'g') }));

  return t => {
    const flare = cue('flare').at;
    const fed = ramp(t, flare - 0.1, flare + 0.6);
    fire.pose(X, 610, 1.3, t, lerp(0.6, 1.7, fed) + 0.35 * bump(t, flare - 0.1, 0.7));
    for (const [i, bubble] of bubbles.entries()) {
      show(bubble, fed > 0.5);
      if (fed <= 0.5) continue;
      const age = (0.5 * t + i / 2) % 1;
      place(bubble, 700 + 40 * i + 10 * Math.sin(2 * t + i), 399.6 - 60 * age, 1 + age);
      opacity(bubble, (1 - age) * (fed - 0.5));
    }

    let tip = 0;
    for (const { name, side, group } of jets) {
      const { at } = cue(name);
      tip += side * bump(t, at - 0.05, 0.3);
      // Steeper on the left, where Obi's face is.
      const dir: Point = [side > 0 ? 90 : -20, -130];
      airPuffs(group, t, {
        from: [X + 96 * side, 429.6],
        dir,
        t0: at,
        t1: at + 0.15,
        every: 0.05,
        life: 1.1,
        size: 22,
      });
    }
    cover.pose(X, POT_Y, 1.2, 14 * Math.abs(tip), 6 * tip);
  };
}
