/*
 * Gives the strength of the crying: 0.75 at first, 1 around `loud`, then a fade that multiplies it
 * down to 0.
 */
import { lerp, ramp, riseFall } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

/** How hard the baby cries, from 0 to 1. */
export function cryAt(t: number): number {
  const loud = cue('loud').at;
  const mama = cue('mama').at;
  const worse = riseFall(t, loud - 0.3, loud, mama + 1, mama + 2);
  return lerp(0.75, 1, worse) * (1 - ramp(t, cue('m1').at + 1, cue('calm').at + 1.6));
}
