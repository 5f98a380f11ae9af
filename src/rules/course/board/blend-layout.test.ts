/*
 * Checks the sweep times, box widths and row packing of the slow blend.
 */
import { expect, test } from 'vitest';
import { blendTimes, boxWidth, centreRowShifts } from './blend-layout.ts';

test('the sweep reaches the middle of each box in time with its width', () => {
  // Three boxes of 1 with two gaps of 0.08 make a row of 3.16, swept in 2400 ms. The first centre,
  // 0.5, is reached at 0.5 / 3.16 × 2400, rounded to 380.
  expect(blendTimes(['c', 'a', 't'])).toEqual([380, 1200, 2020]);
  expect(blendTimes(['sh', 'ee'])).toEqual([390, 1210]);
});

test('a letter with a combining mark takes the room of two', () => {
  expect([boxWidth('a'), boxWidth('o\u0323'), boxWidth('igh')]).toEqual([1, 1.6, 2]);
});

test('items pack around the middle of where they stood', () => {
  expect(centreRowShifts([{ center: 40, width: 7 }], 2)).toEqual([0]);
  const shifts = centreRowShifts(
    [
      { center: 10, width: 10 },
      { center: 90, width: 10 },
    ],
    4,
  );
  // The items span 5 to 95 and pack into 24, so the row starts at 38. The new centres are 43 and
  // 57.
  expect(shifts).toEqual([33, -33]);
});
