import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { classOfTeam, type LessonRef } from '../../course/plan/lessons/block-lessons.ts';
import type { Student } from '../../model/student.ts';
import { lessonTrackOf } from '../../model/tiers.ts';
import { type ClubDate, type LessonFacts, lessonOfClassOnDay } from './session-lessons.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';
import { teamOfStudent, withGroupsOfToday } from './team-members.ts';

/**
 * The lesson that a child takes in a session: that of its class, else of the one that speaks for its track.
 * A child that has not been placed yet takes none.
 */
export function lessonOfChild(
  facts: LessonFacts,
  child: Student,
  club: ClubChildren,
  session: ClubDate,
): LessonRef | null {
  const cls = classOfChild(child, club);
  return cls && lessonOfClassOnDay(facts, cls, session);
}

/** The class with which a child is taught. */
function classOfChild(child: Student, club: ClubChildren): PlanClass | null {
  const { teams } = club;
  const [today] = withGroupsOfToday([child], teams);
  const track = lessonTrackOf(today!);
  if (!track) return null;
  const team = teamOfStudent(child, teams);
  return team?.level === track
    ? classOfTeam(team)
    : planClassesOf(club).find(({ level }) => level === track)!;
}
