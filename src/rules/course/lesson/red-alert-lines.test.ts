/*
 * Covers the cue for a sound pair, the lines for the adults and the look-up of a focus by its
 * screen line.
 */
import { expect, test } from 'vitest';
import {
  LAST_SOUND_NOTE,
  type RedAlertFocus,
  redAlertFocusOf,
  redAlertPairCue,
  redAlertTeacherLines,
  TH_NOTE,
} from './red-alert-lines.ts';

const alert = (screen: string, ...focus: RedAlertFocus[]) => ({
  screen,
  focus,
  teacher: 'Say it once.',
});

test('each pair has the cue of its focus, without one that of the last sound', () => {
  const pair = { left: 'seat', right: 'sit' };
  expect(redAlertPairCue({ ...pair, focus: 'VOWEL_LENGTH' })).toBe(
    'Make the long one longer: seat, sit.',
  );
  expect(redAlertPairCue({ ...pair, focus: 'CLUSTER' })).toBe(
    'Glue the sounds, nothing in between: seat, sit.',
  );
  // A pair without a focus falls to the default branch of the switch.
  expect(redAlertPairCue(pair)).toBe('Say the last sound, add nothing: seat, sit.');
});

test('the adults read the note on last sounds only where a last sound is watched', () => {
  expect(redAlertTeacherLines(alert('x', 'VOWEL_LENGTH', 'CLUSTER'))).toEqual(['Say it once.']);
  // The order counts: the lesson's own line, then the last sound note, then the model-only note.
  const withTh = { ...alert('x', 'CLUSTER', 'FINAL_CONSONANT'), model_only: TH_NOTE };
  expect(redAlertTeacherLines(withTh)).toEqual(['Say it once.', LAST_SOUND_NOTE, TH_NOTE]);
});

test('a banner finds its main focus by its line', () => {
  const alerts = {
    L01: alert('Stop on the last sound.', 'FINAL_CONSONANT', 'CLUSTER'),
    L02: alert('Long or short?', 'VOWEL_LENGTH'),
  };
  // Spaces around the line are trimmed before comparing, and the first focus of the matching alert
  // is the answer.
  expect(redAlertFocusOf('  Long or short? ', alerts)).toBe('VOWEL_LENGTH');
  expect(redAlertFocusOf('Glue the sounds.', alerts)).toBeNull();
});
