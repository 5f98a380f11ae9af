/*
 * Fixes both roundings at the end of a 300-second stage: 900 ms past it still reads 0:00, 1,500 ms
 * reads +0:01.
 */
import { expect, test } from 'vitest';
import { stageClock, stageClockText } from './stage-clock.ts';

test.each([
  [null, 99_000, '5:00'],
  [5000, 1000, '5:00'],
  [0, 175_500, '2:05'],
  [0, 300_900, '0:00'],
  [0, 301_500, '+0:01'],
  [0, 361_000, '+1:01'],
])('five minutes from %s read at %i as %s', (start, now, text) => {
  expect(stageClockText(stageClock(start, now, 300))).toBe(text);
});
