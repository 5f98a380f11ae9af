import { compareCodeUnits } from '../../base/compare.ts';
import type { AttendanceRecord, ClassSession } from '../../club/rules/class-session.ts';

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
  const auto = backAfterAWeekAway([studentId], session, sessions).has(studentId);
  const mark = presentRecord(session, studentId)?.returnee;
  return { returnee: mark ?? auto, auto, manual: mark !== undefined && mark !== auto };
}

/** In the order of the attendance list. */
export function sessionReturnees(session: Attendance, sessions: readonly Attendance[]): string[] {
  const present = session.attendance_records.filter(record => record.status === 'P');
  const back = backAfterAWeekAway(
    present.map(record => record.student_id),
    session,
    sessions,
  );
  return present
    .filter(({ student_id, returnee }) => returnee ?? back.has(student_id))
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

  const { returnee: _, ...unmarked } = record;
  const changed: AttendanceRecord = {
    ...unmarked,
    ...(mark !== undefined && { returnee: mark }),
    updated_at: stamp.now,
    updated_by_device: stamp.device_id,
  };
  return {
    ...session,
    attendance_records: session.attendance_records.map(old => (old === record ? changed : old)),
  };
}

/** Those of the children whose first presence this week follows a week of the club without them. */
function backAfterAWeekAway(
  studentIds: readonly string[],
  session: Attendance,
  sessions: readonly Attendance[],
): Set<string> {
  const asked = new Set(studentIds);
  const marked = (held: readonly Attendance[], isCounted = (_: AttendanceRecord) => true) => {
    const records = held.flatMap(({ attendance_records }) => attendance_records);
    return new Set(
      records
        .filter(record => asked.has(record.student_id) && isCounted(record))
        .map(record => record.student_id),
    );
  };
  const isPresent = ({ status }: AttendanceRecord) => status === 'P';

  // A day that fell out, or that nobody checked in, says nothing about who stayed away.
  const earlierWeeks = sessions.filter(
    other => other.week_number < session.week_number && other.attendance_records.length > 0,
  );
  const lastWeek = Math.max(...earlierWeeks.map(other => other.week_number));
  const sameWeek = sessions.filter(
    other => other.week_number === session.week_number && isBefore(other, session),
  );

  const here = marked([session], isPresent);
  const hereEarlierThisWeek = marked(sameWeek, isPresent);
  const knownToTheClub = marked(earlierWeeks);
  const hereLastWeek = marked(
    earlierWeeks.filter(other => other.week_number === lastWeek),
    isPresent,
  );
  return new Set(
    [...here].filter(
      id => knownToTheClub.has(id) && !hereEarlierThisWeek.has(id) && !hereLastWeek.has(id),
    ),
  );
}

function presentRecord(session: Attendance, studentId: string): AttendanceRecord | undefined {
  return session.attendance_records.find(
    record => record.student_id === studentId && record.status === 'P',
  );
}

function isBefore(a: Attendance, b: Attendance): boolean {
  const byDate = compareCodeUnits(a.session_date, b.session_date);
  return (byDate || compareCodeUnits(a.class_session_id, b.class_session_id)) < 0;
}
