import { compareCodeUnits } from '../../base/compare.ts';
import { nextOpenSession } from '../club/sessions/session-days.ts';
import { daysOfTheseChildren } from '../model/childrens-days.ts';
import type { ClassSession } from '../model/class-session.ts';

/**
 * Whether another session of the same children comes before it. Their papers may be printed together, and should the
 * earlier day fall out, its lesson comes first.
 */
export function isOfLaterDay(
  session: ClassSession,
  sessions: readonly ClassSession[],
  today: string,
): boolean {
  const newestFirst = [...sessions].sort((a, b) =>
    compareCodeUnits(b.session_date, a.session_date),
  );
  const next = nextOpenSession(daysOfTheseChildren(session, newestFirst), today);
  return next !== null && next.session_date < session.session_date;
}
