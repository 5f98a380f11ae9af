/*
 * Checks the stepping rules of the big screen with small words: where sounds sit on the arm, which
 * step and cue follow an action, and how a sentence becomes buttons.
 */
import { expect, test } from 'vitest';
import {
  armTapLayout,
  type SoundButtonAction,
  soundButtonView,
  stepSoundButtons,
  wordsAsButtons,
} from './screen-steppers.ts';

test('a word of three sounds is tapped from the shoulder to the wrist', () => {
  expect(armTapLayout(['s', 'oa', 'c_k'])).toEqual([
    { node: 'SHOULDER', x: 0, phoneme: 's', face: 'consonant' },
    { node: 'ELBOW', x: 0.42, phoneme: 'oa', face: 'vowel' },
    { node: 'WRIST', x: 0.78, phoneme: 'c_k', face: 'consonant' },
  ]);
  // Arm layouts exist for two to four sounds only, so one sound and five both give null.
  expect([armTapLayout(['s']), armTapLayout(['s', 'p', 'o', 't', 's'])]).toEqual([null, null]);
});

// Two sounds make steps 0 to 3, where 3 is the whole word. From step 2 next cues the word, and
// from step 3 it stays put without a cue.
test.each<[SoundButtonAction, number, number, object | null]>([
  ['next', 0, 1, { kind: 'sound', index: 0 }],
  ['next', 2, 3, { kind: 'word' }],
  ['next', 3, 3, null],
  ['back', 0, 0, null],
  ['reveal', 1, 3, { kind: 'word' }],
  ['reveal', 3, 3, null],
  ['reset', 3, 0, null],
])('in a word of two sounds %s from step %i leads to step %i', (action, from, step, cue) => {
  expect(stepSoundButtons(from, 2, action)).toEqual({ step, cue });
});

test('a step from outside is brought into the word', () => {
  // 7.9 is cut to 7 and clamped to 4, one step past the three sounds, which is where the word
  // counts as revealed.
  expect(soundButtonView(7.9, 3)).toEqual({
    lit: [true, true, true],
    arrow: true,
    revealed: true,
    next: 'DONE',
  });
  expect(soundButtonView(-2, 3).lit).toEqual([false, false, false]);
  expect(soundButtonView(3, 3).next).toBe('REVEAL');
});

test('a sentence has one button a word', () => {
  expect(wordsAsButtons(' A  cat ').map(({ word, segments }) => [word, segments[0]?.mark])).toEqual(
    [
      ['A', 'dot'],
      ['cat', 'dash'],
    ],
  );
});
