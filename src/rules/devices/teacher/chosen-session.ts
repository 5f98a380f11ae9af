import { currentSession, todaysSession } from '../../club/sessions/session-days.ts';
import type { ClassSession } from '../../model/class-session.ts';

/** The session that notes go into. One that was asked for and is not here is never replaced by another. */
export function chosenSession(
  sessions: readonly ClassSession[],
  askedId: string | null,
  today: string,
): ClassSession | null {
  if (askedId) return sessions.find(held => held.class_session_id === askedId) ?? null;
  return todaysSession(sessions, today) ?? currentSession(sessions, today);
}
