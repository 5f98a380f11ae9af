/*
 * Checks which words the dictation picks for a lesson of track B1, when it picks none, and how a
 * station's own words and the cue line come out. The lessons are small scripts built from word
 * specs, judged against the real lexicon and course outline.
 */
import { expect, test } from 'vitest';
import { aLesson, withStation } from '../../../testing/course/lessons.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { soundButtonWord } from '../lesson/lesson-builders.ts';
import { screenOf, type WidgetType } from '../lesson/lesson-script.ts';
import { CHECKER_LEXICON } from '../words/lists/phonics-lexicon.ts';
import { dictationCue, pickDictationWords, screenDictationWords } from './dictation-words.ts';

/**
 * A space parts the words of the specs and a bar parts the segments of a word, so 'n|e|ck' is neck
 * in three sounds.
 */
const lesson = (
  lesson_id: LessonId,
  specs: string,
  type: WidgetType & ('SOUND_BUTTONS' | 'MASK_DICTATION') = 'SOUND_BUTTONS',
) =>
  withStation(aLesson({ lesson_id }), 'B1', [
    { type, words: specs.split(' ').map(spec => soundButtonWord(spec)) },
  ]);
const LESSONS = [
  lesson('L01', 's|a|t a|t'),
  lesson('L02', 't|i|n p|i|n n|a|p'),
  lesson('L03', 'c|a|n n|e|ck A|d|a t|i|n'),
  lesson('L05', 'd|o|g', 'MASK_DICTATION'),
  lesson('L12', 's|a|t'),
];
const pick = (id: LessonId, lessons = LESSONS) =>
  pickDictationWords(lessons, 'B1', id, CHECKER_LEXICON).map(({ word }) => word);

// L03 brings c or k and e: neck has both, can has one. L02 brought i, p and n: pin has all three,
// nap two. Of the older words, sat adds three sounds not yet covered and at only two.
test('the dictation has a word of this lesson, one of the last and an older one', () => {
  expect(pick('L03')).toEqual(['neck', 'pin', 'sat']);
});

// No older lesson exists, so the second pick falls back to what is left of L01, and the third
// finds nothing.
test('the first lesson has only its own words', () => {
  expect(pick('L01')).toEqual(['sat', 'at']);
});

test('a word that its newest lesson marks as tricky is not taken from an older one', () => {
  const tricky = withStation(aLesson({ lesson_id: 'L03' }), 'B1', [
    { type: 'SOUND_BUTTONS', words: [soundButtonWord('p|i|n', { tricky: true })] },
  ]);
  expect(pick('L03', [...LESSONS.slice(0, 2), tricky])).not.toContain('pin');
});

// With port in the lesson, pot is heard the same and drops out; port is not picked either.
test('no word is dictated that only its spelling tells from another', () => {
  expect(pick('L10', [lesson('L10', 'p|o|t s|ee|d')])).toEqual(['seed', 'pot']);
  expect(pick('L10', [lesson('L10', 'p|o|t s|ee|d p|or|t')])).toEqual(['seed']);
});

// L05 has its own dictation, L12 is the show day and L09 has no script.
test('a lesson with a dictation of its own and the show day get no other', () => {
  expect([pick('L05'), pick('L12'), pick('L09')]).toEqual([[], [], []]);
  // Index 3 is L05 with its own word dog; index 2 is L03, which has sound buttons only and so
  // takes the automatic word.
  const own = screenOf(LESSONS[3]!, 'P3')!;
  const other = screenOf(LESSONS[2]!, 'P3')!;
  expect(screenDictationWords(own, [soundButtonWord('s|a|t')])).toEqual(['dog']);
  expect(screenDictationWords(other, [soundButtonWord('s|a|t')])).toEqual(['sat']);
  expect(dictationCue(['cat', 'sun'])).toBe(
    'Dictation (1 minute): say each word, they build it with caps, then press M to show: cat, sun.',
  );
});
