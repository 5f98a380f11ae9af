import { ramp, seg } from '../../../rules/media/timing.ts';
import { cue } from '../../stage/timeline.ts';

export const GROUND = 640;
export const START_X = 600;

/** How far the tyre gets before it falls. */
export const SHORT_ROLL = 140;

/** The times that Chidi, his stick and the tyre must agree on. */
export function instants() {
  const again = cue('again').at;
  const go = cue('go').at;
  return {
    tries: [
      { rolls: cue('push1').at + 0.6, thud: cue('thud1').at, raised: again + 0.9 },
      { rolls: again + 1.4, thud: cue('thud2').at, raised: go + 0.2 },
    ] as const,
    away: go + 0.9,
  };
}

export type TyreState = ReturnType<typeof tyreAt>;

/** Twice it rolls a little, wobbles, falls and is stood up again. Then it rolls away for good. */
export function tyreAt(t: number) {
  const { tries, away } = instants();
  const tyre = { x: START_X, flat: 0, tilt: 0, isRolling: t >= away };
  for (const { rolls, thud, raised } of tries) {
    const stops = thud - 0.35;
    const fallen = ramp(t, stops, thud);
    tyre.x += SHORT_ROLL * (1 - (1 - seg(t, rolls, stops)) ** 2);
    tyre.flat += fallen * (1 - ramp(t, raised, raised + 0.4));
    tyre.tilt += 10 * Math.sin(14 * t) * seg(t, stops - 0.5, stops) * (1 - fallen);
    tyre.isRolling ||= t > rolls && t < stops;
  }
  tyre.x += 135 * Math.max(0, t - away) + 60 * ramp(t, away, away + 0.8);
  return tyre;
}

export function isSad(t: number): boolean {
  const [first, second] = instants().tries;
  return (t > first.thud && t < first.raised) || (t > second.thud && t < cue('papa').at + 0.6);
}
