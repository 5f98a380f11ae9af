/*
 * Checks the way from stored text to motion plan, and that the list of clip sounds matches the
 * course.
 */
import { expect, test } from 'vitest';
import { PHONEMES } from '../course/words/phonemes.ts';
import { ACTION_CLIP_SOUNDS, motionPlan, parseMotionSettings } from './motion-plan.ts';

// Only a stored false turns a setting off, so the 0 for ui leaves it on.
test.each([
  [null, false, { clip: 'play', intro: true, ui: true }],
  ['{"clips":false,"ui":0}', false, { clip: 'off', intro: true, ui: true }],
  ['{"intro":false}', false, { clip: 'play', intro: false, ui: true }],
  ['broken', true, { clip: 'still', intro: false, ui: false }],
  ['{"clips":false}', true, { clip: 'off', intro: false, ui: false }],
])('stored %s, less motion asked for: %s', (text, reduced, plan) => {
  expect(motionPlan(parseMotionSettings(text), reduced)).toEqual(plan);
});

// Sorted lists are compared, so a sound listed twice fails too.
test('every sound of the course needs an action clip', () => {
  expect([...ACTION_CLIP_SOUNDS].sort()).toEqual(PHONEMES.map(({ id }) => id).sort());
});
