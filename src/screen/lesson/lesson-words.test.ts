/*
 * Compares the sound marks that the code gives each word with marks reached by another way. The
 * words come from the lesson records, one game and the drills; the expected marks come from the
 * hand-written list or from the sounds stored in the word bank. Both sides are turned into one
 * string per word, so a failure shows the marks in full.
 */
import { expect, test } from 'vitest';
import { LESSON_RECORDS } from '../../content/lessons/lesson-records.ts';
import { gameRounds } from '../../rules/course/games/class-games/class-game-rounds.ts';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { TRAP_CATALOGUE } from '../../rules/course/words/lists/trap-catalogue.ts';
import { findWord } from '../../rules/course/words/week-words.ts';
import { markWordSegments } from '../../rules/media/dot-dash-heart.ts';
import { lessonContent } from '../../testing/course/lesson-screen.ts';

/**
 * The notation for both sides: segments are parted by spaces and followed by their sign. A dot
 * adds nothing, so "th_ e♥" is a dash under two letters and a heart under the third.
 */
const SIGNS = { dot: '', dash: '_', arc: '*', heart: '♥' };

/** Marked by hand. A new word that the word bank lacks fails the test until it is added here. */
const OUTSIDE_THE_BANK = [
  ...['s ea_ t', 'g a* t e*', 'c o rr_ e c t', 'c o ll_ e c t', 's u pp_ or_ t'],
  ...['d i s', 'g e t'],
  ...['I♥', 'th_ e♥', 'h e♥', 'sh_ e♥', 'm e♥', 'w e♥'],
];

/**
 * Some game rounds have no cells and add no words. The set removes repeats, so each word is
 * checked once.
 */
function wordsOnTheScreen(): string[] {
  const ofLessons = LESSON_RECORDS.flatMap(({ unit, phonics_steps }) => [
    ...phonics_steps.blend_words,
    ...phonics_steps.elkonin_words,
    ...phonics_steps.tricky_words,
    ...gameRounds({ id: 'FLIP', seed: 1 }, lessonContent(unit)).flatMap(round =>
      'cells' in round ? round.cells : [],
    ),
  ]);
  const drills = [...PHONICS_LEXICON.contrast_packs, ...TRAP_CATALOGUE.diphthongs];
  return [...new Set([...ofLessons, ...drills.flatMap(({ words }) => words)])];
}

/**
 * The hand-written list goes first, matched with its signs removed: "s ea_ t" is found for "seat".
 * Otherwise a sound of several letters gets a dash, so boxes r, ai, n would give "r ai_ n". This
 * rule can't produce arcs or hearts; words with those must be in the list. A word found nowhere
 * gives undefined, which equals no string and fails the test.
 */
function rightMarks(word: string): string | undefined {
  const isSound = PHONICS_LEXICON.phonemes.some(({ spellings }) => spellings.includes(word));
  const sounds = isSound ? [word] : findWord(PHONICS_LEXICON.words, word)?.phoneme_boxes;
  return (
    OUTSIDE_THE_BANK.find(marked => marked.replace(/[ _*♥]/g, '') === word) ??
    sounds?.map(sound => (sound.length > 1 ? `${sound}_` : sound)).join(' ')
  );
}

test('every word that the lesson screen marks gets one mark for each of its sounds', () => {
  const words = wordsOnTheScreen();
  const marked = words.map(word =>
    markWordSegments(word, PHONICS_LEXICON)
      .segments.map(({ text, mark }) => text + SIGNS[mark])
      .join(' '),
  );
  // Guards the comparison below, which would also pass if no words had been collected.
  expect(words).toEqual(expect.arrayContaining(['gate', 'rain', 'the', 's']));
  expect(marked).toEqual(words.map(rightMarks));
});
