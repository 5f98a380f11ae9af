/*
 * Guards the list of made-up words: each must be readable with the sounds met so far, and none may
 * sound like a real word. Both tests compare sounds rather than letters, through `soundsOf`.
 */
import { expect, test } from 'vitest';
import { knownUpTo } from '../course/calendar/course-outline.ts';
import { LAYER2_WORDS } from '../course/words/lists/pattern-bank.ts';
import { LAYER1_WORDS } from '../course/words/lists/word-bank-1.ts';
import { PHONEMES } from '../course/words/phonemes.ts';
import { LESSON_IDS } from '../model/lesson-ids.ts';
import { ALIEN_WORDS } from './alien-words.ts';

const soundsOf = (word: string) =>
  word.split('|').map(unit => PHONEMES.find(({ spellings }) => spellings.includes(unit))?.id);

test('a made-up word has only sounds that the group has met', () => {
  for (const lesson of LESSON_IDS) {
    for (const track of ['B1', 'B2'] as const) {
      const known = knownUpTo(track, lesson).sounds;
      // A unit that matches no phoneme has no id and counts as not yet met, so a typing mistake in
      // the list fails here too.
      const early = ALIEN_WORDS[lesson][track].filter(
        word => !soundsOf(word).every(sound => sound && known.includes(sound)),
      );
      expect(early, `${lesson} ${track}`).toEqual([]);
    }
  }
});

test('no made-up word is a real one when it is said aloud', () => {
  const real = new Set([
    ...LAYER1_WORDS.map(({ phoneme_ids }) => phoneme_ids.join(' ')),
    ...LAYER2_WORDS.map(entry =>
      entry
        .read()
        .segments.flatMap(({ sound }) => sound ?? [])
        .join(' '),
    ),
  ]);
  // Proves that the comparison works by ear: "boan" is no spelling of a real word, but it sounds
  // like "bone".
  expect(real).toContain(soundsOf('b|oa|n').join(' '));
  const aliens = Object.values(ALIEN_WORDS).flatMap(({ B1, B2 }) => [...B1, ...B2]);
  expect(aliens.filter(word => real.has(soundsOf(word).join(' ')))).toEqual([]);
});
