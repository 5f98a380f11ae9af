import { localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { nextStamp } from '../../../base/stamps.ts';
import {
  type AttendanceStatus,
  attendanceOfWeek,
  consecutiveAbsences,
  isReturningAfterAbsence,
  type WeekMarks,
} from '../../model/attendance-weeks.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { withLaterParts } from '../../model/mark-parts.ts';
import { sessionsInOrder } from '../../model/session-order.ts';
import type { Student } from '../../model/student.ts';

export interface AttendanceCounts {
  present: number;
  absent: number;
  unmarked: number;
}

/**
 * Marks children present or absent. A changed mark starts afresh, without the ticks and notes of
 * the old one; a child who is back after a week away gets a catch-up card.
 */
export function markAttendance(
  session: ClassSession,
  studentIds: readonly string[],
  status: AttendanceStatus,
  context: { sessions: readonly ClassSession[]; now: string; device_id: string },
): ClassSession {
  const records = new Map(session.attendance_records.map(record => [record.student_id, record]));
  const changedIds = studentIds.filter(id => records.get(id)?.status !== status);
  if (changedIds.length === 0) return session;

  for (const id of changedIds) {
    const replaced = records.get(id);
    const mark: AttendanceRecord = {
      student_id: id,
      status,
      needs_catchup_card: false,
      updated_at: nextStamp(context.now, replaced?.updated_at),
      updated_by_device: context.device_id,
    };
    // So another device's copy of the old mark doesn't bring its answers back.
    const changed_at = replaced?.changed_at && { ...replaced.changed_at, status: mark.updated_at };
    records.set(id, withField(mark, 'changed_at', changed_at));
  }
  const marked = { ...session, attendance_records: [...records.values()] };
  if (status === 'A') return marked;

  const sessions = [...othersThan(session, context.sessions), marked];
  const changed = new Set(changedIds);
  const withCatchUp = (record: AttendanceRecord) => ({
    ...record,
    needs_catchup_card: isReturningAfterAbsence(record.student_id, marked, sessions),
  });
  return {
    ...marked,
    attendance_records: marked.attendance_records.map(record =>
      changed.has(record.student_id) ? withCatchUp(record) : record,
    ),
  };
}

/** A mark that is not stored yet. One given to "everyone else" never replaces another. */
export type CheckInMark = AttendanceRecord & { onlyIfUnmarked?: boolean };

/**
 * Marks the others, and leaves out whoever has a mark by the time of the save: another window may have made one. These
 * are stamped with the beginning of the day, the absences first. So on another device, too, they give way to any mark that
 * was made by name on the day, and "Everyone else absent" to "All present".
 */
export function markUnmarked(
  session: ClassSession,
  studentIds: readonly string[],
  status: AttendanceStatus,
  context: Parameters<typeof markAttendance>[3],
): CheckInMark[] {
  const now = `${session.session_date}T00:00:0${status === 'P' ? 1 : 0}.000Z`;
  const marked = markAttendance(session, studentIds, status, { ...context, now });
  return newMarks(session, marked).map(mark => ({ ...mark, onlyIfUnmarked: true }));
}

/** The marks that a change has made. */
export function newMarks(before: ClassSession, after: ClassSession): AttendanceRecord[] {
  const known = new Set(before.attendance_records);
  return after.attendance_records.filter(mark => !known.has(mark));
}

/** The session with these marks; a newer one that another window stored meanwhile stays. */
export function layMarksOver(session: ClassSession, marks: readonly CheckInMark[]): ClassSession {
  const records = new Map(session.attendance_records.map(record => [record.student_id, record]));
  for (const { onlyIfUnmarked, ...mark } of marks) {
    const stored = records.get(mark.student_id);
    const stays = stored && (onlyIfUnmarked || stored.updated_at >= mark.updated_at);
    if (stays) continue;
    records.set(mark.student_id, stored ? withLaterParts(mark, stored) : mark);
  }
  return { ...session, attendance_records: [...records.values()] };
}

export function othersThan(
  session: ClassSession,
  sessions: readonly ClassSession[],
): ClassSession[] {
  return sessions.filter(other => other.class_session_id !== session.class_session_id);
}

/** Whether a child was in the club by a day, as the clock on the wall had it. */
export function wasAddedBy(child: Pick<Student, 'created_at'>, date: string): boolean {
  const addedOn = localDateOf(child.created_at);
  return addedOn !== null && addedOn <= date;
}

export function unmarkedActiveChildren(
  session: ClassSession,
  children: readonly Student[],
): Student[] {
  const marked = new Set(session.attendance_records.map(record => record.student_id));
  return children.filter(child => child.active && !marked.has(child.student_id));
}

/** Only active children count, whatever the marks of the others say. */
export function attendanceCounts(
  session: ClassSession,
  children: readonly Student[],
): AttendanceCounts {
  return countMarks(children, attendanceOfWeek([session]));
}

export function countMarks(
  children: readonly Student[],
  marks: ReadonlyMap<string, AttendanceStatus>,
): AttendanceCounts {
  const counts = { present: 0, absent: 0, unmarked: 0 };
  for (const child of children) {
    if (!child.active) continue;
    const mark = marks.get(child.student_id);
    if (mark === 'P') counts.present++;
    else if (mark === 'A') counts.absent++;
    else counts.unmarked++;
  }
  return counts;
}

/** The newest week first; in a week the sessions as they took place. */
export function groupSessionsByWeek(
  sessions: readonly ClassSession[],
): { week: number; sessions: ClassSession[] }[] {
  const inOrder = sessionsInOrder(sessions);
  const weeks = [...new Set(sessions.map(session => session.week_number))].sort((a, b) => b - a);
  return weeks.map(week => ({
    week,
    sessions: inOrder.filter(session => session.week_number === week),
  }));
}

/** Only the children whose weeks absent in a row changed, each with its new number. */
export function recomputeAbsenceStreaks(
  children: readonly Student[],
  sessions: readonly WeekMarks[],
): Student[] {
  const weeksAway = consecutiveAbsences(sessions);
  return children.flatMap(child => {
    const streak = weeksAway.get(child.student_id) ?? 0;
    const followUpIsOver = streak < 2 && child.follow_up_contacted_on !== undefined;
    if (streak === child.consecutive_absences && !followUpIsOver) return [];
    const counted = { ...child, consecutive_absences: streak };
    return [followUpIsOver ? setFollowUpContacted(counted, undefined) : counted];
  });
}

/**
 * The same on a device that may lack earlier sessions, as a phone does: a long absence must not shrink to the weeks that
 * it has. A count that the records `before` didn't explain stays until it grows or the child is known to have come.
 */
export function recountAbsences(
  children: readonly Student[],
  sessions: readonly WeekMarks[],
  before: { readonly students: readonly Student[]; readonly class_sessions: readonly WeekMarks[] },
): Student[] {
  const marked = attendanceOfWeek(sessions);
  const weeksAway = consecutiveAbsences(sessions);
  const weeksBefore = consecutiveAbsences(before.class_sessions);
  const explained = new Set(
    before.students
      .filter(child => (weeksBefore.get(child.student_id) ?? 0) === child.consecutive_absences)
      .map(child => child.student_id),
  );
  const known = children.filter(
    child =>
      explained.has(child.student_id) ||
      marked.get(child.student_id) === 'P' ||
      (weeksAway.get(child.student_id) ?? 0) >= child.consecutive_absences,
  );
  return recomputeAbsenceStreaks(known, sessions);
}

export function setFollowUpContacted(child: Student, date: string | null | undefined): Student {
  const { follow_up_contacted_on: _, ...rest } = child;
  return date ? { ...rest, follow_up_contacted_on: date } : rest;
}
