import { compareCodeUnits } from '../../base/compare.ts';
import { daysOfTheseChildren } from '../model/childrens-days.ts';
import type { ClassSession } from '../model/class-session.ts';

/**
 * The last session of the same children that is still to come before this one. Their papers may be printed together,
 * and should a day fall out, its lesson comes first.
 */
export function dayToComeBefore(
  session: ClassSession,
  sessions: readonly ClassSession[],
  today: string,
): ClassSession | null {
  const newestFirst = [...sessions].sort((a, b) =>
    compareCodeUnits(b.session_date, a.session_date),
  );
  const isToCome = ({ session_date, ended_at }: ClassSession) =>
    !ended_at && session_date >= today && session_date < session.session_date;
  return daysOfTheseChildren(session, newestFirst).find(isToCome) ?? null;
}
