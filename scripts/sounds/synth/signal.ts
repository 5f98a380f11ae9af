import { rng } from '../../../src/rules/media/timing.ts';
import type { Sound } from '../opus.ts';

export const RATE = 48_000;

/** Gives the next sample for a time in seconds. It may keep state: it is asked in order, once each. */
export type Source = (t: number) => number;

export function render(seconds: number, source: Source): Sound {
  const length = Math.round(seconds * RATE);
  return { rate: RATE, samples: Float32Array.from({ length }, (_, i) => source(i / RATE)) };
}

export function sine(hertz: number, t: number): number {
  return Math.sin(2 * Math.PI * hertz * t);
}

/** A tone whose pitch moves. */
export function sweep(hertzAt: (t: number) => number): Source {
  let phase = 0;
  return t => {
    phase += hertzAt(t) / RATE;
    return Math.sin(2 * Math.PI * phase);
  };
}

/** The same in every run. Evenly loud, however wide the band. */
export function noise(low: number, high: number, seed = 1): Source {
  const random = rng(seed);
  const filters = [
    edge(low, 'above'),
    edge(low, 'above'),
    edge(high, 'below'),
    edge(high, 'below'),
  ];
  const gain = Math.sqrt(RATE / 2 / (high - low));
  return () => gain * filters.reduce((sample, filter) => filter(sample), 2 * random() - 1);
}

/** Lifts what lies above a frequency by 6 dB an octave. */
export function brightened(source: Source, hertz: number): Source {
  let before = 0;
  return t => {
    const sample = source(t);
    const slope = (sample - before) * RATE;
    before = sample;
    return sample + slope / (2 * Math.PI * hertz);
  };
}

/** One resonance of the mouth; it leaves the lowest frequencies as they are. */
export function resonator(): (sample: number, hertz: number, width: number) => number {
  let [y1, y2] = [0, 0];
  return (sample, hertz, width) => {
    const radius = Math.exp((-Math.PI * width) / RATE);
    const b = 2 * radius * Math.cos((2 * Math.PI * hertz) / RATE);
    const c = -radius * radius;
    [y1, y2] = [(1 - b - c) * sample + b * y1 + c * y2, y1];
    return y1;
  };
}

/** A Butterworth filter of the second order. */
function edge(hertz: number, passes: 'above' | 'below'): (sample: number) => number {
  const angle = (2 * Math.PI * hertz) / RATE;
  const [cos, alpha] = [Math.cos(angle), Math.sin(angle) / Math.SQRT2];
  const middle = passes === 'below' ? 1 - cos : -1 - cos;
  const outer = Math.abs(middle) / 2;
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  return x => {
    const y = (outer * (x + x2) + middle * x1 + 2 * cos * y1 - (1 - alpha) * y2) / (1 + alpha);
    [x1, x2, y1, y2] = [x, x1, y, y1];
    return y;
  };
}
