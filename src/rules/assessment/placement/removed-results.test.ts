/*
 * Checks when withFirstResults withdraws a stored promotion_eligible: a removed result has to come
 * before the record, with no real one before it.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { removeResult, withFirstResults } from './removed-results.ts';

const placement = (assessment_id: string, assessed_on: string) =>
  aPlacement({ assessment_id, assessed_on, result: { promotion_eligible: true } });
const [wrong, first, second] = [
  placement('wrong', '2026-01-10'),
  placement('first', '2026-01-17'),
  placement('second', '2026-02-14'),
];
const removed = removeResult(wrong, '2026-02-21T10:00:00.000Z')!;

// In the first row, 'first' has just the removed record before it and turns false. 'second' has
// the real 'first' before it and stays true.
test.each([
  ['the result before it was another child’s', [removed, first, second], [true, false, true]],
  ['every result is the child’s own', [wrong, first, second], [true, true, true]],
  ['it was removed later', [first, removeResult(second, '')!], [true, true]],
])('whether results speak for a move up where %s', (_, assessments, ready) => {
  const told = withFirstResults(assessments);
  expect(told.map(({ computed_result }) => computed_result?.promotion_eligible)).toEqual(ready);
});
