/*
 * Checks where the tyre is, and how it lies, at chosen moments of the real timing. The cue times
 * come from a timeline shared by the stage, so it is set before the tests and emptied after them.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { setTimeline } from '../../stage/timeline.ts';
import { tyreAt } from './beats.ts';
import timing from './timing.ts';

beforeAll(() => setTimeline(timing));
afterAll(() => setTimeline({ length: 0, cues: [] }));

// In the last case the tyre set off at 20.3 from 880: two seconds at 135 and the extra 60 make
// 1210.
it.each([
  ['stands still before the first push', 4, { x: 600, flat: 0, isRolling: false }],
  ['lies where it first fell', 8, { x: 740, flat: 1, tilt: 0, isRolling: false }],
  ['is upright on its second roll', 10.7, { flat: 0, isRolling: true }],
  ['lies there while Papa explains', 18, { x: 880, flat: 1, tilt: 0, isRolling: false }],
  ['rolls away without a wobble', 22.3, { x: 1210, flat: 0, tilt: 0, isRolling: true }],
])('the tyre %s', (_, t, state) => {
  const tyre = tyreAt(t);
  expect({ ...tyre, x: Math.round(tyre.x) }).toMatchObject(state);
});
