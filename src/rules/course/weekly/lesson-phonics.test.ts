/*
 * Holds the table of weekly lessons against the teaching order of sounds and the lexicon, so that
 * an edited word list cannot ask for a sound or tricky word that is not taught.
 */
import { expect, test } from 'vitest';
import { PHONICS_LEXICON } from '../words/lists/phonics-lexicon.ts';
import { JOLLY_GROUPS } from '../words/phonemes.ts';
import { findWord } from '../words/week-words.ts';
import { LESSON_PHONICS } from './lesson-phonics.ts';
import { isReviewUnit, LESSON_UNITS } from './lesson-units.ts';

test('the lessons come in teaching order up to the last sounds of group 6', () => {
  expect(LESSON_PHONICS.map(({ unit }) => unit)).toEqual(LESSON_UNITS.slice(0, 24));
});

test('every word of a lesson is made of sounds taught by then, and new sounds are practised', () => {
  const sounds = JOLLY_GROUPS.flat();
  for (const { unit, new_phonemes, review_phonemes, phonics_steps } of LESSON_PHONICS) {
    // In a review week the last sound is the sixth of the group, otherwise the second new one.
    // G1W2 thus knows the first four sounds.
    const last = [...review_phonemes, ...new_phonemes].at(-1);
    const known = sounds.slice(0, last ? sounds.indexOf(last) + 1 : 0);
    const words = [...phonics_steps.blend_words, ...phonics_steps.elkonin_words];
    // A word missing from the lexicon stands in for its own sounds, so it fails the check below
    // under its own name.
    const used = words.flatMap(word => findWord(PHONICS_LEXICON.words, word)?.phoneme_ids ?? word);
    expect(
      used.filter(sound => !known.includes(sound)),
      unit,
    ).toEqual([]);
    if (words.length === 0) continue;
    expect(phonics_steps.blend_words.length, unit).toBeGreaterThanOrEqual(3);
    const practised = isReviewUnit(unit) ? [] : new_phonemes;
    expect(
      practised.filter(sound => !used.includes(sound)),
      unit,
    ).toEqual([]);
  }
});

test('every tricky word of a lesson is one that the course teaches', () => {
  const taught = PHONICS_LEXICON.tricky_words.map(({ word }) => word);
  const used = LESSON_PHONICS.flatMap(({ phonics_steps }) => phonics_steps.tricky_words);
  // Without this, an empty list would pass the next check unnoticed.
  expect(used).not.toHaveLength(0);
  expect(used.filter(word => !taught.includes(word))).toEqual([]);
});
