import { compareCodeUnits } from '../../../base/compare.ts';
import { localDateOf } from '../../../base/dates.ts';
import { withField } from '../../../base/fields.ts';
import { nextStamp } from '../../../base/stamps.ts';
import {
  type AttendanceStatus,
  attendanceOfWeek,
  isReturningAfterAbsence,
  type WeekMarks,
  weeksAwayNow,
} from '../../model/attendance-weeks.ts';
import { hasAnybodyCome, isCheckedIn } from '../../model/check-in.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { MOST_YEARS_BACK, withLaterParts, YEAR_MS } from '../../model/mark-parts.ts';
import type { Student } from '../../model/student.ts';
import { endOf } from '../../model/used-session.ts';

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
 * Marks the others, and leaves out whoever has a mark by the time of the save: another window may have made
 * one. Another device's marks come later still, so these are stamped a year back and give way to them. An absence is
 * stamped back further: who was among "All present" on another device was not seen to be missing here.
 */
export function markUnmarked(
  session: ClassSession,
  studentIds: readonly string[],
  status: AttendanceStatus,
  context: Parameters<typeof markAttendance>[3],
): CheckInMark[] {
  const years = status === 'P' ? 1 : MOST_YEARS_BACK;
  const now = new Date(Date.parse(context.now) - years * YEAR_MS).toISOString();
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
    const known = stored ? withLaterParts(mark, stored) : mark;
    records.set(mark.student_id, withField(known, 'contacted_on', stored?.contacted_on));
  }
  return { ...session, attendance_records: [...records.values()] };
}

export function othersThan(
  session: ClassSession,
  sessions: readonly ClassSession[],
): ClassSession[] {
  return sessions.filter(other => other.class_session_id !== session.class_session_id);
}

/**
 * Whether a child of the club was in it on a day already, as the clock on the wall had it. Nobody expected one
 * who was paused then: only marks tell that such a child came before the pause.
 */
export function wasExpectedBy(
  { created_at, back_since = '' }: Pick<Student, 'created_at' | 'back_since'>,
  date: string,
): boolean {
  const addedOn = localDateOf(created_at);
  return addedOn !== null && addedOn <= date && back_since <= date;
}

/** Tells whether a child without a mark was missing at a session. */
export function expectedAt(
  session: Pick<ClassSession, 'session_date' | 'ended_at'>,
): (child: Pick<Student, 'created_at' | 'back_since'>) => boolean {
  const end = endOf(session);
  return child => child.created_at <= end && wasExpectedBy(child, session.session_date);
}

/** The active children who could have come to one of the sessions: those expected there and whoever was marked. */
export function childrenOnRoll(
  sessions: readonly ClassSession[],
  children: readonly Student[],
): Student[] {
  const asked = sessions.map(session => {
    const marks = attendanceOfWeek([session]);
    const wasExpected = expectedAt(session);
    return (child: Student) => marks.has(child.student_id) || wasExpected(child);
  });
  return children.filter(child => child.active && asked.some(wasAsked => wasAsked(child)));
}

/** Whom a check-in asks for: once the session has ended, nobody who joined or came back after it. */
export function childrenToCheckIn(
  session: ClassSession,
  children: readonly Student[],
): readonly Student[] {
  return session.ended_at ? childrenOnRoll([session], children) : children;
}

export function unmarkedActiveChildren(
  session: ClassSession,
  children: readonly Student[],
): Student[] {
  const marked = new Set(session.attendance_records.map(record => record.student_id));
  return children.filter(child => child.active && !marked.has(child.student_id));
}

/** The active children whom a check-in has left out. One that was not taken is asked for as a whole. */
export function forgottenChildren(
  session: ClassSession,
  children: readonly Student[],
): readonly Student[] {
  return isCheckedIn(session)
    ? unmarkedActiveChildren(session, children).filter(expectedAt(session))
    : [];
}

/** Of the children without a mark, those who were away: of a past session nobody who joined or came back after it. */
export function awayOf(
  session: Pick<ClassSession, 'session_date' | 'ended_at'>,
  unmarked: readonly Student[],
  today: string,
): readonly Student[] {
  // Whoever is on the list today is expected today, also when a wrong clock stamped the child.
  return session.session_date >= today && !session.ended_at
    ? unmarked
    : unmarked.filter(expectedAt(session));
}

/** Whether a child is the last without a mark, and all others are away. */
export function isNobodyElseLeft(
  session: ClassSession,
  studentId: string,
  children: readonly Student[],
  today: string,
): boolean {
  if (hasAnybodyCome(session)) return false;
  const unmarked = unmarkedActiveChildren(session, childrenToCheckIn(session, children));
  const left = awayOf(session, unmarked, today);
  return left.length === 1 && left[0]!.student_id === studentId;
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
  const inOrder = [...sessions].sort(
    (a, b) =>
      compareCodeUnits(a.session_date, b.session_date) ||
      compareCodeUnits(a.class_session_id, b.class_session_id),
  );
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
  const weeksAway = weeksAwayNow(sessions);
  return children.flatMap(child => {
    const streak = weeksAway(child).length;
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
  const weeksAway = weeksAwayNow(sessions);
  const weeksBefore = weeksAwayNow(before.class_sessions);
  const explained = new Set(
    before.students
      .filter(child => weeksBefore(child).length === child.consecutive_absences)
      .map(child => child.student_id),
  );
  const known = children.filter(
    child =>
      explained.has(child.student_id) ||
      marked.get(child.student_id) === 'P' ||
      weeksAway(child).length >= child.consecutive_absences,
  );
  return recomputeAbsenceStreaks(known, sessions);
}

/**
 * "All present" comes first, and the children who are away are marked after it. So the mark that ends an absence
 * keeps the day on which the family was called, and gives it back when the child turns out to be away still.
 */
export function keepContactDays(
  session: ClassSession,
  before: readonly Student[],
  after: readonly Student[],
): { session: ClassSession; children: Student[] } {
  const called = new Map(before.map(child => [child.student_id, child.follow_up_contacted_on]));
  const marks = new Map(session.attendance_records.map(mark => [mark.student_id, mark]));
  const children = after.map(child => {
    const mark = marks.get(child.student_id);
    const day = called.get(child.student_id) ?? mark?.contacted_on;
    if (!mark || !day) return child;
    // Whoever came after the call and is away again has to be called again.
    const cameSince = mark.status === 'P' && session.session_date >= day;
    const counts = child.consecutive_absences >= 2 && !cameSince;
    marks.set(child.student_id, withField(mark, 'contacted_on', counts ? undefined : day));
    return setFollowUpContacted(child, counts ? day : undefined);
  });
  return { session: { ...session, attendance_records: [...marks.values()] }, children };
}

export function setFollowUpContacted(child: Student, date: string | null | undefined): Student {
  const { follow_up_contacted_on: _, ...rest } = child;
  return date ? { ...rest, follow_up_contacted_on: date } : rest;
}
