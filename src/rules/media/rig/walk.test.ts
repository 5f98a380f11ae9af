/*
 * Checks `walkAt` on a walk right from 100 to 330 and back left to 200, with times before,
 * between, after and inside the stretches.
 */
import { expect, it } from 'vitest';
import { type Stretch, walkAt } from './walk.ts';

// biome-ignore format: a table.
const THERE_AND_BACK: Stretch[] = [[1, 3, 330], [5, 6, 200]];

it.each([
  [0, 100],
  [4, 330],
  [9, 200],
])('at %d s the walker stands at %d', (t, x) => {
  expect(walkAt(t, 100, THERE_AND_BACK)).toEqual({ x, walk: null, heading: 0 });
});

it('the walker heads the way of each stretch, from where the last one ended', () => {
  expect(walkAt(2, 100, THERE_AND_BACK)).toMatchObject({ x: 215, heading: 1 });
  expect(walkAt(5.5, 100, THERE_AND_BACK)).toMatchObject({ x: 265, heading: -1 });
});

// The way from 100 to 330 is 4.6 steps of 50, which rounds to 5, so the phase nears 5π, where the
// sine is 0.
it('a stretch that is no whole number of steps long still ends with both feet down', () => {
  const { walk } = walkAt(2.999, 100, THERE_AND_BACK);
  expect(walk).toBeGreaterThan(Math.PI);
  expect(Math.sin(walk!)).toBeCloseTo(0);
});
