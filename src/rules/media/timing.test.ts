/*
 * Checks the timing curves at their edges and turning points, the repeatable random fractions, and
 * the colour text that `shade` returns.
 */
import { expect, it } from 'vitest';
import { palette, shade } from './palette.ts';
import { back, blinkAt, bump, held, rng, seg } from './timing.ts';

// With a period of 3.7 a blink is deepest at 0.975 of it, which is 3.6075; two periods earlier, a
// negative time, must give the same. The held value falls over 0.35 seconds, so 10.175 is halfway.
it.each([
  ['equal bounds are a step, from the bound on', seg(5, 5, 5), 1],
  ['and not before it', seg(4.9, 5, 5), 0],
  ['the spring starts at rest', back(0), 0],
  ['overshoots by a tenth', back(0.58), 1.0998],
  ['and ends at 1', back(1), 1],
  ['a bump is over after its length', bump(3.1, 2, 1), 0],
  ['a held value is up after its edge', held(8.35, 8, 10), 1],
  ['and starts to fall at its end', held(10.175, 8, 10), 0.5],
  ['eyes start open', blinkAt(0), 0],
  ['are shut in the middle of a blink', blinkAt(3.6075), 1],
  ['also before the story starts', blinkAt(3.6075 - 7.4), 1],
])('%s', (_, value, expected) => {
  expect(value).toBeCloseTo(expected, 3);
});

it('a seed always gives the same fractions', () => {
  const three = (seed: number) => Array.from({ length: 3 }, rng(seed));
  expect(three(1).map(share => share * 2 ** 32)).toEqual([1015568748, 1586005467, 2165703038]);
  // A seed of 0 is replaced by 1, and -1 wraps to the largest unsigned 32-bit number.
  expect(three(0)).toEqual(three(1));
  expect(three(-1)).toEqual(three(2 ** 32 - 1));
});

it('a shade keeps six digits', () => {
  expect(shade(palette.white)).toBe('#d1d1d1');
  expect(shade(palette.teal, 0)).toBe('#00a6a6');
});
