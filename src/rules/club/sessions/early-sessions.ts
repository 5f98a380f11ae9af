import { hasLostTime, localDateOf } from '../../../base/dates.ts';
import { isCheckedIn, isMarkedBefore } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * Whether a session was ended before its day has come, and nobody has been marked on that day since. The day is then
 * passed over, and no other session can be made for it.
 */
export function hasEndedEarly(session: ClassSession, today: string): boolean {
  const { session_date, created_at, ended_at, attendance_records } = session;
  if (!ended_at || session_date < today || hasLostTime(today)) return false;
  if (session_date > today) return true;
  // A laptop that has lost its time may also have made the session then.
  if (ended_at < created_at || hasLostTime(ended_at) || (localDateOf(ended_at) ?? today) >= today)
    return false;
  return attendance_records.every(mark => isMarkedBefore(mark, session));
}

/** A session still to be held that was ended, or in which a class was taken: somebody has opened the wrong one. */
export function earlySession(
  sessions: readonly ClassSession[],
  today: string,
): ClassSession | null {
  // Where all are still to come, it is the clock of now that is wrong.
  if (sessions.every(({ session_date }) => session_date > today)) return null;
  const isEarly = (session: ClassSession) =>
    hasEndedEarly(session, today) ||
    (session.session_date > today && !!session.timeline_run && isCheckedIn(session));
  return sessions.find(isEarly) ?? null;
}
