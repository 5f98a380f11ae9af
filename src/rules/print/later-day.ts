import { newestBefore } from '../course/plan/lessons/block-lessons.ts';
import { daysOfTheseChildren } from '../model/childrens-days.ts';
import type { ClassSession } from '../model/class-session.ts';
import { untoldPaperDays } from '../model/paper-days.ts';
import { countsAsHeld } from '../model/used-session.ts';

/**
 * The last session of the same children before this one, if it or an earlier one may yet turn out to have fallen out: the
 * papers left over from that day then come first.
 */
export function dayBeforeOnPaper(
  session: ClassSession,
  sessions: readonly ClassSession[],
  today: string,
): ClassSession | null {
  const before = newestBefore(sessions, session.session_date);
  const isToCome = ({ session_date, ended_at }: ClassSession) => !ended_at && session_date >= today;
  const own = daysOfTheseChildren(session, before);
  const toCome = own.find(isToCome);
  if (toCome || untoldPaperDays(own, today).length === 0) return toCome ?? null;
  return own.find(countsAsHeld) ?? null;
}
