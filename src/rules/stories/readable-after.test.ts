/*
 * Checks the search for the first readable lesson against a plain walk through the lessons, then
 * the labels, the reader filter and the sorting built on its answers. The walk uses the same
 * decodability rule and limit as the search, so these cases test how the lesson is found and not
 * the rule itself.
 */
import { expect, test } from 'vitest';
import {
  DECODABILITY_LIMITS,
  decodabilityFor,
  decodabilityProblems,
} from '../course/words/decodability.ts';
import { CHECKER_LEXICON } from '../course/words/lists/phonics-lexicon.ts';
import { LESSON_IDS } from '../model/lesson-ids.ts';
import {
  fitsFirst,
  fitsReader,
  READABLE_TRACKS,
  readableAfterLabel,
  readableProgressText,
  readerFilter,
} from './readable-after.ts';
import { readableAfterOf } from './readable-search.ts';

const answerFor = (text_en: string) => readableAfterOf({ pages: [{ image: null, text_en }] });

test.each(['sit', 'Dad digs a pit.', 'A fox has six fish.', 'Five snakes make a cake.'])(
  'each track gets the first lesson after which it can read “%s”',
  text => {
    // Trying the lessons in order is slower than halving but does not rely on a pass at one lesson
    // holding for later ones. Were that to fail, the two answers could differ here.
    const first = READABLE_TRACKS.map(track => {
      const lesson = LESSON_IDS.find(id => {
        const report = decodabilityFor(text, track, id, CHECKER_LEXICON);
        return decodabilityProblems(report, DECODABILITY_LIMITS.MINIBOOK).length === 0;
      });
      // A track without any passing lesson is dropped, because the answer leaves its key out.
      return [track, lesson] as const;
    }).filter(([, lesson]) => lesson);
    // Without this, a sentence that no track can read would match as two empty objects and prove
    // nothing.
    expect(first).not.toEqual([]);
    expect(answerFor(text)).toStrictEqual(Object.fromEntries(first));
  },
);

test.each(['', 'Ada! Obi!', 'Thorough physique'])('no track can read “%s”', text => {
  expect(answerFor(text)).toStrictEqual({});
});

// First means first in the order B1, B2, INT, not the earliest lesson: B1 at L03 is named although
// INT could read the book from L01.
test('the label names the first track that can read it, or the one asked for', () => {
  expect(readableAfterLabel({ INT: 'L07' }, 'SEASON_B')).toBe('Readable after SB-INT-L07');
  expect(readableAfterLabel({ INT: 'L01', B1: 'L03' }, 'SEASON_A')).toBe(
    'Readable after SA-F1-L03',
  );
  expect(readableAfterLabel({}, 'SEASON_A')).toBeNull();
  expect(readableAfterLabel({ INT: 'L07' }, 'SEASON_A', 'B2')).toBe('Not yet decodable for F2');
  expect(readableAfterLabel({}, 'SEASON_A', 'ADV')).toBe('Advanced readers: any book');
});

// The known book suits B2 after L05, so a reader at L05 fits and one at L04 does not. The last
// column is a book not worked out yet, which fits only where the filter names no track and lesson.
test.each([
  ['B2', 'L05', true, false],
  ['B2', 'L09', true, false],
  ['B2', 'L04', false, false],
  ['B1', 'L12', false, false],
  ['MENTOR', null, true, true],
  ['B1', null, true, true],
  [null, 'L01', true, true],
] as const)('a reader of %s at %s', (track, lesson, fitsKnown, fitsUnknown) => {
  const filter = readerFilter(track, lesson);
  expect([fitsReader({ B2: 'L05' }, filter), fitsReader(undefined, filter)]).toEqual([
    fitsKnown,
    fitsUnknown,
  ]);
});

test('books that fit come first, and the progress is told in grouped digits', () => {
  expect(fitsFirst([1, 2, 3, 4], n => n % 2 === 0)).toEqual([2, 4, 1, 3]);
  expect(readableProgressText(10, 1234)).toBe(
    'Working out which lessons each book fits: 10 / 1,234',
  );
});
