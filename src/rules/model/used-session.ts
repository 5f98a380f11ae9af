import { localDateOf } from '../../base/dates.ts';

interface SessionUse {
  ended_at?: string | null;
  club_plan?: unknown;
  timeline_run?: unknown;
}

/** Whether anybody has planned the session, run it or ended it. */
export function isUsed({ ended_at, club_plan, timeline_run }: SessionUse): boolean {
  return Boolean(ended_at || club_plan || timeline_run);
}

/** Leaves out what a device without the laptop's list made once more for a day on which another session was used. */
export function withoutSecondSessions<S extends SessionUse & { readonly session_date: string }>(
  sessions: readonly S[],
): readonly S[] {
  const usedDays = new Set(sessions.filter(isUsed).map(({ session_date }) => session_date));
  return sessions.filter(session => isUsed(session) || !usedDays.has(session.session_date));
}

/**
 * The time from which a change came too late for a session. "End session" may be pressed days later, or under a clock
 * that starts years ago.
 */
export function endOf(session: { session_date: string; ended_at?: string | undefined }): string {
  const { session_date, ended_at } = session;
  if (ended_at && localDateOf(ended_at) === session_date) return ended_at;
  return new Date(`${session_date}T23:59:59.999`).toISOString();
}
