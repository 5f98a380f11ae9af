import { isCalendarDate, localDateOf } from '../../../base/dates.ts';
import { SESSIONS_PER_SEASON } from '../../course/calendar/club-cycles.ts';
import { newestBefore } from '../../course/plan/lessons/block-lessons.ts';
import { pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';
import { isBaselinePlan, SESSION_PRESETS } from '../../course/plan/session-presets.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { sessionLabel } from '../../model/session-label.ts';
import type { Student } from '../../model/student.ts';
import { countsAsHeld, heldDays, wasAnyHeldBefore } from '../../model/used-session.ts';
import type { ClubDate } from '../classes/session-lessons.ts';
import { groupSince } from '../move-up/promotions.ts';
import { daysWithoutCheckIn } from '../run/days-without-check-in.ts';
import { hasRunOnItsDay } from '../run/rehearsal.ts';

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
export const CORRECT_START_DATE = `Then an admin must correct the start date in ${START_DATE_PLACE}. Otherwise the first assessments and lesson 1 are left out`;

/** Whether the club begins with this day: without it the next one is already after the first assessments and lesson 1. */
export const isFirstDay = (day: ClassSession, sessions: readonly ClassSession[]) =>
  day.mode === 'WEEK1_BASELINE' && !wasAnyHeldBefore(sessions, day.session_date);

/** Doubts the start date of a club whose first day would come after week 1; null for any other day. */
export function lateStartText(
  { session_date, week_number }: ClubDate,
  sessions: readonly ClassSession[],
  today: string,
): string | null {
  if (week_number <= 1) return null;
  const hasBegun = sessions.some(other => {
    if (other.session_date === session_date) return other.ended_at || hasRunOnItsDay(other);
    // A day that fell out may still be in the list.
    return (
      other.session_date < session_date && (other.session_date >= today || countsAsHeld(other))
    );
  });
  if (hasBegun) return null;
  const plan = sessions.find(day => day.session_date === session_date)?.club_plan;
  // The correction leaves a stored plan as it is, and takes this advice away.
  const firstPlan =
    plan && !isBaselinePlan(plan)
      ? `Then pick ${SESSION_PRESETS.week1_baseline.label} under Preset. `
      : '';
  const correct = `${firstPlan}${CORRECT_START_DATE}.`;
  const isLate = `${sessionLabel({ session_date })} is already in week ${week_number}.`;
  // Before a late first day nothing tells that the club met on an earlier one.
  const [unmarked] = newestBefore(sessions, session_date);
  return unmarked
    ? `${isLate} Did the club meet on ${sessionLabel(unmarked)}? Then mark who came, in Teach › Sessions. If it didn’t, delete that session there. ${correct}`
    : `${isLate} Is it the club’s first day? ${correct} Has the club met before? Then add the latest club day in Teach › Sessions and mark who came.`;
}

/** Whether a day may need another start date before anything else: nobody is placed, so the club seems not to have begun. */
export function needsStartDate(
  day: ClubDate,
  { sessions, students }: { sessions: readonly ClassSession[]; students: readonly Student[] },
  today: string,
): boolean {
  const isNewClub = students.length > 0 && students.every(child => !child.last_assessed_at);
  // A planned first day counts as taught until an adult says that it fell out.
  const unmarked = new Set(daysWithoutCheckIn(day, sessions, today));
  const known = sessions.filter(other => !unmarked.has(other));
  return isNewClub && lateStartText(day, known, today) !== null;
}

/**
 * Many clubs begin with attendance alone. Those days count as taught, so the first classes would never have lesson 1. Null
 * once the club has planned a session or run one.
 */
export function firstClassesText(
  session: ClassSession,
  sessions: readonly ClassSession[],
  children: readonly Student[],
): string | null {
  // Later the children have changed their level, and nothing here tells since when they had the first.
  if (session.week_number > SESSIONS_PER_SEASON) return null;
  const before = heldDays(sessions).filter(day => day.session_date < session.session_date);
  // It stays while lesson 1 is picked for one class after the other.
  if (hasRunOnItsDay(session) || before.some(day => day.planned_at || hasRunOnItsDay(day))) {
    return null;
  }
  const { club_plan: plan } = session;
  const picked = new Set(plan && Object.keys(pickedLessons(plan)).map(key => key.split('@')[1]));
  const inClass = children.filter(child => child.active && child.team_id);
  if (picked.size > 0 && inClass.every(child => picked.has(child.team_id!))) return null;
  const [firstInClass] = children.flatMap(child => localDateOf(groupSince(child)) ?? []).sort();
  // Whoever has gone on with the lessons since then has decided.
  if (!firstInClass || before.some(day => day.session_date > firstInClass)) return null;
  const days = before.filter(day => day.session_date < firstInClass).length;
  if (days < 2) return null;
  return `Nobody was in a class on the club’s first ${days} days, but their lessons count as taught. Should the children begin with lesson 1? Then pick it for each class under “Groups” in the plan. The next weeks follow from there.`;
}
