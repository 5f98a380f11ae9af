/*
 * Checks how a decision on moving up changes a child's group, depending on where the child is now
 * and whether the level was changed after the decision.
 */
import { expect, test } from 'vitest';
import { aChild, aReview, aSession } from '../../../testing/club/club.ts';
import { aState, at } from '../../../testing/sync/states.ts';
import type { PromotionDecision } from '../../model/class-session.ts';
import { childrenDecidedOn } from './decided-moves.ts';

const inA1 = { current_group: 'UGO_A1', group_assigned_at: '2026-01-10T10:00:00.000Z' } as const;
const inA2 = { current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' } as const;

const approved = { decision: 'APPROVED', from_group: 'UGO_A1', to_group: 'UGO_A2' } as const;
const review = (fields: Partial<PromotionDecision> = {}) =>
  aSession(aReview({ ...approved, assessment_id: null, ...fields }));
/**
 * Later than the approval it replaces, and in the same review.
 */
const refused = review({ decision: 'REJECTED', decided_at: at('13:00') });

// A refusal undoes a move only where the child is in the group that the approval led to. In the
// last case the child's own stamp of 14:00 is later than the decision, so the level stays.
test.each([
  ['approved moves up on the Monday after', inA1, review(), inA2],
  ['approved twice moves up once', inA2, review(), inA2],
  [
    'refused after an approval goes back',
    inA2,
    refused,
    { ...inA1, group_assigned_at: at('13:00') },
  ],
  ['refused where it is stays there', inA1, refused, inA1],
  [
    'given another level by an adult since stays there',
    { ...inA1, updated_at: at('14:00') },
    review(),
    inA1,
  ],
] as const)('a child %s', (_, before, session, after) => {
  const state = aState({ students: [aChild(before)], class_sessions: [session] });
  // The state holds only the later session, so the approval is passed beside it: a refusal finds
  // there that the child came from `UGO_A1`.
  expect(childrenDecidedOn(state, [review(), session])).toMatchObject([after]);
});
