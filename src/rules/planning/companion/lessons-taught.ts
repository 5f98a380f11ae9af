import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { type LessonFacts, lessonOfClassOnDay } from '../../club/classes/session-lessons.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import {
  type LessonRef,
  planLessonsOfClass,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClassSession } from '../../model/class-session.ts';

/**
 * The lessons that a class was taught in a session. Whoever needs only some of them says which `matter`: to be
 * sure of one takes a second look at the day after.
 */
export function lessonsTaughtIn(
  session: ClassSession,
  cls: Pick<PlanClass, 'key' | 'level'>,
  facts: LessonFacts,
  matters: (lesson: LessonRef) => boolean = () => true,
): readonly LessonRef[] {
  const { session_date, week_number, club_plan: plan } = session;
  // To catch up, each of the day's groups may have a lesson of its own.
  const inGroups = plan ? planLessonsOfClass(plan, cls.key, cls.level).in_groups : [];
  if (inGroups.length > 0) return inGroups;

  const lesson = lessonOfClassOnDay(facts, cls, session);
  if (!lesson || !matters(lesson)) return [];
  // After a day of stories or tests the class still has the same lesson before it. Of the next week: a first day,
  // and a club that plans nothing, go by the calendar.
  const next = { session_date: dayAfter(session_date), week_number: week_number + 1 };
  return sameLessonRef(lesson, lessonOfClassOnDay(facts, cls, next)) ? [] : [lesson];
}

export function dayAfter(date: string): string {
  return dateOfDay(dayNumberOf(date) + 1);
}
