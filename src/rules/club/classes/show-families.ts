import type { LessonScript } from '../../course/lesson/lesson-script.ts';
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonsBySlot } from '../../course/plan/lessons/lessons-by-slot.ts';
import type { Track } from '../../model/tracks.ts';
import { scriptOfMost } from './session-lessons.ts';

/*
 * The families come on the show day of most classes. A class that is behind has its own show on another day, to which
 * nobody has invited them.
 */

/** Whether the families come to see what the children have learned. */
export function isClubShow(lessons: LessonsBySlot, classes: readonly PlanClass[]): boolean {
  return isShowDay(scriptOfMost(lessons, classes)?.lesson_id);
}

/** The lessons for the warm-up, which welcomes the families: all classes join in that day, and none on another. */
export function warmUpLessons(
  lessons: LessonsBySlot,
  classes: readonly PlanClass[],
): LessonsBySlot {
  const shared = scriptOfMost(lessons, classes);
  if (!shared) return lessons;
  const isShow = isShowDay(shared.lesson_id);
  const taken = (lesson: LessonScript | null) =>
    lesson && isShowDay(lesson.lesson_id) !== isShow ? shared : lesson;
  return {
    WHOLE: shared,
    B1: taken(lessons.B1),
    B2: taken(lessons.B2),
    INT: taken(lessons.INT),
    ADV: taken(lessons.ADV),
  };
}

/**
 * The class that waits away from the big screen while its show is in the other round. With the families it would watch
 * what is on the screen; without them it needs something to do.
 */
export function waitsWithoutFamilies(
  lessons: LessonsBySlot,
  classes: readonly PlanClass[],
  waiting: Track,
): boolean {
  return isShowDay(lessons[waiting]?.lesson_id) && !isClubShow(lessons, classes);
}
