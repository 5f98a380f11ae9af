import { sessionReturnees } from '../../course/buddies/returnees.ts';
import type { AttendanceStatus } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';

/*
 * Every class asks the same of every session, and a session holds a mark for each child of the
 * club. Records and their lists are never changed in place, so an answer holds while they live.
 */

const statuses = new WeakMap<ClassSession, ReadonlyMap<string, AttendanceStatus>>();
const returnees = new WeakMap<readonly ClassSession[], Map<ClassSession, ReadonlySet<string>>>();

/** A session's marks by child. */
export function statusesAt(session: ClassSession): ReadonlyMap<string, AttendanceStatus> {
  let byChild = statuses.get(session);
  if (!byChild) {
    byChild = new Map(session.attendance_records.map(mark => [mark.student_id, mark.status]));
    statuses.set(session, byChild);
  }
  return byChild;
}

export function returneesAt(
  session: ClassSession,
  sessions: readonly ClassSession[],
): ReadonlySet<string> {
  // Who is in both sessions of a day came back on that day, whichever device made the earlier one.
  const onOtherDays = () =>
    sessions.filter(({ session_date }) => session_date !== session.session_date);
  const bySession = returnees.get(sessions) ?? new Map<ClassSession, ReadonlySet<string>>();
  const ids = bySession.get(session) ?? new Set(sessionReturnees(session, onOtherDays()));
  returnees.set(sessions, bySession.set(session, ids));
  return ids;
}
