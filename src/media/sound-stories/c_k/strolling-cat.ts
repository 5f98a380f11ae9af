import { walkAt } from '../../../rules/media/rig/walk.ts';
import { bump, held, lerp, ramp } from '../../../rules/media/timing.ts';
import { define } from '../../stage/definitions.ts';
import type { Draw } from '../../stage/kit.ts';
import { rect } from '../../stage/shapes.ts';
import { el, INK, show } from '../../stage/stage.ts';
import { around, cue } from '../../stage/timeline.ts';
import { DOOR } from './house.ts';
import { cat } from './props.ts';

/** The free edge of the open door. */
const DOOR_EDGE = DOOR.x + 42 * DOOR.k;

/**
 * The cat comes, sits, mews and goes in. It passes before the open door but behind Grandma, who is
 * behind the door herself, so it is drawn twice: outside up to the door's edge, and in the doorway.
 */
export function strollingCat(world: Element, doorwayMid: Element): Draw {
  const clip = define(world, 'clipPath');
  rect(clip.node, [DOOR_EDGE, 0, 600, 720], INK);
  const outside = cat(el(world, 'g', { 'clip-path': clip.url }));
  const inStageUnits = `scale(${1 / DOOR.k}) translate(${-DOOR.x} ${-DOOR.y})`;
  const inside = cat(el(doorwayMid, 'g', { transform: inStageUnits }));

  return t => {
    const [comes, mew, leaves] = [cue('cat').at, cue('mew'), cue('open').at + 1.2];
    const { x, walk } = walkAt(
      t,
      1390,
      [
        [comes - 0.4, comes + 1.4, 1120],
        [leaves, leaves + 2.2, 878],
      ],
      26,
    );
    const depth = ramp(t, leaves + 0.3, leaves + 2);
    const pose = {
      x,
      y: lerp(626, 588, depth),
      k: lerp(1.45, 0.75, depth),
      walk,
      sit: held(t, comes + 1.4, leaves - 0.4, 0.4),
      look: -0.6 + 0.6 * around(t, 'mew', 0.4, 0.6),
      tail: 3 * t,
      mew: bump(t, mew.at - 0.1, mew.dur + 0.35),
    };
    outside.pose(pose);
    inside.pose(pose);
    show(inside.g, t > leaves + 0.6 && t < leaves + 2.2);
  };
}
