/*
 * Builds a lookup that tells, session by session, which skills a child was taught and which it is
 * taken to know already. The child's class or group code settles the level once; each call then
 * takes the week's skills on the lesson screen, or else the lesson of that class on the day.
 */
import type { SessionSkillsOf, WeekSkillsOf } from '../../assessment/sounds/week-skills.ts';
import { type LessonFacts, lessonOfClassOnDay } from '../../club/classes/session-lessons.ts';
import { teamOfStudent } from '../../club/classes/team-members.ts';
import { isLeftOut } from '../../course/plan/lessons/block-lessons.ts';
import { isOnLessonScreen } from '../../course/plan/session-templates.ts';
import type { Student } from '../../model/student.ts';
import { sortLiveTeams, type Team } from '../../model/team.ts';
import { trackOfGroupCode } from '../../model/tracks.ts';
import { skillsKnownBefore, skillsOfLessons } from './level-lessons.ts';

/** What each session taught the child's class, whose lesson may be behind the week's. */
export function skillsTaughtTo(
  child: Student,
  { teams, ...facts }: LessonFacts & { readonly teams: readonly Team[] },
  ofWeek: WeekSkillsOf,
): SessionSkillsOf {
  const classes = sortLiveTeams(teams);
  const own = teamOfStudent(child, classes);
  const level = own?.level ?? trackOfGroupCode(child.current_group);
  // Who has no level yet hears what the week teaches the youngest.
  if (!level) return ofWeek;
  // A child with a level but no class goes by the first class of that level; where there is none,
  // the level itself is the key.
  const { team_id: key = level } = own ?? classes.find(team => team.level === level) ?? {};
  const cls = { key, level };
  return (team, week, session) => {
    if (isOnLessonScreen(session)) return ofWeek(team, week);
    const { club_plan: plan } = session;
    const lesson = plan && isLeftOut(plan, cls) ? null : lessonOfClassOnDay(facts, cls, session);
    if (!lesson) return null;
    const known = skillsKnownBefore(level, lesson.lesson);
    return { ...skillsOfLessons([{ level, ...lesson }]), known };
  };
}
