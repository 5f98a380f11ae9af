/*
 * Checks the timer sums against a fixed start, with the current time passed in as a number, so
 * nothing waits on a real clock.
 */
import { expect, test } from 'vitest';
import { elapsedSec, minSecText, secondsLeft, stopSeconds, timeIsUp } from './run-timer.ts';

const START = '2026-01-17T09:00:00.000Z';
const after = (seconds: number) => Date.parse(START) + seconds * 1000;

// At 12.5 s the 47.5 s left are rounded up to 48, while the stop is recorded as 13. A clock 5 s
// behind the start counts as 0 elapsed, yet still records 1.
test.each([
  { passed: -5, elapsed: 0, left: 60, up: false, stop: 1 },
  { passed: 0.3, elapsed: 0.3, left: 60, up: false, stop: 1 },
  { passed: 12.5, elapsed: 12.5, left: 48, up: false, stop: 13 },
  { passed: 61.4, elapsed: 60, left: 0, up: true, stop: 60 },
])('$passed s after the start of a minute', ({ passed, elapsed, left, up, stop }) => {
  const now = after(passed);
  expect(elapsedSec(START, now, 60)).toBe(elapsed);
  expect(secondsLeft(START, now, 60)).toBe(left);
  expect(timeIsUp(START, now, 60)).toBe(up);
  expect(stopSeconds(START, now, 60)).toBe(stop);
});

test('a part that has not started has all its time', () => {
  expect(secondsLeft(null, after(100), 60)).toBe(60);
  expect(timeIsUp(null, after(100), 60)).toBe(false);
});

test('times read as minutes and seconds', () => {
  // Rounding comes before the split into minutes, so 59.6 reads 1:00 and not 0:60.
  expect([5, 59.6, 127, -3].map(minSecText)).toEqual(['0:05', '1:00', '2:07', '0:00']);
});
