import { shade } from '../../../rules/media/palette.ts';
import { between, type Point } from '../../../rules/media/point.ts';
import { bump, lerp, ramp } from '../../../rules/media/timing.ts';
import type { Draw } from '../../stage/kit.ts';
import { tree } from '../../stage/props/outdoors.ts';
import { ovalsPath } from '../../stage/scenery/merged-shapes.ts';
import { line, path } from '../../stage/shapes.ts';
import { C, place } from '../../stage/stage.ts';
import { cue } from '../../stage/timeline.ts';
import { hen } from './props.ts';

const PERCH: Point = [935, 336];
const BESIDE_TITI: Point = [778, 634];
// biome-ignore format: a table.
const CLUSTER = ovalsPath([[0, 0, 32], [-26, 10, 22], [26, 8, 24], [8, -22, 21], [-16, -16, 19]]);
/** Where each cluster of leaves hides the hen, and where it swings to when she stirs. */
// biome-ignore format: a table.
const LEAVES: readonly (readonly [Point, Point])[] = [
  [[900, 258], [1000, 178]], [[970, 272], [1046, 262]], [[926, 308], [1040, 326]],
];

/** The tree in which the hen hides, and from which she flies down in the end. */
export function roost(world: Element): Draw {
  tree(world).pose({ x: 1040, y: 612, k: 1.5 });
  line(world, 'M1036 400 Q1010 346 960 342 L872 340', C['wood-dark'], 13);
  const bird = hen(world);
  const clusters = LEAVES.map(([hiding, aside], index) => ({
    hiding,
    aside,
    node: path(world, CLUSTER, shade(C.leaf, 0.06 + 0.08 * index)),
  }));

  return t => {
    const see = cue('see').at;
    const home = cue('home').at;
    const parted = ramp(t, see - 0.3, see + 0.3);
    for (const { hiding, aside, node } of clusters) place(node, ...between(hiding, aside, parted));

    const hop = bump(t, see, 0.5);
    const flown = ramp(t, home + 0.4, home + 2);
    const aloft = Math.sin(Math.PI * flown);
    // Down first and across late, which takes her under the lamp.
    const x = lerp(PERCH[0], BESIDE_TITI[0], flown ** 2);
    const y = lerp(PERCH[1], BESIDE_TITI[1], flown);
    const beating = Math.max(bump(t, see, 1.2), bump(t, home + 0.2, 2.1));
    bird.pose({
      x,
      y: y - 22 * hop - 70 * aloft,
      k: 1.25,
      rot: -12 * aloft,
      flap: Math.min(1, 2 * beating) * Math.abs(Math.sin(11 * t)),
    });
  };
}
