/*
 * Builds the club sessions of the sample data: eight past ones with attendance and home practice,
 * and empty ones for club days still to come. Past sessions are made in date order, and each is
 * given those before it as context for its marks. One helper makes the empty session for both
 * kinds. Nothing here reads the clock; times derive from the date tables or the caller's date.
 */
import { compareCodeUnits } from '../../base/compare.ts';
import { dateOfDay, dayNumberOf, weekdayIndex } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { markAttendance } from '../../rules/club/sessions/attendance.ts';
import { setHomePractised } from '../../rules/club/sessions/home-ticks.ts';
import { newClassSession } from '../../rules/club/sessions/new-session.ts';
import { withAdultNames } from '../../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { SEATS } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import { DEMO_ADULTS, DEMO_DEVICE_ID, DEMO_TEACHER_IDS } from './demo-club.ts';

/** By week, from week 1. Saturday is the day for assessments. */
export const DEMO_SESSION_DATES = [
  ['2026-10-30', '2026-10-31'],
  ['2026-11-06', '2026-11-07'],
  ['2026-11-13', '2026-11-14'],
  ['2026-11-20', '2026-11-21'],
] as const;

const LAST_DATE = DEMO_SESSION_DATES[3][1];
export const AFTER_LAST_SESSION = `${LAST_DATE}T12:00:00.000Z`;

/** By the child's number. */
export const DEMO_ABSENCES: Readonly<Record<number, readonly string[]>> = {
  8: ['2026-11-20'],
  12: ['2026-11-06', '2026-11-13'],
  15: ['2026-11-13', '2026-11-14', '2026-11-20', '2026-11-21'],
  19: ['2026-11-13', '2026-11-14'],
  20: ['2026-11-07'],
  23: ['2026-11-21'],
};

/**
 * Weekday indexes count from Monday as 0, so Friday is 4 and Saturday 5.
 */
const FRIDAY_AND_SATURDAY = [4, 5];

export function demoPastSessions(club: Cohort, children: readonly Student[]): ClassSession[] {
  const sessions: ClassSession[] = [];
  for (const date of DEMO_SESSION_DATES.flat()) {
    // The list is passed while it grows: the third session, on 2026-11-06, sees the two of week 1
    // but not itself.
    sessions.push(withAttendance(sessionOn(club, date, openingOf(date)), children, sessions));
  }
  return sessions;
}

export function saturdayOf(past: readonly ClassSession[], week: number): ClassSession {
  // Friday comes first within a week, so the last match is the Saturday. The list must be in date
  // order.
  return past.findLast(session => session.week_number === week)!;
}

export function demoComingSessions(club: Cohort, from: string): ClassSession[] {
  return upcomingDemoDates(from).map(date => sessionOn(club, date, AFTER_LAST_SESSION));
}

/** The club days from a date on, that day included, and never before the past sessions are over. */
export function upcomingDemoDates(from: string, count = 4): string[] {
  const dates: string[] = [];
  // Starts no earlier than the day after the last past session: from 2026-10-01 the search begins
  // on 2026-11-22, and the first date given is 2026-11-27.
  let day = Math.max(dayNumberOf(from), dayNumberOf(LAST_DATE) + 1);
  for (; dates.length < count; day += 1) {
    if (FRIDAY_AND_SATURDAY.includes(weekdayIndex(day))) dates.push(dateOfDay(day));
  }
  return dates;
}

function openingOf(date: string): string {
  return `${date}T08:00:00.000Z`;
}

function sessionOn(cohort: Cohort, session_date: string, now: string): ClassSession {
  const made = newClassSession({
    class_session_id: newId(new Date(openingOf(session_date))),
    cohort,
    session_date,
    seat_teachers: DEMO_TEACHER_IDS,
    now,
    device_id: DEMO_DEVICE_ID,
  });
  const adults = SEATS.map(seat => ({ ...DEMO_ADULTS[seat], teacher_id: DEMO_TEACHER_IDS[seat] }));
  return withAdultNames(made, adults);
}

function withAttendance(
  empty: ClassSession,
  children: readonly Student[],
  sessions: readonly ClassSession[],
): ClassSession {
  const { session_date: date, week_number: week } = empty;
  const context = { sessions, now: `${date}T09:05:00.000Z`, device_id: DEMO_DEVICE_ID };
  let session = empty;
  for (const [index, { student_id, created_at }] of children.entries()) {
    // A child who joined after the session opened gets no record for it, neither present nor
    // absent.
    if (created_at > openingOf(date)) continue;
    const isAbsent = DEMO_ABSENCES[index + 1]?.includes(date) ?? false;
    session = markAttendance(session, [student_id], isAbsent ? 'A' : 'P', context);
    // Home practice is ticked from week 2, for about two in three children. The first child, index
    // 0, has 2 % 3 = 2 in week 2 and is ticked, but 3 % 3 = 0 in week 3 and is not.
    const hasPractised = !isAbsent && week > 1 && (index + week) % 3 !== 0;
    if (hasPractised) session = setHomePractised(session, student_id, true, context);
  }
  const attendance_records = [...session.attendance_records].sort((a, b) =>
    compareCodeUnits(a.student_id, b.student_id),
  );
  return { ...session, attendance_records };
}
