import { clamp } from '../../../base/clamp.ts';
import type { Point } from '../../../rules/media/point.ts';
import type { PlainArm } from '../../../rules/media/rig/arms.ts';
import type { Mouth } from '../../../rules/media/rig/faces.ts';
import { cue, during } from '../../stage/timeline.ts';

/** A short peak on each of the cues. */
export function tapPulse(t: number, names: readonly string[]): number {
  return clamp(Math.max(...names.map(name => 1 - Math.abs(t - cue(name).at) / 0.13)));
}

/** A finger that hovers over a body point at 0, and is on it at 1. */
export function tapFinger([x, y]: Point, amount: number, rise = 12): PlainArm {
  // With the elbow down, the forearm would be hidden behind the tomatoes.
  return { to: [x, y - rise * (1 - amount)], hand: 'point', handAngle: 0, elbow: 'up' };
}

/** The tongue taps with the finger. */
export function tapMouth(t: number, names: readonly string[]): Mouth | null {
  return names.some(name => during(t, name, 0.05)) ? 'l' : null;
}
