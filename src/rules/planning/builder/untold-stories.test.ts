/*
 * Checks when questions about a picture book count as a problem: they must be on, with no suitable
 * book block before them.
 */
import { expect, test } from 'vitest';
import { aBlock, aBlockType, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { untoldStoryProblems } from './untold-stories.ts';

const story = aBlock('storytelling');
const questions = aBlock('tiered_qa');

test.each([
  ['after their book', [story, questions], 0],
  [
    'after a book in a block of the club’s own',
    [aBlock('typed', { type_id: 'bt-1' }), questions],
    0,
  ],
  [
    'that are hidden with it',
    [
      { ...story, enabled: false },
      { ...questions, enabled: false },
    ],
    0,
  ],
  ['whose book is hidden', [{ ...story, enabled: false }, questions], 1],
  ['before the book', [questions, story], 1],
  ['for everybody, about a book for one class', [{ ...story, only: 'int' }, questions], 1],
])('questions %s', (_, blocks, problems) => {
  // The club's own type shows a BOOK screen, which lets the `typed` block count as the reading in
  // its case.
  const config = withTypes({}, [aBlockType({ screen: 'BOOK' })]);
  expect(untoldStoryProblems(aPlan(blocks), config)).toHaveLength(problems);
});
