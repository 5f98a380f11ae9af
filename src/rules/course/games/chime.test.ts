/*
 * Reads the chime's WAV bytes directly, as 16-bit little-endian samples after a 44-byte header,
 * and pins exact values at the default rate.
 */
import { expect, test } from 'vitest';
import { synthChime } from './chime.ts';

test('the chime is a short sound that is never too loud', () => {
  const file = synthChime();
  const view = new DataView(file.buffer);
  const sample = (k: number) => view.getInt16(44 + 2 * k, true);
  expect(file).toHaveLength(39734);
  expect([0, 1, 2, 10, 100].map(sample)).toEqual([0, 22, 86, 779, -2914]);
  const loudest = Math.max(...Array.from({ length: 19845 }, (_, k) => Math.abs(sample(k))));
  expect(loudest).toBe(14524);
});

test('another sample rate keeps the length in time', () => {
  const file = synthChime(8000);
  // 0.9 seconds at 8000 samples a second make 7200 samples.
  expect(file).toHaveLength(44 + 2 * 7200);
  expect(new DataView(file.buffer).getUint32(24, true)).toBe(8000);
});
