/*
 * Pins the exact wording of the result texts, with timed results built by the helpers of
 * timed-results.ts. In the reading case the last index 44 counts from zero, so 45 items were read;
 * three wrong leave 42, and 42 in 48 s is 52.5 a minute.
 */
import { expect, test } from 'vitest';
import { earlyStopResult, resultOfReading, SKIPPED_BY_RULE } from './timed-results.ts';
import { comprehensionText, countShareText, signedChange, timedResultText } from './wave-texts.ts';

// Two rounding edges are held here: 1 of 8 is 12.5% and shows as 13%, and 0.04 keeps its plus sign
// as +0.0.
test.each([
  [signedChange(-2.5, 1, ' a minute'), '−2.5 a minute'],
  [signedChange(3, 0), '+3'],
  [signedChange(0.04), '+0.0'],
  [signedChange(0), 'no change'],
  [countShareText({ count: 1, of: 8 }), '1 of 8 (13%)'],
  [countShareText({ count: 0, of: 0 }), '—'],
  [comprehensionText(5, 4), '4 of 5 (80%)'],
  [comprehensionText(0, 0), 'Not asked'],
  [timedResultText(resultOfReading(44, [3, 7, 9], 48)), '52.5 · 42 right of 45 in 48 s'],
  [timedResultText(SKIPPED_BY_RULE), 'Skipped (L0 / L1 rule)'],
  [timedResultText(earlyStopResult(10, 20)), 'Stopped early (first row all wrong) · 0'],
])('a result reads %s', (text, expected) => {
  expect(text).toBe(expected);
});
