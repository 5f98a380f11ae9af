import { clamp } from '../../base/clamp.ts';

// Animations are functions of the time in seconds. These run many times a frame: they allocate nothing.

/** Even progress from a to b, held at 0 before and at 1 after. */
export function seg(t: number, a: number, b: number): number {
  if (a === b) return t >= a ? 1 : 0;
  return clamp((t - a) / (b - a));
}

export function ease(x: number): number {
  return x * x * (3 - 2 * x);
}

/** From 0 to 1, overshooting by a tenth on the way. */
export function back(x: number): number {
  return 1 + 2.7 * (x - 1) ** 3 + 1.7 * (x - 1) ** 2;
}

export function lerp(a: number, b: number, t: number): number {
  return a + (b - a) * t;
}

/** Eased progress from a to b. */
export function ramp(t: number, a: number, b: number): number {
  return ease(seg(t, a, b));
}

/** Eases in from a to b, stays at 1, and eases out from c to d. */
export function riseFall(t: number, a: number, b: number, c: number, d: number): number {
  return ramp(t, a, b) * (1 - ramp(t, c, d));
}

/** Eases in after `from` and out after `to`, each over `edge` seconds. */
export function held(t: number, from: number, to: number, edge = 0.35): number {
  return riseFall(t, from, from + edge, to, to + edge);
}

/** One arch from 0 to 1 and back: a hop, a knock. */
export function bump(t: number, start: number, dur: number): number {
  if (t < start || t > start + dur) return 0;
  return Math.sin((Math.PI * (t - start)) / dur);
}

export function wave(t: number, freq: number, phase = 0): number {
  return Math.sin(2 * Math.PI * freq * t + phase);
}

/** How far the eyes are shut. Give each character a period of its own, or they blink together. */
export function blinkAt(t: number, period = 3.7, phase = 0): number {
  const share = ((((t + phase) % period) + period) % period) / period;
  return share > 0.95 ? 1 - Math.abs(share - 0.975) / 0.025 : 0;
}

/** Fractions that look random and are the same in every showing. For building, never for a frame. */
export function rng(seed: number): () => number {
  let state = seed >>> 0 || 1;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 4294967296;
  };
}
