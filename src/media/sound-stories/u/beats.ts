import type { Point } from '../../../rules/media/point.ts';
import { ramp, riseFall } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

export const GROUND = 640;

/** Far enough under the table not to be hidden by Obi's knee when he crouches. */
export const LOST_CUP: Point = [745, 634];
export const ON_THE_TABLE: Point = [755, 478.2];

/** What Obi's hand and the cup must agree on at one moment. */
export function cupBeats(t: number) {
  const got = cue('got').at;
  const drink = cue('drink').at;
  return {
    isFound: t >= got - 0.1,
    lifted: ramp(t, got + 0.2, got + 0.7),
    drinking: riseFall(t, drink + 0.1, drink + 0.6, drink + 1.6, drink + 2),
    putDown: ramp(t, drink + 2, drink + 2.6),
    letGo: ramp(t, drink + 3.1, drink + 3.5),
  };
}
