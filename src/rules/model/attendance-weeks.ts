import { compareCodeUnits } from '../../base/compare.ts';
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { isCheckedIn } from './check-in.ts';
import type { ClassSession } from './class-session.ts';
import { LONGEST_BREAK_WEEKS } from './club-weeks.ts';
import { marksOfDay } from './marks-of-day.ts';

export type AttendanceStatus = 'P' | 'A';

/** What the counts below read of a class session; a child who isn't listed is unmarked. */
export interface AttendanceSession {
  readonly class_session_id: string;
  readonly week_number: number;
  readonly session_date: string;
  readonly attendance_records: readonly {
    readonly student_id: string;
    readonly status: AttendanceStatus;
    readonly updated_at?: string;
  }[];
}

type Marks = Pick<AttendanceSession, 'attendance_records'>;
/** Without a date where only the weeks are known. */
type DayMarks = Marks & Partial<Pick<AttendanceSession, 'session_date'>>;
export type WeekMarks = DayMarks & Pick<AttendanceSession, 'week_number'>;

/** Status by child over the given sessions: once present counts as present. */
export function attendanceOfWeek(sessions: readonly DayMarks[]): Map<string, AttendanceStatus> {
  const statuses = new Map<string, AttendanceStatus>();
  for (const marks of marksByDay(sessions)) {
    for (const { student_id, status } of marks) {
      if (statuses.get(student_id) !== 'P') statuses.set(student_id, status);
    }
  }
  return statuses;
}

function marksByDay(sessions: readonly DayMarks[]): DayMarks['attendance_records'][] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  if (days.size === sessions.length) return sessions.map(held => held.attendance_records);
  return [...days].flatMap(([date, ofDay]) =>
    date ? [marksOfDay(date, ofDay)] : ofDay.map(held => held.attendance_records),
  );
}

export function attendanceByWeek(
  sessions: readonly WeekMarks[],
): Map<number, Map<string, AttendanceStatus>> {
  const sessionsByWeek = new Map<number, WeekMarks[]>();
  for (const session of sessions) {
    const week = sessionsByWeek.get(session.week_number);
    if (week) week.push(session);
    else sessionsByWeek.set(session.week_number, [session]);
  }
  return new Map([...sessionsByWeek].map(([week, held]) => [week, attendanceOfWeek(held)]));
}

/** How many weeks in a row each child was absent. */
export function consecutiveAbsences(sessions: readonly WeekMarks[]): Map<string, number> {
  return new Map([...weeksAbsentInARow(sessions)].map(([id, weeks]) => [id, weeks.length]));
}

/** By child, back from the latest week. A week in which a child is unmarked neither counts nor ends the row. */
export function weeksAbsentInARow(
  sessions: readonly WeekMarks[],
): ReadonlyMap<string, readonly number[]> {
  const latestFirst = [...attendanceByWeek(sessions)].sort(([a], [b]) => b - a);
  const absences = new Map<string, number[]>();
  const seenPresent = new Set<string>();
  for (const [week, statuses] of latestFirst) {
    for (const [student, status] of statuses) {
      if (seenPresent.has(student)) continue;
      const weeks = absences.get(student) ?? [];
      absences.set(student, weeks);
      if (status === 'P') seenPresent.add(student);
      else weeks.push(week);
    }
  }
  return absences;
}

/** The weeks for which somebody should ask after a child. Those before it came back from a pause are over. */
export function weeksAwayNow(
  sessions: readonly WeekMarks[],
): (child: { readonly student_id: string; readonly back_since?: string }) => readonly number[] {
  const absences = weeksAbsentInARow(sessions);
  const lastDay = sessions
    .flatMap(({ session_date }) => session_date ?? [])
    .sort()
    .at(-1);
  const latestReturn = lastDay && dateOfDay(dayNumberOf(lastDay) + 7 * LONGEST_BREAK_WEEKS);
  return ({ student_id, back_since }) => {
    const weeks = absences.get(student_id) ?? [];
    // By a clock that was ahead, nobody would ask after the child until that day.
    const isReturn = back_since && latestReturn && back_since <= latestReturn;
    if (!isReturn || weeks.length === 0) return weeks;
    const before = sessions.filter(({ session_date }) => session_date && session_date < back_since);
    const lastBefore = Math.max(0, ...before.map(held => held.week_number));
    return weeks.filter(week => week > lastBefore);
  };
}

/** Whether this presence is the child's first of its week after a week of absence. */
export function isReturningAfterAbsence(
  studentId: string,
  session: AttendanceSession,
  sessions: readonly AttendanceSession[],
): boolean {
  if (!isPresent(studentId, session)) return false;
  const cameEarlierThisWeek = sessions.some(
    other =>
      other.week_number === session.week_number &&
      isEarlier(other, session) &&
      isPresent(studentId, other),
  );
  if (cameEarlierThisWeek) return false;
  const weekBefore = sessions.filter(other => other.week_number === session.week_number - 1);
  return attendanceOfWeek(weekBefore).get(studentId) === 'A';
}

