/*
 * Reads and sets the Home tick that a child's attendance record carries in a session, and sums the
 * ticks up for one child, for a list of children or for the whole club. The tick itself lives in
 * the record; everything else is worked out anew on each call. The summaries start from the same
 * ordered list of checked-in sessions up to a day, and one predicate decides throughout what
 * counts as ticked. The sentence and the cell then turn a child's summary into text.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { AttendanceRecord, ClassSession } from '../../model/class-session.ts';
import { withAnswer } from '../../model/mark-parts.ts';
import type { Student } from '../../model/student.ts';
import { clubDays } from './club-days.ts';

/**
 * Counts only sessions at which the child was here, so an absence uses up none of the four.
 */
const SESSIONS_OF_A_CHILD = 4;
const SESSIONS_OF_THE_CLUB = 7;

/** Of a child's last sessions here, how many carry the Home tick. */
export interface HomeTickSummary {
  practised: number;
  here: number;
}

export interface HomeSeriesEntry extends HomeTickSummary {
  class_session_id: string;
  session_date: string;
}

/**
 * A tick on a record whose status is no longer P doesn't count, and neither does a missing record,
 * so callers can pass the result of a lookup straight in.
 */
export function isHomePractised(record: AttendanceRecord | null | undefined): boolean {
  return record?.status === 'P' && record.home_practised === true;
}

/** The same session when nothing changes; only a child who is here can be ticked. */
export function setHomePractised(
  session: ClassSession,
  studentId: string,
  ticked: boolean,
  context: { now: string; device_id: string },
): ClassSession {
  const record = recordOf(session, studentId);
  // A child without a record also ends here, so no record is ever added.
  if (record?.status !== 'P' || isHomePractised(record) === ticked) return session;
  // Unticking hands over undefined rather than false; the predicate above reads both as not
  // ticked.
  const changed = withAnswer(record, 'home_practised', ticked || undefined, context);
  return {
    ...session,
    attendance_records: session.attendance_records.map(held => (held === record ? changed : held)),
  };
}

function recordOf(session: ClassSession, studentId: string): AttendanceRecord | undefined {
  return session.attendance_records.find(record => record.student_id === studentId);
}

export function countHomePractised(session: ClassSession, studentIds: readonly string[]): number {
  const ids = new Set(studentIds);
  return session.attendance_records.filter(
    record => ids.has(record.student_id) && isHomePractised(record),
  ).length;
}

/** The sessions up to a day at which somebody was checked in, oldest first. */
function checkedInUpTo(sessions: readonly ClassSession[], day: string): ClassSession[] {
  // The date comes first, so created_at decides only between sessions of the same day.
  const orderKey = (session: ClassSession) => `${session.session_date} ${session.created_at}`;
  return clubDays(sessions)
    .filter(session => session.session_date <= day && isCheckedIn(session))
    .sort((a, b) => compareCodeUnits(orderKey(a), orderKey(b)));
}

export function homeTickSummary(
  sessions: readonly ClassSession[],
  studentId: string,
  day: string,
): HomeTickSummary {
  // Sorts the sessions on each call, so a loop over children should use the function below
  // instead.
  return homeTickSummaries(sessions, day)(studentId);
}

/** For a list of many children: the sessions are put in order once. */
export function homeTickSummaries(
  sessions: readonly ClassSession[],
  day: string,
): (studentId: string) => HomeTickSummary {
  const newestFirst = checkedInUpTo(sessions, day).reverse();
  // The returned function keeps the list ordered above, and sessions added to the array later
  // don't reach it.
  return studentId => {
    const lastHere: AttendanceRecord[] = [];
    for (const session of newestFirst) {
      const record = recordOf(session, studentId);
      if (record?.status === 'P') lastHere.push(record);
      // Going from the newest back, a child here at 6 of 9 sessions gets the newest 4 of those 6;
      // with ticks at 3 of them the summary is practised 3, here 4.
      if (lastHere.length === SESSIONS_OF_A_CHILD) break;
    }
    return { practised: lastHere.filter(isHomePractised).length, here: lastHere.length };
  };
}

export function homeTickSentence({ practised, here }: HomeTickSummary): string {
  if (here === 0) return 'not here at a session yet';
  if (here === 1) return `ticked at ${practised} of the last session here`;
  return `ticked at ${practised} of the last ${here} sessions here`;
}

export function homeTickCell(summary: HomeTickSummary): { text: string; title: string } {
  if (summary.here === 0) return { text: '—', title: 'Not here at a session yet' };
  return {
    text: `${summary.practised} of ${summary.here}`,
    title: `Home ${homeTickSentence(summary)}`,
  };
}

export function classHomeSeries(
  sessions: readonly ClassSession[],
  children: readonly Student[],
  day: string,
): { last: HomeSeriesEntry | undefined; series: HomeSeriesEntry[] } {
  // Whoever is inactive now drops out of the earlier sessions too, so past figures can change when
  // a child leaves.
  const active = new Set(children.filter(child => child.active).map(child => child.student_id));
  const series = checkedInUpTo(sessions, day)
    .slice(-SESSIONS_OF_THE_CLUB)
    .map(({ class_session_id, session_date, attendance_records }) => {
      const here = attendance_records.filter(
        record => record.status === 'P' && active.has(record.student_id),
      );
      const practised = here.filter(isHomePractised).length;
      return { class_session_id, session_date, here: here.length, practised };
    });
  // The series runs oldest first, so its last entry is the newest session, or undefined when there
  // is none.
  return { last: series.at(-1), series };
}

/** The sessions at which the child was ticked, oldest first. */
export function homePractisedSessions(
  sessions: readonly ClassSession[],
  studentId: string,
  day: string,
): Pick<ClassSession, 'class_session_id' | 'session_date'>[] {
  return checkedInUpTo(sessions, day)
    .filter(session => isHomePractised(recordOf(session, studentId)))
    .map(({ class_session_id, session_date }) => ({ class_session_id, session_date }));
}
