import { bump, ramp } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

export const POKES = ['p1', 'p2', 'p3'];

/** What Ada, the broom and the mango must agree on at one moment. */
export type Beats = ReturnType<typeof beatsAt>;

export function beatsAt(t: number) {
  const look = cue('look').at;
  const idea = cue('idea').at;
  // It ends over a moment, so that neither her arms nor the broom jump to their next place.
  const sweeping = 1 - ramp(t, look - 0.5, look - 0.1);
  return {
    sweeping,
    sway: sweeping * Math.sin(5.5 * t),
    broomUp: ramp(t, idea + 1.6, idea + 2.3),
    pokes: Math.max(...POKES.map(name => bump(t, cue(name).at - 0.2, 0.4))),
    hasLanded: t >= cue('thud').at - 0.05,
  };
}
