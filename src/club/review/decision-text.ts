/*
 * Puts a move-up decision into a sentence for the adults. Only an approval into another group
 * names a date, and for that the code looks up the session that holds the decision, because its
 * week sets the Monday. Rejections, re-assessments and approvals within a group need no session.
 */
import { formatDate } from '../../base/dates.ts';
import { nextWeekStart, promotionDecisionsOf } from '../../rules/club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import { groupNameOf } from '../../rules/model/levels.ts';

/** What a decision on a move up means for the child. */
export function decisionText(
  decision: PromotionDecision,
  sessions: readonly ClassSession[],
  current: ClassSession,
  clubStart: string,
): string {
  switch (decision.decision) {
    case 'REJECTED':
      return 'Not this week: stays in the same level.';
    case 'REASSESS':
      return 'Re-assess: first in the queue for the next session.';
    case 'APPROVED': {
      // A group left out becomes null, so a missing one and a null one compare as equal.
      const { from_group = null, to_group = null } = decision;
      const name = groupNameOf(to_group)?.full;
      if (to_group !== from_group) {
        // The week of the decision counts, not today's: a move decided in week 2 and read in week
        // 5 keeps its date. The current session steps in only when no session holds the decision.
        const { week_number } = sessionOfDecision(decision, sessions) ?? current;
        return `Approved: moves to ${name} from Monday ${mondayAfter(week_number, clubStart)}.`;
      }
      // Other equal groups fall through to the last line, as ENYI_C to ENYI_C does.
      if (to_group === 'MIXED_BC') return `Approved: stays in ${name}.`;
      return 'Approved: stays in Advanced, now reading at L4.';
    }
  }
}

/** The day on which a move decided in a club week starts. */
export function mondayAfter(week: number, clubStart: string): string {
  // Only the first ten characters, the calendar day, go into the text. Week 2 of a club starting
  // on 2026-01-05 gives 19 Jan 2026.
  return formatDate(nextWeekStart(week, clubStart).slice(0, 10));
}

function sessionOfDecision(
  { student_id, decided_at }: PromotionDecision,
  sessions: readonly ClassSession[],
): ClassSession | undefined {
  // Matched by child and time together, since a child can have decisions in several sessions.
  return sessions.find(session =>
    promotionDecisionsOf(session).some(
      held => held.student_id === student_id && held.decided_at === decided_at,
    ),
  );
}
