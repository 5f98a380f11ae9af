/*
 * Pins exact results of the generator and the shuffle, since devices that share only a seed must
 * arrive at the same order.
 */
import { expect, test } from 'vitest';
import { seededRandom, seededShuffle } from './seeded-random.ts';

test('a seed gives the same numbers on every device', () => {
  const random = seededRandom(0);
  expect([random(), random(), random()]).toEqual([
    0.26642920868471265, 0.0003297457005828619, 0.2232720274478197,
  ]);
  expect(seededRandom(1)()).toBe(0.6270739405881613);
  // Seeds are cut to 32 bits, so this one counts as 1.
  expect(seededRandom(2 ** 32 + 1)()).toBe(seededRandom(1)());
});

test('a seed shuffles a list the same way on every device, and leaves the list alone', () => {
  const list = [0, 1, 2, 3, 4, 5, 6, 7, 8];
  expect(seededShuffle(list, seededRandom(1))).toEqual([7, 2, 6, 1, 4, 8, 3, 0, 5]);
  expect(list).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8]);
});
