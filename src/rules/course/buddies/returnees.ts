import { attendanceOfWeek, isEarlier } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { withAnswer } from '../../model/mark-parts.ts';

/*
 * A returnee is a child who is back after a week away and gets a short catch-up. Attendance alone
 * decides it, and an adult can overrule it for one child in one session.
 */

export interface ReturneeStatus {
  readonly returnee: boolean;
  /** What attendance alone says. */
  readonly auto: boolean;
  /** An adult's mark overrules it. */
  readonly manual: boolean;
}

export const RETURNEE_LABEL = 'Returnee';
export const FIRST_TIME_LABEL = 'First time';
export const RETURNEE_MEANING = 'Back after a week away';
export const RETURNEE_CLASS_TIP =
  "First 5 minutes: the sounds and words from last week. Then read this week's little book. Pause, prompt, praise.";
export const RETURNEE_CARD_TIP =
  "Give them last week's card to try after reading. Pause, prompt, praise.";

type Attendance = Pick<
  ClassSession,
  'class_session_id' | 'session_date' | 'week_number' | 'attendance_records'
>;

export function returneeStatus(
  studentId: string,
  session: Attendance,
  sessions: readonly Attendance[],
): ReturneeStatus {
  const record = presentRecord(session, studentId);
  if (!record) return { returnee: false, auto: false, manual: false };
  const auto = returneeRule(session, sessions)(studentId);
  const returnee = record.returnee ?? auto;
  return { returnee, auto, manual: returnee !== auto };
}

/**
 * Whoever was on the list before but never came gets a returnee's catch-up, too. An adult's mark says that the
 * child did come: the club may have met before it had this application.
 */
export function isFirstTime(
  studentId: string,
  session: Attendance,
  sessions: readonly Attendance[],
): boolean {
  const cameBefore = (other: Attendance) =>
    other.session_date < session.session_date && presentRecord(other, studentId);
  return !presentRecord(session, studentId)?.returnee && !sessions.some(cameBefore);
}

/** In the order of the attendance list. */
export function sessionReturnees(session: Attendance, sessions: readonly Attendance[]): string[] {
  const isBack = returneeRule(session, sessions);
  return session.attendance_records
    .filter(record => record.status === 'P' && (record.returnee ?? isBack(record.student_id)))
    .map(record => record.student_id);
}

/**
 * The session with the adult's answer for a child; the very same session when nothing changes.
 * Only an answer that differs from attendance is kept, so that it follows later corrections.
 */
export function setReturneeMark<Session extends Attendance>(
  session: Session,
  studentId: string,
  wanted: boolean,
  sessions: readonly Attendance[],
  stamp: { readonly now: string; readonly device_id: string },
): Session {
  const record = presentRecord(session, studentId);
  if (!record) return session;
  const { auto } = returneeStatus(studentId, session, sessions);
  const mark = wanted === auto ? undefined : wanted;
  if (record.returnee === mark) return session;

  const changed = withAnswer(record, 'returnee', mark, stamp);
  return {
    ...session,
    attendance_records: session.attendance_records.map(old => (old === record ? changed : old)),
  };
}

/** Tells of a child who is here whether it is the first time after a week of the club without it. */
function returneeRule(
  session: Attendance,
  sessions: readonly Attendance[],
): (studentId: string) => boolean {
  // A day that fell out, or that nobody checked in, says nothing about who stayed away.
  const earlierWeeks = sessions.filter(
    other => other.week_number < session.week_number && isCheckedIn(other),
  );
  const lastWeek = Math.max(...earlierWeeks.map(other => other.week_number));
  const marksOfLastWeek = attendanceOfWeek(
    earlierWeeks.filter(other => other.week_number >= lastWeek),
  );
  const marksOfThisWeek = attendanceOfWeek(
    sessions.filter(
      other => other.week_number === session.week_number && isEarlier(other, session),
    ),
  );
  const isKnown = (studentId: string) =>
    marksOfLastWeek.has(studentId) ||
    earlierWeeks.some(other =>
      other.attendance_records.some(record => record.student_id === studentId),
    );
  return id => marksOfThisWeek.get(id) !== 'P' && marksOfLastWeek.get(id) !== 'P' && isKnown(id);
}

function presentRecord(session: Attendance, studentId: string): AttendanceRecord | undefined {
  return session.attendance_records.find(
    record => record.student_id === studentId && record.status === 'P',
  );
}
