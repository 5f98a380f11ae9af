/*
 * Checks the countdown of a 90-second timer at several ages, and the clock text for negative,
 * fractional and long values.
 */
import { expect, test } from 'vitest';
import { clockText, isTimerLow, remainingNow, type TimerStatus } from './shell-timer.ts';

// An age of 2500 ms counts as 2 whole seconds, so 88 are left and the clock shows 01:28.
test.each<[TimerStatus, number, string, boolean]>([
  ['RUNNING', 2500, '01:28', false],
  ['RUNNING', -5000, '01:30', false],
  ['RUNNING', 60_000, '00:30', true],
  ['RUNNING', 600_000, '00:00', true],
  ['PAUSED', 600_000, '01:30', false],
])('a %s timer of 90 s that is %d ms old shows %s', (status, age, shown, isLow) => {
  const timer = { status, remaining_sec: 90, at_ms: 10_000 };
  expect(clockText(remainingNow(timer, 10_000 + age))).toBe(shown);
  expect(isTimerLow(timer, 10_000 + age)).toBe(isLow);
});

test('the clock has whole seconds, never below nought, and as many minutes as it takes', () => {
  expect([-5, 59.9, 6000].map(clockText)).toEqual(['00:00', '00:59', '100:00']);
});
