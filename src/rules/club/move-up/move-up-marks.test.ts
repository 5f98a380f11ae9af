/*
 * Checks which children get a mark on the roster and in the list of a week, and what takes the
 * mark away again. The cases share one child, one eligible result and one reviewed session, and
 * change a field or a date at a time. Decisions are tied to a result by its id, while a change of
 * group is tied to it by time, so the cases vary both.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aReview, aSession } from '../../../testing/club/club.ts';
import { moveUpMarks, moveUpMarksForWeek, rosterMoveUpMarks } from './move-up-marks.ts';

const child = aChild({ current_group: 'UGO_A1' });
const eligible = aPlacement({ result: { assigned_level: 'L2', promotion_eligible: true } });
/**
 * The review's decision is left at the helper's default, a refusal that answers the eligible
 * result.
 */
const reviewed = aSession(aReview({}));

test('a child with an eligible result is marked until it is decided on', () => {
  expect([...rosterMoveUpMarks([child], [eligible], [])]).toEqual([['child-1', 'ELIGIBLE']]);
  expect([...rosterMoveUpMarks([child], [eligible], [reviewed])]).toEqual([]);
  const again = aPlacement({
    ...eligible,
    assessment_id: 'placement-2',
    assessed_on: '2026-02-07',
  });
  // The second result must be eligible too, so it takes over the computed result of the first and
  // differs in id and date.
  const newer = { ...again, computed_result: eligible.computed_result };
  // The refusal names the first result, but the latest is now placement-2, so it no longer answers
  // and the mark is back.
  expect(rosterMoveUpMarks([child], [eligible, newer], [reviewed]).get('child-1')).toBe('ELIGIBLE');
});

test('a child who is sent again after a refusal is marked as before it', () => {
  // A refusal clears this flag. Finding it set beside a refusal therefore means a new request, and
  // the refusal stops counting.
  const sentAgain = { ...child, active_flags: ['FLAG_PROMOTION_WATCH' as const] };
  expect(rosterMoveUpMarks([sentAgain], [eligible], [reviewed]).get('child-1')).toBe('ELIGIBLE');
});

test('a child who has moved up is marked again when it is ready for the level after', () => {
  const inReview = aSession(aReview({ decision: 'APPROVED', to_group: 'UGO_A2' }));
  const moved = aChild({
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  const result = { assigned_level: 'L3', promotion_eligible: true } as const;
  const before = aPlacement({ result });
  expect(rosterMoveUpMarks([moved], [before], [inReview]).size).toBe(0);
  // Both the new id and the later time matter: the approval answers the older result, and the
  // group was set on 19 January, before this result of 14 February.
  const after = {
    ...before,
    assessment_id: 'placement-2',
    assessed_on: '2026-02-14',
    completed_at: '2026-02-14T10:00:00.000Z',
  };
  expect(rosterMoveUpMarks([moved], [before, after], [inReview]).get('child-1')).toBe('ELIGIBLE');
});

test('a child regrouped since its result is only watched', () => {
  // The group is set at the very moment the result was completed: a tie already counts as settled.
  const moved = { ...child, group_assigned_at: eligible.completed_at };
  expect(moveUpMarks([moved], [eligible], []).size).toBe(0);
  const watched = { ...moved, active_flags: ['FLAG_PROMOTION_WATCH' as const] };
  expect(moveUpMarks([watched], [eligible], []).get('child-1')).toBe('WATCH');
});

test('the roster trusts the advice, the list of the week the result', () => {
  const climbed = { ...child, current_group: 'UGO_A2' as const };
  // For a child already in UGO_A2 the advice on this L2 result isn't "ready", so the roster drops
  // a mark that the week's list keeps.
  expect(rosterMoveUpMarks([climbed], [eligible], []).size).toBe(0);
  expect(moveUpMarksForWeek([climbed], [eligible], [], 2).get('child-1')).toBe('ELIGIBLE');
  // The result belongs to week 2, so week 3 has nothing to mark.
  expect(moveUpMarksForWeek([climbed], [eligible], [], 3).size).toBe(0);
});
