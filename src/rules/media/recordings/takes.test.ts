/*
 * Checks trimming, loudness and length warnings on made-up samples at 1000 a second, so an index
 * is also a time in milliseconds.
 */
import { expect, test } from 'vitest';
import { lengthWarning, normaliseLoudness, takeOf, trimSilence } from './takes.ts';

/** One sample a millisecond. */
const RATE = 1000;

/** Six seconds of silence with these sounds in it. */
function heard(...sounds: [fromMs: number, toMs: number, level: number][]): Float32Array {
  const samples = new Float32Array(6000);
  for (const [from, to, level] of sounds) samples.fill(level, from, to);
  return samples;
}

test('speech keeps 40 ms before it and 80 ms after it, and loses the clicks around it', () => {
  const samples = heard([200, 205, 0.8], [1000, 1500, -0.3], [2000, 3000, 0.03], [4000, 4004, 0.8]);
  // The peak of 0.8 puts the threshold at 0.04, so the stretch at 0.03 counts as silence. Each
  // click fills one window without a loud neighbour. That leaves 1000 to 1500, widened to 960 and
  // 1580.
  expect(trimSilence(samples, RATE)).toEqual(samples.subarray(960, 1580));
  expect(takeOf(samples, RATE)?.seconds).toBe(0.62);
});

test('speech that touches both ends is kept whole', () => {
  expect(trimSilence(heard([0, 6000, 0.3]), RATE)).toHaveLength(6000);
});

test.each([
  ['silence', heard()],
  ['a murmur', heard([1000, 2000, 0.019])],
  ['one knock', heard([1000, 1010, 0.9])],
])('%s is nothing heard', (_, samples) => {
  expect(takeOf(samples, RATE)).toBeNull();
});

test.each([0.03, 0.9])('an even take at %f comes to -18 dB', level => {
  expect(normaliseLoudness(heard([0, 6000, level]))[0]).toBeCloseTo(0.1259, 4);
});

test('a peak is never raised above -1.5 dB, even if the take stays quiet', () => {
  // The RMS of about 0.029 asks for a gain of 4.4, but the peak of 0.5 allows just 1.68, and the
  // smaller gain wins.
  expect(normaliseLoudness(heard([0, 20, -0.5]))[0]).toBeCloseTo(-0.8414, 4);
});

test.each([
  ['WORD', 1.6, '1.6 s is long. Listen to it, and record again if there is extra noise.'],
  ['IGBO', 1.6, null],
  ['SOUND', 1, null],
  ['SOUND', 0.15, 'Very short. Listen to it: the sound may be cut off.'],
] as const)('a %s of %f s', (kind, seconds, warning) => {
  expect(lengthWarning(kind, seconds)).toBe(warning);
});
