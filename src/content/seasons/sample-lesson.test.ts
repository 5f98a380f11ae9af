/*
 * Checks that the story pages of both sample little books contain no word the decodability report
 * puts in out_words for their track and lesson.
 */
import { expect, test } from 'vitest';
import { knownUpTo } from '../../rules/course/calendar/course-outline.ts';
import { decodabilityReport } from '../../rules/course/words/decodability.ts';
import { CHECKER_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { SAMPLE_LESSON } from './sample-lesson.ts';

test('children can read every page of the sample little books with the sounds on the cards', () => {
  const { B1, B2 } = SAMPLE_LESSON.minibooks;
  // slice(2) leaves out the cover line and the warm-up line; the latter lists bare sounds such as
  // "s · a · t", so only the story pages are joined and checked.
  const unreadable = (pages: readonly string[], known: Parameters<typeof decodabilityReport>[1]) =>
    decodabilityReport(pages.slice(2).join(' '), known, CHECKER_LEXICON).out_words;
  // B1 is measured up to L02 because the book needs i, p and n, as in "nips", and that track adds
  // them in the second lesson.
  expect(unreadable(B1.pages, knownUpTo('B1', 'L02'))).toEqual([]);
  // B2 needs only L01, where its track meets ai, j and oa.
  expect(unreadable(B2.pages, knownUpTo('B2', 'L01'))).toEqual([]);
});
