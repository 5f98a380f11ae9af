import type { Point } from '../../../rules/media/point.ts';
import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import { cue } from '../../stage/timeline.ts';

/** 1 at each of the cues, and 0 from 0.28 s before and after it. */
export function knockAt(t: number, knocks: readonly string[]): number {
  return Math.max(0, ...knocks.map(name => 1 - Math.abs(t - cue(name).at) / 0.28));
}

/** The action of the sound: a raised fist that goes to `spot`, in body units, and back. */
export function knockingArm(spot: Point, knock: number, swing = 16): PlainArm {
  const away = swing * (1 - knock);
  return { to: spot, dx: -away, dy: -0.3 * away, elbow: 'down' };
}
