import { compareCodeUnits } from '../../base/compare.ts';
import { bySessionOrder } from './session-order.ts';

export type AttendanceStatus = 'P' | 'A';

/** What the counts below read of a class session; a child who isn't listed is unmarked. */
export interface AttendanceSession {
  readonly class_session_id: string;
  readonly week_number: number;
  readonly session_date: string;
  readonly attendance_records: readonly {
    readonly student_id: string;
    readonly status: AttendanceStatus;
  }[];
}

type Marks = Pick<AttendanceSession, 'attendance_records'>;
export type WeekMarks = Marks & Pick<AttendanceSession, 'week_number'>;

/** Status by child over the given sessions: once present counts as present. */
export function attendanceOfWeek(sessions: readonly Marks[]): Map<string, AttendanceStatus> {
  const statuses = new Map<string, AttendanceStatus>();
  for (const { attendance_records } of sessions) {
    for (const { student_id, status } of attendance_records) {
      if (statuses.get(student_id) !== 'P') statuses.set(student_id, status);
    }
  }
  return statuses;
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

/**
 * How many weeks in a row each child was absent, back from the latest. A week in which a child is unmarked neither counts
 * nor ends the row.
 */
export function consecutiveAbsences(sessions: readonly WeekMarks[]): Map<string, number> {
  const latestFirst = [...attendanceByWeek(sessions)].sort(([a], [b]) => b - a);
  const absences = new Map<string, number>();
  const seenPresent = new Set<string>();
  for (const [, statuses] of latestFirst) {
    for (const [student, status] of statuses) {
      if (seenPresent.has(student)) continue;
      if (status === 'P') seenPresent.add(student);
      absences.set(student, (absences.get(student) ?? 0) + (status === 'A' ? 1 : 0));
    }
  }
  return absences;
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
function hasStoppedComing(child: { readonly consecutive_absences: number }): boolean {
  return child.consecutive_absences >= ABSENCES_TO_ASK_AFTER;
}

/** Children to ask after, longest away first. */
export function absenceFollowUps<
  Child extends {
    readonly active: boolean;
    readonly consecutive_absences: number;
    readonly learner_code: string;
  },
>(children: readonly Child[]): Child[] {
  return children
    .filter(child => child.active && hasStoppedComing(child))
    .sort(
      (a, b) =>
        b.consecutive_absences - a.consecutive_absences ||
        compareCodeUnits(a.learner_code, b.learner_code),
    );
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
  return bySessionOrder(a, b) < 0;
}
