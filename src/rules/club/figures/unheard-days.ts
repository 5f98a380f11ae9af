import {
  earliestOf,
  furthestOf,
  nextLessonRef,
  planLessonsOfClass,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Team } from '../../model/team.ts';
import { planClasses } from '../classes/band-rows.ts';

/**
 * Whether another device held days between these, which come oldest first. Weeks without a session may have been
 * holidays: after those a class takes its next lesson, and not a later one.
 */
export function hasUnheardDaysBetween(
  sessions: readonly ClassSession[],
  teams: readonly Team[],
): boolean {
  const classes = planClasses(teams);
  return sessions.some((session, i) => {
    const before = sessions[i - 1];
    if (!before || session.week_number - before.week_number < 2) return false;
    return classes.some(({ key, level }) => {
      const lessonsIn = ({ club_plan }: ClassSession) =>
        club_plan ? planLessonsOfClass(club_plan, key, level).in_groups : [];
      const [had, takes] = [lessonsIn(before), lessonsIn(session)];
      if (had.length === 0 || takes.length === 0) return false;
      const next = nextLessonRef(furthestOf(had));
      const first = earliestOf(takes);
      return !sameLessonRef(first, next) && earliestOf([first, next]) === next;
    });
  });
}
