/*
 * Runs the review dictation and the catch-up review on four small lessons with the real checker
 * lexicon.
 */
import { expect, test } from 'vitest';
import { aLesson, withStation } from '../../../testing/course/lessons.ts';
import type { LessonId } from '../../model/lesson-ids.ts';
import { CHECKER_LEXICON } from '../words/lists/phonics-lexicon.ts';
import { soundButtonWord } from './lesson-builders.ts';
import {
  previousLessonReview,
  reviewDictationLists,
  reviewDictationWords,
} from './review-words.ts';

const lesson = (lesson_id: LessonId, ...specs: string[]) =>
  withStation(aLesson({ lesson_id }), 'B1', [
    { type: 'SOUND_BUTTONS', words: specs.map(spec => soundButtonWord(spec)) },
  ]);
/**
 * Ada is capitalised, the second "sat" repeats L01 and "nip" is already in L04, so "pin" is all
 * that L02 can offer to the dictation of L04.
 */
const LESSONS = [
  lesson('L01', 'a|t', 's|a|t', 'A|d|a'),
  lesson('L02', 'p|i|n', 's|a|t', 'n|i|p'),
  lesson('L03', 'c|a|n', 'e|n|d', 'n|e|ck'),
  lesson('L04', 'r|e|d', 'n|i|p'),
];

test('a review lesson dictates words that cover the sounds of the three lessons before', () => {
  const words = reviewDictationWords(LESSONS, 'B1', 'L04', CHECKER_LEXICON);
  expect(words.map(({ word }) => word)).toEqual(['at', 'sat', 'pin', 'neck']);
  // L03 is no merge lesson, so it reviews nothing.
  expect(reviewDictationWords(LESSONS, 'B1', 'L03', CHECKER_LEXICON)).toEqual([]);
  // Without L01 only two of the three earlier lessons are found, and the list stays empty.
  expect(reviewDictationWords(LESSONS.slice(1), 'B1', 'L04', CHECKER_LEXICON)).toEqual([]);
});

test('a class on another lesson has no review dictation', () => {
  // B2 is on L03, which has no review, so its empty list is dropped.
  const lists = reviewDictationLists(() => LESSONS, 'B1', 'L04', CHECKER_LEXICON, { B2: 'L03' });
  expect(lists.map(({ track, where }) => [track, where])).toEqual([['B1', 'SCREEN']]);
});

test('a child who missed a lesson gets its sounds and words it can read, or its cards', () => {
  // "sat" is in L02 too, but has none of i, p and n, so words with those sounds go before it.
  expect(previousLessonReview('B1', 'L03', LESSONS, CHECKER_LEXICON)).toEqual({
    track: 'B1',
    previous_lesson: 'L02',
    sounds: ['i', 'p', 'n'],
    words: ['pin', 'nip', 'ant', 'tin', 'an'],
  });
  expect(previousLessonReview('INT', 'L03', LESSONS, CHECKER_LEXICON)).toEqual({
    track: 'INT',
    previous_lesson: 'L02',
    cards: ['#1A', '#2A'],
  });
  expect(previousLessonReview('B1', 'L01', LESSONS, CHECKER_LEXICON)).toBeNull();
});
