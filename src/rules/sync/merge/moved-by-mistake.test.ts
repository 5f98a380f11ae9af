/*
 * Runs movedByMistake on the outcome of a real mergeBundle. The device holds a child in a class
 * since 11:00 and a review that decided on the move; the bundle brings the same result as
 * removeResult left it at 12:00. The first row meets every condition for a notice, and each later
 * row breaks one of them.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { aBundle, aState, at } from '../../../testing/sync/states.ts';
import { removeResult } from '../../assessment/placement/removed-results.ts';
import { mergeBundle } from './merge-bundle.ts';
import { movedByMistake } from './moved-by-mistake.ts';

const read = aPlacement({ result: { assigned_level: 'L4' } });
const takenOut = removeResult(read, at('12:00'))!;

const review = anApprovedMove(read.student_id, 'UGO_A2', at('11:00')).huddle_summary!;
/**
 * Ties the decision to the result by its id, which movedByMistake compares with the results taken
 * out there. The row with the id 'other' cuts this tie.
 */
const approved = { ...review.promotion_decisions![0]!, assessment_id: read.assessment_id };

test.each([
  ['is named once', approved, 'UGO_A2', read, 1],
  ['is not named again', approved, 'UGO_A2', takenOut, 0],
  ['has another level since', approved, 'UGO_A1', read, 0],
  ['was refused', { ...approved, decision: 'REJECTED' as const }, 'UGO_A2', read, 0],
  ['moved up on another result', { ...approved, assessment_id: 'other' }, 'UGO_A2', read, 0],
] as const)('a child whose result was taken out on a phone %s', (...row) => {
  const [, decision, current_group, held, count] = row;
  const local = aState({
    students: [aChild({ display_name: 'Ada', current_group, group_assigned_at: at('11:00') })],
    assessments: [held],
    class_sessions: [aSession({ huddle_summary: { ...review, promotion_decisions: [decision] } })],
  });
  // The bundle is the same in each row, so only what the device itself holds decides the count.
  const bundle = aBundle({ assessments: [takenOut] }, 'RESULTS_SUMMARY');
  const notices = movedByMistake({ local, bundle, result: mergeBundle(local, bundle) });
  expect(notices).toEqual(
    Array(count).fill(expect.stringMatching(/^The move up of Ada was approved/)),
  );
});
