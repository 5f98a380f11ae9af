/*
 * Pins the helpers that build lesson content: how a cut word becomes marked segments, that
 * checkpoints are copies, and which pages of a little book have a picture.
 */
import { expect, test } from 'vitest';
import { freshCheckpoints, littleBookPictureIds, soundButtonWord } from './lesson-builders.ts';
import { SCREEN_CHANGE_CUES } from './lesson-script.ts';

test('a word gets one button a sound and stops only on a consonant', () => {
  expect(soundButtonWord('r|ai|n', { igbo_gloss: 'mmiri ozuzo' })).toEqual({
    word: 'rain',
    segments: [
      { text: 'r', mark: 'dot' },
      { text: 'ai', mark: 'dash' },
      { text: 'n', mark: 'dot', stop: true },
    ],
    igbo_gloss: 'mmiri ozuzo',
  });
  // `ee` is the last spelling too, yet it gets no `stop`, because being last is not enough.
  expect(soundButtonWord('s|ee').segments.at(-1)).toEqual({ text: 'ee', mark: 'dash' });
});

test('every lesson has its own checkpoints', () => {
  const checkpoints = freshCheckpoints();
  expect(checkpoints).toEqual(SCREEN_CHANGE_CUES);
  // Equal content but a different object: changing one lesson's cue can't reach the shared list.
  expect(checkpoints[0]).not.toBe(SCREEN_CHANGE_CUES[0]);
});

test('the word list and the questions of a little book have no picture', () => {
  const ids = littleBookPictureIds('sa-f1-l01');
  expect(ids).toHaveLength(8);
  expect([ids[0], ids[1], ids[2], ids[7]]).toEqual(['sa-f1-l01-p1', null, 'sa-f1-l01-p3', null]);
});
