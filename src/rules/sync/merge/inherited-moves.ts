/*
 * Passes the decisions on moves up from a deleted session to its heir, by merging a copy of the
 * deleted session into that heir.
 */
import { reviewOfDecisions } from '../../club/move-up/promotions.ts';
import { heirOfDecisions, inheritedDecisions } from '../../club/sessions/session-deletion.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { withNewerMoves } from './merge-session.ts';

/** The session before, with the decisions on moves up that a deleted one would take along. */
export function heirWithDecisions(
  deleted: ClassSession,
  others: readonly ClassSession[],
): ClassSession | null {
  const heir = heirOfDecisions(deleted, others);
  if (!heir) return null;
  // The spread comes last, so a decision's own review date wins over the deleted session's.
  const decisions = inheritedDecisions(heir, deleted).map(made => ({
    review_date: deleted.session_date,
    ...made,
  }));
  // Null also stands for an heir that has nothing to take over.
  if (decisions.length === 0) return null;
  const huddle_summary = { ...deleted.huddle_summary!, ...reviewOfDecisions(decisions) };
  return withNewerMoves(heir, { ...deleted, huddle_summary });
}
