import { isCalendarDate } from '../../../base/dates.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { sessionLabel } from '../../model/session-label.ts';

/** Why a club's week 1 can't be that of the date, or null when it can: it has no sessions before it. */
export function startDateProblem(date: string, sessions: readonly ClassSession[]): string | null {
  if (!isCalendarDate(date)) return 'Pick the date of week 1.';
  const first = sessions.reduce<ClassSession | null>(
    (earliest, session) =>
      earliest && earliest.session_date <= session.session_date ? earliest : session,
    null,
  );
  if (!first || weekNumberOf(first.session_date, date) >= 1) return null;
  return `The club has a session on ${sessionLabel(first)}. Pick that week or an earlier one. A session with a wrong date has to be deleted first, and its check-in goes with it.`;
}
