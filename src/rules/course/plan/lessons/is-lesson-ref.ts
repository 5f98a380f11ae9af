/*
 * Narrows unknown data to a lesson reference by its pack and lesson alone, so extra fields still
 * pass.
 */
import { isFields } from '../../../../base/fields.ts';
import { isThemePackId } from '../../../model/club-constants.ts';
import { isLessonId } from '../../../model/lesson-ids.ts';
import type { LessonRef } from './block-lessons.ts';

export function isLessonRef(value: unknown): value is LessonRef {
  return isFields(value) && isThemePackId(value.pack) && isLessonId(value.lesson);
}
