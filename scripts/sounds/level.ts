import type { Sound } from './opus.ts';

/** Close to the teachers' own recordings, so that the two can follow each other. */
export const VOICE_DB = -19;

/** Opus overshoots the peaks it is given. */
const CEILING = 10 ** (-4 / 20);
const KNEE = 0.7 * CEILING;

/** Brings a sound to a mean level in dBFS; the few peaks that would pass the ceiling are rounded off. */
export function atLevel({ samples, rate }: Sound, decibels: number): Sound {
  const gain = 10 ** (decibels / 20) / rms(samples);
  if (!Number.isFinite(gain)) throw new Error('A sound came out silent.');
  return { rate, samples: samples.map(sample => rounded(sample * gain)) };
}

export function rms(samples: Float32Array): number {
  return Math.sqrt(samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length);
}

/** A sound that starts or stops in mid-swing clicks. */
export function faded({ samples, rate }: Sound, inSec: number, outSec: number): Sound {
  const gainAt = (i: number) =>
    Math.min(1, (i + 1) / (inSec * rate), (samples.length - i) / (outSec * rate));
  return { rate, samples: samples.map((sample, i) => sample * gainAt(i)) };
}

export function secondsOf({ samples, rate }: Sound): number {
  return samples.length / rate;
}

function rounded(sample: number): number {
  const over = Math.abs(sample) - KNEE;
  if (over <= 0) return sample;
  const room = CEILING - KNEE;
  return Math.sign(sample) * (KNEE + room * Math.tanh(over / room));
}
