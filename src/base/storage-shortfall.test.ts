/*
 * Checks the room that new files need against what is free.
 */
import { expect, test } from 'vitest';
import { storageShortfall } from './storage-shortfall.ts';

// 100 bytes need 150: with 850 of 1000 used they just fit.
test.each([
  [900, 1000, 100, { need: 150, free: 100 }],
  [850, 1000, 100, null],
  [999, 1000, 1, { need: 2, free: 1 }],
  [1200, 1000, 100, { need: 150, free: 0 }],
  [900, 0, 100, null],
])('with %i of %i bytes used, %i more', (usage, quota, bytes, shortfall) => {
  expect(storageShortfall(usage, quota, bytes)).toEqual(shortfall);
});
