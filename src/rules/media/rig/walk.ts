import { lerp, ramp } from '../timing.ts';

/** One stretch of a walk: when it starts, when it ends, and the x at which it ends. */
export type Stretch = readonly [from: number, to: number, x: number];

export interface Walking {
  readonly x: number;
  /** The phase of the stride; null between the stretches. */
  readonly walk: number | null;
  /** Toward 1 on the way to the right, toward -1 to the left, 0 while standing: add it to `look`. */
  readonly heading: number;
}

/**
 * Where a walker is who starts at `x` and goes the stretches in turn. The legs keep pace with the
 * ground, about `step` stage units a step, and every stretch ends with both feet down.
 */
export function walkAt(t: number, x: number, stretches: readonly Stretch[], step = 50): Walking {
  let start = x;
  for (const [from, to, end] of stretches) {
    if (t <= from) break;
    if (t < to) {
      const share = ramp(t, from, to);
      const steps = Math.max(1, Math.round(Math.abs(end - start) / step));
      const turned = ramp(t, from, from + 0.25) * (1 - ramp(t, to - 0.25, to));
      return {
        x: lerp(start, end, share),
        walk: Math.PI * steps * share,
        heading: Math.sign(end - start) * turned,
      };
    }
    start = end;
  }
  return { x: start, walk: null, heading: 0 };
}

/** An arm that swings with the stride, and rests when there is none. */
export function strideArm(walk: number | null, side: 'l' | 'r'): { a: number; b: number } {
  return { a: 10 + (side === 'l' ? -10 : 10) * Math.sin(walk ?? 0), b: 0 };
}
