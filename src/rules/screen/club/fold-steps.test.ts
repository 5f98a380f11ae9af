/*
 * Pins the minutes text: no cap reads as 15, 12.4 as 12, 25 as 20.
 */
import { expect, test } from 'vitest';
import { homeMinutesText } from './fold-steps.ts';

test.each([
  [undefined, '10–15 min a day'],
  [10, '10 min a day'],
  [12.4, '10–12 min a day'],
  [25, '10–20 min a day'],
])('a daily cap of %s reads %s', (cap, text) => {
  expect(homeMinutesText(cap)).toBe(text);
});
