/*
 * Turns marked sessions into attendance bars, a summary and a comparison of Fridays with
 * Saturdays. The past figures start from attendedSessions, which leaves out the session to come,
 * later days and unmarked ones, and puts the rest in order; pastBars then takes the newest and
 * counts present children and roll. Callers pass today in, so the same input gives the same
 * figures.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import { percentOf } from '../../../base/figure-text.ts';
import { sum } from '../../../base/sum.ts';
import { absenceFollowUps } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { DayKind } from '../../model/club-weeks.ts';
import type { Student } from '../../model/student.ts';
import { attendanceCounts, othersThan, wasAddedBy } from '../sessions/attendance.ts';
import { clubDays } from '../sessions/club-days.ts';
import { nextOpenSession } from '../sessions/session-days.ts';
import { statusesAt } from './attendance-index.ts';

const BARS_MAX = 8;
const SUMMARY_SESSIONS = 7;
/**
 * A difference of exactly 3 children already counts as clear.
 */
const GAP_MIN = 3;

export interface AttendanceBar {
  class_session_id: string;
  week_number: number;
  session_date: string;
  day_kind: DayKind;
  /** Null for the session to come. */
  present: number | null;
  roll: number;
  next: boolean;
}

/**
 * Past bars always have a count, so sums over them need no test for null.
 */
type PastBar = AttendanceBar & { present: number };

/** The sessions that took place and were checked in, oldest first. */
export function attendedSessions(sessions: readonly ClassSession[], today: string): ClassSession[] {
  const days = clubDays(sessions);
  const next = nextOpenSession(days, today);
  // The filter makes a new array, so sorting in place leaves the caller's list alone. Two sessions
  // on one date are ordered by when they were made.
  return (next ? othersThan(next, days) : days)
    .filter(session => session.session_date <= today && isCheckedIn(session))
    .sort(
      (a, b) =>
        compareCodeUnits(a.session_date, b.session_date) ||
        compareCodeUnits(a.created_at, b.created_at),
    );
}

/** The last sessions and, when one is coming, that one as the last bar. */
export function attendanceBars(
  sessions: readonly ClassSession[],
  children: readonly Student[],
  today: string,
  max = BARS_MAX,
): AttendanceBar[] {
  const next = nextOpenSession(sessions, today);
  // One place is kept for the session to come, so a limit of 8 leaves 7 past bars.
  const past = pastBars(sessions, children, today, next ? max - 1 : max);
  if (!next) return past;
  const roll = children.filter(child => child.active).length;
  return [...past, { ...barFields(next), present: null, roll, next: true }];
}

function pastBars(
  sessions: readonly ClassSession[],
  children: readonly Student[],
  today: string,
  max: number,
): PastBar[] {
  const attended = attendedSessions(sessions, today);
  // The start is held at 0 because slice counts a negative one from the end: with 5 sessions and a
  // limit of 7 it would be -2 and keep just two. A limit of 0 gives no bars.
  return attended.slice(Math.max(0, attended.length - max)).map(session => ({
    ...barFields(session),
    present: attendanceCounts(session, children).present,
    roll: rollOf(session, children),
    next: false,
  }));
}

/** The active children who were in the club by then, and whoever was marked. */
function rollOf(session: ClassSession, children: readonly Student[]): number {
  // A mark outweighs the date of the record, so a child who was present before being entered
  // doesn't push the present count above the roll. An inactive child stays out even with a mark.
  const marked = statusesAt(session);
  return children.filter(
    child =>
      child.active && (marked.has(child.student_id) || wasAddedBy(child, session.session_date)),
  ).length;
}

function barFields({ class_session_id, week_number, session_date, day_kind }: ClassSession) {
  return { class_session_id, week_number, session_date, day_kind };
}

export interface AttendanceSummary {
  rate: number | null;
  last: { present: number; roll: number } | null;
  /** Children to ask after. */
  missed: number;
  spark: number[];
}

export function attendanceSummary(
  sessions: readonly ClassSession[],
  children: readonly Student[],
  today: string,
): AttendanceSummary {
  const bars = pastBars(sessions, children, today, SUMMARY_SESSIONS);
  const spark = bars.map(bar => bar.present);
  const last = bars.at(-1);
  // The rate divides the sums and doesn't average the daily rates, so full days weigh more: 18 of
  // 20 and 4 of 5 make 22 of 25, or 88%, not 85%.
  return {
    rate: percentOf(sum(spark), sum(bars.map(bar => bar.roll))),
    last: last ? { present: last.present, roll: last.roll } : null,
    missed: absenceFollowUps(children).length,
    spark,
  };
}

/**
 * The average of Fridays and of Saturdays when they differ clearly. Where each day has its own classes, it says nothing
 * of who stays away.
 */
export function fridaySaturdayGap(
  bars: readonly AttendanceBar[],
): { fri: number; sat: number } | null {
  const past = bars.filter((bar): bar is PastBar => !bar.next && bar.present !== null);
  const average = (kind: DayKind, figure: 'present' | 'roll'): number | null => {
    const figures = past.filter(bar => bar.day_kind === kind).map(bar => bar[figure]);
    // Averages are rounded before they are compared, so 18.4 and 20.6 become 18 and 21 and count
    // as a gap of 3.
    return figures.length > 0 ? Math.round(sum(figures) / figures.length) : null;
  };
  const gapOf = (figure: 'present' | 'roll') => {
    const fri = average('FRI', figure);
    const sat = average('SAT', figure);
    return fri === null || sat === null || Math.abs(fri - sat) < GAP_MIN ? null : { fri, sat };
  };
  // Rolls are compared first. With 20 children on Fridays and 5 on Saturdays, 18 against 4 present
  // only reflects who belongs to which day, so nothing is reported.
  return gapOf('roll') ? null : gapOf('present');
}

export function fridaySaturdayGapText({ fri, sat }: { fri: number; sat: number }): string {
  return fri < sat
    ? `Fridays are lower than Saturdays (${fri} vs ${sat} on average).`
    : `Saturdays are lower than Fridays (${sat} vs ${fri} on average).`;
}
