import { isCalendarDate } from '../../../base/dates.ts';
import { isBaselinePlan, SESSION_PRESETS } from '../../course/plan/session-presets.ts';
import { hasBegun, hasRunOnItsDay } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
import type { ClubDate } from '../classes/session-lessons.ts';

/** Why a club's week 1 can't be that of the date, or null when it can: it has no sessions before it. */
export function startDateProblem(date: string, sessions: readonly ClassSession[]): string | null {
  if (!isCalendarDate(date)) return 'Pick the date of week 1.';
  const first = sessions.reduce<ClassSession | null>(
    (earliest, session) =>
      earliest && earliest.session_date <= session.session_date ? earliest : session,
    null,
  );
  if (!first || weekNumberOf(first.session_date, date) >= 1) return null;
  return `The club has a session on ${sessionLabel(first)}. Pick that week or an earlier one. A session with a wrong date has to be deleted first, and its check-in goes with it.`;
}

/** Where an admin corrects the date of week 1. */
export const START_DATE_PLACE = 'Settings › Club';

/** What to do about the date when the club's first day is a later one. */
const CORRECT_START_DATE = `Then an admin must correct the start date in ${START_DATE_PLACE}. Otherwise the first assessments and lesson 1 are left out`;

/** Doubts the start date of a club whose first day would come after week 1; null for any other day. */
export function lateStartText(
  { session_date, week_number }: ClubDate,
  sessions: readonly ClassSession[],
  today: string,
): string | null {
  if (week_number <= 1) return null;
  const isFirst = !sessions.some(other =>
    other.session_date === session_date
      ? other.ended_at || hasRunOnItsDay(other)
      : other.session_date < session_date && (other.session_date >= today || hasBegun(other)),
  );
  if (!isFirst) return null;
  const plan = sessions.find(day => day.session_date === session_date)?.club_plan;
  // The correction leaves a stored plan as it is, and takes this advice away.
  const firstPlan =
    plan && !isBaselinePlan(plan)
      ? `Then pick ${SESSION_PRESETS.week1_baseline.label} under Preset. `
      : '';
  return `${sessionLabel({ session_date })} is already in week ${week_number}. Is it the club’s first day? ${firstPlan}${CORRECT_START_DATE}. Has the club met before? Then mark who came, in Teach › Sessions.`;
}

/** Whether a day may need another start date before anything else: nobody is placed, so the club seems not to have begun. */
export function needsStartDate(
  day: ClubDate,
  { sessions, students }: { sessions: readonly ClassSession[]; students: readonly Student[] },
  today: string,
): boolean {
  const isNewClub = students.length > 0 && students.every(child => !child.last_assessed_at);
  return isNewClub && lateStartText(day, sessions, today) !== null;
}
