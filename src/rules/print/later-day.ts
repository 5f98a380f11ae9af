import { newestBefore } from '../course/plan/lessons/block-lessons.ts';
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
  const before = newestBefore(sessions, session.session_date);
  const isToCome = ({ session_date, ended_at }: ClassSession) => !ended_at && session_date >= today;
  return daysOfTheseChildren(session, before).find(isToCome) ?? null;
}
