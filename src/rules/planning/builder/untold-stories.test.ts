import { expect, test } from 'vitest';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { untoldStoryProblems } from './untold-stories.ts';

const story = aBlock('storytelling');
const questions = aBlock('tiered_qa');

test.each([
  ['after their book', [story, questions], 0],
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
  expect(untoldStoryProblems(aPlan(blocks), undefined)).toHaveLength(problems);
});
