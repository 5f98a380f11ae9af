import { listText } from '../../../base/figure-text.ts';
import { classOfTeam, furthestOf, sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { namesById } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Cohort } from '../../model/club-config.ts';
import { withoutAlumni } from '../../model/enrollment.ts';
import { lessonCode } from '../../model/lesson-codes.ts';
import { lessonNumber } from '../../model/lesson-ids.ts';
import type { Student } from '../../model/student.ts';
import { isLiveTeam, type Team } from '../../model/team.ts';
import { nextClubDay } from '../sessions/session-days.ts';
import { lessonOfClassOnDay, withComingLessons } from './session-lessons.ts';
import { planClassesOf } from './taught-levels.ts';
import { isEmptyTeam } from './team-members.ts';

/** Fewer beginners join the others, and catch up in a small group. */
const BEGINNERS_FOR_A_CLASS = 3;

interface Club {
  readonly club: Pick<Cohort, 'config' | 'start_date'>;
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  readonly sessions: readonly ClassSession[];
}

/** What to tell whoever puts children into classes. `joining` has the id of each child's new class; the club is as before. */
export function joiningNotes(
  records: Club,
  joining: ReadonlyMap<string, string>,
  today: string,
): string[] {
  const live = records.teams.filter(isLiveTeam);
  return [...emptiedNotes(records, live, joining), ...lessonNotes(records, live, joining, today)];
}

/** An emptied class stays, and may be the first to which the next child is sent. */
function emptiedNotes(
  { students }: Club,
  live: readonly Team[],
  joining: ReadonlyMap<string, string>,
): string[] {
  const before = withoutAlumni(students);
  const after = before.filter(child => !joining.has(child.student_id));
  const emptied = live.filter(
    team =>
      !isEmptyTeam(team, before) &&
      isEmptyTeam(team, after) &&
      ![...joining.values()].includes(team.team_id),
  );
  return emptied.map(
    ({ name }) =>
      `${name} has no children left. No longer needed? Press “Edit class” and “Delete class”, or the next child may be put there.`,
  );
}

/** A class goes on with its next lesson, whoever joins it. */
function lessonNotes(
  { club, students, teams, sessions }: Club,
  live: readonly Team[],
  joining: ReadonlyMap<string, string>,
  today: string,
): string[] {
  const day = nextClubDay(sessions, today, club.start_date);
  const classes = planClassesOf({ students, teams });
  const facts = withComingLessons({ config: club.config, sessions }, classes, today);
  const names = namesById(students);
  const nextOf = (team: Team) => lessonOfClassOnDay(facts, classOfTeam(team), day);
  return live.flatMap(team => {
    const joined = students.filter(child => joining.get(child.student_id) === team.team_id);
    const next = joined.length > 0 && nextOf(team);
    if (!next) return [];
    const goesOn = `goes on with ${lessonCode(next.pack, team.level, next.lesson)}`;
    const behind = live.flatMap(former => {
      const isFormer = former.level === team.level && joined.some(isIn(former));
      const own = isFormer && nextOf(former);
      if (!own || sameLessonRef(own, next) || furthestOf([own, next]) === own) return [];
      return `${former.name} was at ${lessonCode(own.pack, former.level, own.lesson)}`;
    });
    if (behind.length > 0) {
      return `${team.name} ${goesOn}, but ${listText(behind)}. Pick that lesson in the next session’s plan if they need it.`;
    }
    if (lessonNumber(next.lesson) === 1) return [];
    if (!students.some(child => child.active && isIn(team)(child))) {
      return `${team.name} was empty and ${goesOn}. Are all in it beginners? Pick lesson 1 for them in the next session’s plan.`;
    }
    const beginners = joined.filter(({ current_level }) => current_level === 'L0');
    // The class may be full of children of their level: without the names nobody finds them again.
    return beginners.length < BEGINNERS_FOR_A_CLASS
      ? []
      : `${team.name} ${goesOn}, but these new children don’t know the letters yet: ${listText(beginners.map(child => names.get(child.student_id)!))}. Note their names, make a “New class” for them, and pick lesson 1 for it in the next session’s plan.`;
  });
}

const isIn =
  ({ team_id }: Team) =>
  (child: Student) =>
    child.team_id === team_id;

/** A class that was made for the children who joined may look like another one. */
export function sameLogoNotes(before: readonly Team[], after: readonly Team[]): string[] {
  const known = new Set(before.map(({ team_id }) => team_id));
  const live = after.filter(isLiveTeam);
  return live.flatMap(made => {
    const twin = live.find(
      ({ team_id, logo }) =>
        team_id !== made.team_id && logo.icon === made.logo.icon && logo.color === made.logo.color,
    );
    return known.has(made.team_id) || !twin
      ? []
      : `${made.name} has the same logo as ${twin.name}. Choose another in “Edit class”, for children who can’t read yet.`;
  });
}
