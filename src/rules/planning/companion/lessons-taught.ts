import { type LessonFacts, lessonOfClassOnDay } from '../../club/classes/session-lessons.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  endsWithFirstLesson,
  type LessonRef,
  planLessonsOfClass,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';

/** The lessons that a class was taught in a session that has begun. To catch up, each of its groups may have its own. */
export function lessonsTaughtIn(
  session: ClassSession,
  cls: Pick<PlanClass, 'key' | 'level'>,
  facts: LessonFacts,
): readonly LessonRef[] {
  const { club_plan: plan } = session;
  if (plan && !endsWithFirstLesson(plan)) {
    return planLessonsOfClass(plan, cls.key, cls.level).lessons;
  }
  const lesson = lessonOfClassOnDay(facts, cls, session);
  return lesson ? [lesson] : [];
}
