/*
 * Checks both ways to a hint: from the letter items of the built-in placement forms, and from a
 * bare grapheme.
 */
import { expect, test } from 'vitest';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { graphemeSoundHint, letterSoundHint } from './sound-hints.ts';

const letters = builtInPlacement().forms.flatMap(form => form.letter_sounds);
const letter = (grapheme: string) => letters.find(item => item.grapheme === grapheme)!;

test('each letter says its sound and what to watch for', () => {
  expect(letterSoundHint(letter('c'))).toEqual({
    says: 'says /k/',
    note: 'not in the Igbo alphabet',
  });
  // `toStrictEqual` also fails on a key that is set to undefined, so a letter without a note must
  // have no `note` key at all.
  expect(letterSoundHint(letter('r'))).toStrictEqual({ says: 'says /r/' });
  // A sound of blanks counts as no sound.
  expect(letterSoundHint({ ...letter('r'), target_ipa: ' ' })).toBeNull();
});

test('letters that stand for several sounds, or are shown in another way, get no hint', () => {
  expect(graphemeSoundHint('m')?.says).toBe('says /m/');
  expect(graphemeSoundHint('th')).toBeNull();
  expect(graphemeSoundHint('ck')).toBeNull();
  expect(graphemeSoundHint('?')).toBeNull();
});
