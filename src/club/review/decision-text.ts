import { formatDate, localDateOf } from '../../base/dates.ts';
import {
  nextWeekStart,
  promotionDecisionsOf,
  startOfMove,
  weekOfReview,
} from '../../rules/club/move-up/promotions.ts';
import type { ClassSession, PromotionDecision } from '../../rules/model/class-session.ts';
import { groupNameOf } from '../../rules/model/levels.ts';

/** What a decision on a move up means for the child. `onHold` are the children whose placement waits for a round's end. */
export function decisionText(
  decision: PromotionDecision,
  sessions: readonly ClassSession[],
  current: ClassSession,
  clubStart: string,
  onHold: ReadonlySet<string>,
): string {
  switch (decision.decision) {
    case 'REJECTED':
      return 'Not this week: stays in the same level.';
    case 'REASSESS': {
      if (decision.asks_word_check)
        return 'Re-assess: the 30-second made-up word check comes next.';
      if (onHold.has(decision.student_id))
        return 'Re-assess: first in the queue after the big assessment.';
      // Nobody is assessed twice in one week.
      const waits = decision.assessment_id !== null && hasTwoDaysAWeek(sessions);
      return `Re-assess: first in the queue for the next ${waits ? 'week' : 'session'}.`;
    }
    case 'APPROVED': {
      const { from_group = null, to_group = null } = decision;
      const name = groupNameOf(to_group)?.full;
      if (to_group !== from_group) {
        const { week_number } = sessionOfDecision(decision, sessions) ?? current;
        const week = weekOfReview(decision, week_number, clubStart);
        return `Approved: moves to ${name} from ${dayOfMove(decision.decided_at, week, clubStart)}.`;
      }
      if (to_group === 'MIXED_BC') return `Approved: stays in ${name}.`;
      return 'Approved: stays in Advanced, now reading at L4.';
    }
  }
}

/** The day on which a move starts that is decided in the review of a club week. */
export function dayOfMove(decidedAt: string, week: number, clubStart: string): string {
  const start = startOfMove(decidedAt, week, clubStart);
  return start === nextWeekStart(week, clubStart)
    ? `Monday ${formatDate(start.slice(0, 10))}`
    : formatDate(localDateOf(start)!);
}

function sessionOfDecision(
  { student_id, decided_at }: PromotionDecision,
  sessions: readonly ClassSession[],
): ClassSession | undefined {
  return sessions.find(session =>
    promotionDecisionsOf(session).some(
      held => held.student_id === student_id && held.decided_at === decided_at,
    ),
  );
}

function hasTwoDaysAWeek(sessions: readonly ClassSession[]): boolean {
  const days = new Map(sessions.map(held => [held.session_date, held.week_number]));
  return new Set(days.values()).size < days.size;
}
