/*
 * Checks the rope's angle through its cosine, 1 at the ground and -1 overhead, so whole turns do
 * not matter.
 */
import { describe, expect, it } from 'vitest';
import { ropeAngle } from './rope.ts';

const angleAt = (t: number) => ropeAngle(t, 12.2, 19, 22.6);

describe('the skipping rope', () => {
  it.each([12.2, 15, 19, 20.2, 21, 21.8, 22.6, 23, 29])('is at the ground at %s', t => {
    expect(Math.cos(angleAt(t))).toBeCloseTo(1, 9);
  });

  it.each([11.8, 19.8, 20.6, 22.2])('is overhead at %s', t => {
    expect(Math.cos(angleAt(t))).toBeCloseTo(-1, 9);
  });

  it('never turns back or leaps, also while it gets up to speed', () => {
    const steps = Array.from({ length: 3000 }, (_, i) => angleAt((i + 1) / 100) - angleAt(i / 100));
    expect(Math.min(...steps)).toBe(0);
    // At full speed a turn takes 0.8 s, which is 80 of these steps of 0.01 s.
    expect(Math.max(...steps)).toBeCloseTo((2 * Math.PI) / 80, 6);
  });
});
