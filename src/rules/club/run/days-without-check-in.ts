import { endsWithFirstLesson } from '../../course/plan/lessons/block-lessons.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { countsAsHeld } from '../../model/used-session.ts';
import { hasRunOnItsDay } from './rehearsal.ts';

/**
 * The planned days right before a session of which nothing tells that the club met, the oldest first. They count as
 * taught, so that its lessons follow after theirs.
 */
export function daysWithoutCheckIn(
  session: Pick<ClassSession, 'session_date'>,
  sessions: readonly ClassSession[],
  today: string,
): ClassSession[] {
  const before = sessions
    .filter(day => day.session_date < session.session_date && day.session_date < today)
    .sort((a, b) => (a.session_date < b.session_date ? -1 : 1));
  const hasMet = (day: ClassSession) =>
    Boolean(day.ended_at) || isCheckedIn(day) || hasRunOnItsDay(day);
  const lastMet = before.findLast(hasMet)?.session_date ?? '';
  const hasLessons = ({ club_plan: plan }: ClassSession) =>
    Boolean(plan && (plan.lessons || endsWithFirstLesson(plan)));
  return before.filter(day => day.session_date > lastMet && hasLessons(day) && countsAsHeld(day));
}