/** Away that often in a row, a child is asked after. */
export const ABSENCES_TO_ASK_AFTER = 2;

/** Whether nobody counts on the child until it is checked in again. */
export function hasStoppedComing(child: { readonly consecutive_absences: number }): boolean {
  return child.consecutive_absences >= ABSENCES_TO_ASK_AFTER;
}

/** Children to ask after, longest away first, with the weeks that they have missed. */
export function absenceFollowUps<
  Child extends {
    readonly student_id: string;
    readonly active: boolean;
    readonly consecutive_absences: number;
    readonly learner_code: string;
  },
>(children: readonly Child[], sessions: readonly MarkedWeek[]): Child[] {
  const away = children.filter(child => child.active && hasStoppedComing(child));
  return withoutWordSent(away, sessions)
    .filter(hasStoppedComing)
    .sort(
      (a, b) =>
        b.consecutive_absences - a.consecutive_absences ||
        compareCodeUnits(a.learner_code, b.learner_code),
    );
}

type MarkedWeek = Pick<ClassSession, 'session_date' | 'week_number' | 'attendance_records'>;

/** Those of days with a check-in: two devices may each have made a session, and one of them taken it. */
export function ofDaysCheckedIn<Session extends MarkedWeek>(
  sessions: readonly Session[],
): Session[] {
  const days = new Set(sessions.filter(isCheckedIn).map(({ session_date }) => session_date));
  return sessions.filter(({ session_date }) => days.has(session_date));
}

/**
 * Word that a child can't come is marked before the day, and then counts as a week absent that it has not missed yet. So
 * does a day on which nobody came.
 */
export function withoutWordSent<
  Child extends {
    readonly student_id: string;
    readonly consecutive_absences: number;
    readonly back_since?: string;
  },
>(children: readonly Child[], sessions: readonly MarkedWeek[]): readonly Child[] {
  const held = new Set(ofDaysCheckedIn(sessions));
  const unheld = sessions.filter(each => each.attendance_records.length > 0 && !held.has(each));
  if (unheld.length === 0) return children;
  // Pages ask for every class: to count all marks of a large club each time would take long.
  const firstWeek = Math.min(...unheld.map(({ week_number }) => week_number));
  const since = sessions.filter(({ week_number }) => week_number >= firstWeek);
  const away = children.filter(child => child.consecutive_absences > 0);
  const ids = new Set(away.map(({ student_id }) => student_id));
  const marksOfThem = (session: MarkedWeek) => ({
    ...session,
    attendance_records: session.attendance_records.filter(mark => ids.has(mark.student_id)),
  });
  const counted = weeksAwayNow(since.map(marksOfThem));
  const missed = weeksAwayNow(since.filter(each => held.has(each)).map(marksOfThem));
  return children.map(child => {
    const ahead = counted(child).length - missed(child).length;
    if (ahead <= 0) return child;
    return { ...child, consecutive_absences: Math.max(0, child.consecutive_absences - ahead) };
  });
}

/** In how many different club weeks the child was present. */
export function presentWeeksOf(studentId: string, sessions: readonly WeekMarks[]): number {
  const weeks = new Set<number>();
  for (const session of sessions) {
    if (isPresent(studentId, session)) weeks.add(session.week_number);
  }
  return weeks.size;
}

/** The children who are marked present in the session. */
export function presentIds(session: Marks): Set<string> {
  const here = session.attendance_records.filter(({ status }) => status === 'P');
  return new Set(here.map(({ student_id }) => student_id));
}

/**
 * The active children who are checked in; before the check-in all. A phone may have checked in one who is not on this
 * device's list yet: that tells nothing of them.
 */
export function checkedInOrAll<
  Child extends { readonly student_id: string; readonly active: boolean },
>(children: readonly Child[], session: Marks | null | undefined): Child[] {
  const active = children.filter(child => child.active);
  const present = session ? presentIds(session) : new Set<string>();
  const here = active.filter(child => present.has(child.student_id));
  return here.length > 0 ? here : active;
}

export function isPresent(studentId: string, session: Marks): boolean {
  return session.attendance_records.some(
    record => record.student_id === studentId && record.status === 'P',
  );
}

type Dated = Pick<AttendanceSession, 'session_date' | 'class_session_id'>;

/** Two sessions of one day are ordered by their ids, so that all devices agree. */
export function isEarlier(a: Dated, b: Dated): boolean {
  const byDate = compareCodeUnits(a.session_date, b.session_date);
  return (byDate || compareCodeUnits(a.class_session_id, b.class_session_id)) < 0;
}
