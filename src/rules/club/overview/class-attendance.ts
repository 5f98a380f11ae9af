/*
 * Turns the marks of sessions into what the classes screen says about attendance. The rate and the
 * grid both get their counts from `sessionMarks`, so they agree on who was expected on a day. The
 * run of missed sessions is counted apart from the marks, and the expected list goes by the
 * absences stored on the child.
 */
import { countText, percentOf } from '../../../base/figure-text.ts';
import { ABSENCES_TO_ASK_AFTER } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import {
  missedInARow,
  type SessionMark,
  type SessionMarks,
  sessionMarks,
} from '../figures/classes-overview.ts';
import { clubDays } from '../sessions/club-days.ts';
import { RECENT_SESSIONS } from './session-split.ts';

/** Over the latest sessions that had a check-in; a child without a mark counts as not here. */
export function attendanceRate(
  doneNewestFirst: readonly ClassSession[],
  roster: readonly Student[],
): number | null {
  let here = 0;
  let of = 0;
  // Sessions without a check-in are dropped before the cut, so they don't use up a place. Counts
  // are summed over sessions: 2 of 3, 0 of 2 and 1 of 2 make 3 of 7, so 43 and not the mean of
  // three percentages, 39.
  for (const session of clubDays(doneNewestFirst).filter(isCheckedIn).slice(0, RECENT_SESSIONS)) {
    const marks = sessionMarks(session, roster, doneNewestFirst);
    here += marks.here;
    of += marks.of;
  }
  return percentOf(here, of);
}

/**
 * Rows follow the roster; the marks in a row and the totals follow the columns.
 */
export interface AttendanceGrid {
  rows: { student_id: string; marks: SessionMark[]; missed: number }[];
  totals: Pick<SessionMarks, 'here' | 'of' | 'checked_in'>[];
}

/** The marks of the children who are in the class now, also from before they came to it. */
export function attendanceGrid(
  roster: readonly Student[],
  columns: readonly ClassSession[],
  doneNewestFirst: readonly ClassSession[],
  sessions: readonly ClassSession[],
): AttendanceGrid {
  // Each row below finds its marks by its place in the roster, so the marks must stay in roster
  // order.
  const bySession = columns.map(session => sessionMarks(session, roster, sessions));
  return {
    rows: roster.map((child, row) => ({
      student_id: child.student_id,
      marks: bySession.map(({ marks }) => marks[row]!.mark),
      missed: missedInARow(child.student_id, doneNewestFirst),
    })),
    totals: bySession.map(({ here, of, checked_in }) => ({ here, of, checked_in })),
  };
}

export function missedText(missed: number): string | null {
  return missed >= ABSENCES_TO_ASK_AFTER ? `Missed ${missed} in a row` : null;
}

export function expectedList(
  roster: readonly Student[],
): { student: Student; note: string | null }[] {
  return roster.map(student => {
    const weeks = student.consecutive_absences;
    const note = weeks >= 1 ? `Missed ${countText(weeks, 'week')} · returnee if here` : null;
    return { student, note };
  });
}
