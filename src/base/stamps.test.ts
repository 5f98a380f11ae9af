/*
 * Checks which stamp a change gets, depending on the one it replaces.
 */
import { expect, test } from 'vitest';
import { nextStamp } from './stamps.ts';

const NOW = '2026-01-17T08:00:00.000Z';

// An equal or later stamp is passed by one millisecond; an unreadable one parses to NaN, which
// compares as false and leaves now.
test.each([
  ['a new record', undefined, NOW],
  ['an older version', '2026-01-16T08:00:00.000Z', NOW],
  ['a version of the same moment', NOW, '2026-01-17T08:00:00.001Z'],
  ['a version from a clock a year ahead', '2027-01-17T08:00:00.000Z', '2027-01-17T08:00:00.001Z'],
  ['a version with an unreadable time', 'yesterday', NOW],
])('the stamp of a change follows %s', (_name, replaced, expected) => {
  expect(nextStamp(NOW, replaced)).toBe(expected);
});
