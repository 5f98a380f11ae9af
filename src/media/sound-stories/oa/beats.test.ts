/*
 * Checks the spin and the crossing against the story's real cues, which must be set before
 * `beatsAt` can look them up.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { setTimeline } from '../../stage/timeline.ts';
import { beatsAt } from './beats.ts';
import timing from './timing.ts';

beforeAll(() => setTimeline(timing));
afterAll(() => setTimeline({ length: 0, cues: [] }));

it('spins the boat twice, and it is never too thin to see', () => {
  const widths = Array.from({ length: 3000 }, (_, i) => beatsAt(i / 100).width);
  // A change of sign is a mirroring; two full turns make four.
  const flips = widths.flatMap((width, i) => (i > 0 && width * widths[i - 1]! < 0 ? i / 100 : []));
  expect(flips).toEqual([11.86, 12.45, 12.95, 13.54].map(t => expect.closeTo(t, 1)));
  expect(Math.min(...widths.map(Math.abs))).toBe(0.14);
});

it('gets nowhere until the first slow stroke, and then crosses', () => {
  // Travel starts at about 18.4 and ends at about 24.8.
  expect([10, 18.4, 24.8, 29].map(t => beatsAt(t).boatX)).toEqual([470, 470, 1500, 1500]);
});
