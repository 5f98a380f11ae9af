import { endsWithFirstLesson, newestBefore } from '../../course/plan/lessons/block-lessons.ts';
import { hasDayFallenOut, isCheckedIn } from '../../model/check-in.ts';
import { daysOfTheseChildren } from '../../model/childrens-days.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { type DaysAfterLeftovers, paperDaysSince } from '../../model/paper-days.ts';
import { heldDays } from '../../model/used-session.ts';
import { hasRunOnItsDay } from './rehearsal.ts';

type Day = Pick<ClassSession, 'session_date' | 'week_number'>;

const hasLessons = ({ club_plan: plan }: ClassSession) =>
  Boolean(plan && (plan.lessons || endsWithFirstLesson(plan)));

const hasMet = (day: ClassSession) =>
  Boolean(day.ended_at) || isCheckedIn(day) || hasRunOnItsDay(day);

/**
 * Those of the same children. Today's session only tells something once the club has met: next week's may be planned that
 * evening.
 */
const daysBefore = (session: Day, sessions: readonly ClassSession[], today: string) =>
  daysOfTheseChildren(session, newestBefore(sessions, session.session_date))
    .filter(day => day.session_date < today || (day.session_date === today && hasMet(day)))
    .reverse();

/**
 * The planned days before a session of which nothing tells that the club met, the oldest first. They count as taught, so
 * that its lessons follow after theirs. Once the club has met again, those of that day are settled, unless it went by the
 * papers that a rained-off one left over.
 */
export function daysWithoutCheckIn(
  session: Day,
  sessions: readonly ClassSession[],
  today: string,
  afterLeftovers?: DaysAfterLeftovers,
): ClassSession[] {
  const before = daysBefore(session, sessions, today);
  const met = before.filter(hasMet);
  const metOn = new Set(met.map(day => day.session_date));
  const untold = heldDays(before).filter(day => !metOn.has(day.session_date) && hasLessons(day));
  if (untold.length === 0) return untold;
  const onPaper = new Set(paperDaysSince(untold[0]!.session_date, before, today, afterLeftovers));
  const settled = met.findLast(day => !onPaper.has(day))?.session_date ?? '';
  return untold.filter(day => day.session_date > settled);
}

/** Whether a day without a plan or a check-in passes its lessons on. Before the first taught one they follow the calendar. */
export const passesLessonsOn = (day: ClassSession, sessions: readonly ClassSession[]): boolean =>
  !day.club_plan &&
  sessions.some(other => other.session_date < day.session_date && hasLessons(other));

/** Whether a day's lessons come next once it is deleted. Those that somebody picked, as for an early show, don't. */
export const hasLessonsInTurn = ({ club_plan: plan }: ClassSession): boolean =>
  Object.values(plan?.lessons ?? {}).every(ref => !ref || ref.suggested);

/** The day right before a session whose lessons come again in it, as nobody has said yet who came. */
export function dayToMarkFirst(
  session: Day,
  sessions: readonly ClassSession[],
  today: string,
): ClassSession | null {
  const before = daysBefore(session, sessions, today);
  // Another device may have made a session for the same day.
  const ofDay = ({ session_date }: Day) => before.filter(day => day.session_date === session_date);
  const last = before.findLast(day => !hasDayFallenOut(ofDay(day)));
  if (!last || !passesLessonsOn(last, sessions)) return null;
  return ofDay(last).some(day => day.club_plan || hasMet(day)) ? null : last;
}
