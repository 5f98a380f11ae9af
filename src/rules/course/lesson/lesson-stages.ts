import { type LessonId, lessonNumber } from '../../model/lesson-ids.ts';

/** Four lessons make a stage: 1, 2 or 3. */
export function stageOf(lesson: LessonId): 1 | 2 | 3 {
  return Math.ceil(lessonNumber(lesson) / 4) as 1 | 2 | 3;
}

/** The last lesson is a show for the families. */
export function isShowDay(lesson: unknown): boolean {
  return lesson === 'L12';
}

/** A class that is still here can read the words of the show: no later lesson brings new sounds. */
export function isCloseToShow(lesson: unknown): boolean {
  return lesson === 'L10' || lesson === 'L11';
}
