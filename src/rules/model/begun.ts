import { localDateOf } from '../../base/dates.ts';
import { isCheckedIn } from './check-in.ts';
import type { ClassSession } from './class-session.ts';

type RunOfDay = Pick<ClassSession, 'session_date'> & Partial<Pick<ClassSession, 'timeline_run'>>;
type BegunSession = RunOfDay & Partial<Pick<ClassSession, 'attendance_records'>>;

/** Whether the big screen was started on the session's day or later: before it, somebody only tried it out. */
export function hasRunOnItsDay({ session_date, timeline_run: run }: RunOfDay): boolean {
  return !!run && (localDateOf(run.started_at) ?? '') >= session_date;
}

/** Whether the class has met: from then on its plan says what was taught. */
export function hasBegun(session: BegunSession): boolean {
  return isCheckedIn(session) || hasRunOnItsDay(session);
}
