import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { classesOnDay } from './default-teams.ts';
import { withLevelsToCome } from './levels-to-come.ts';
import { type LessonFacts, lessonOfMost, lessonsOfTracks } from './session-lessons.ts';
import { type ClubChildren, planClassesOf } from './taught-levels.ts';

/** Whether the families come to see what the children have learned: on the show day of most classes. */
export function isShowSession(session: ClassSession, club: ClubChildren & LessonFacts): boolean {
  if (!hasGroups(session)) return false;
  const ofDay = classesOnDay(club, session);
  const classes = planClassesOf(withLevelsToCome(ofDay, session));
  return isShowDay(lessonOfMost(lessonsOfTracks(club, classes, session), classes)?.lesson);
}

/** Every ready-made lesson has group rounds, for which the adults bring things. */
export function hasGroups({ club_plan }: Pick<ClassSession, 'club_plan'>): boolean {
  return (
    !club_plan ||
    club_plan.blocks.some(block => block.enabled && block.block_type === 'station_split')
  );
}
