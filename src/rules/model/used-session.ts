import { localDateOf } from '../../base/dates.ts';

/**
 * The time from which a change came too late for a session. "End session" may be pressed days later, or under a clock
 * that starts years ago.
 */
export function endOf(session: { session_date: string; ended_at?: string | undefined }): string {
  const { session_date, ended_at } = session;
  if (ended_at && localDateOf(ended_at) === session_date) return ended_at;
  return new Date(`${session_date}T23:59:59.999`).toISOString();
}
