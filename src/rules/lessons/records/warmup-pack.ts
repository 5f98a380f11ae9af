import { LESSON_UNITS, unitIndex } from '../../course/weekly/lesson-units.ts';
import type { LessonRecord } from './lesson-record.ts';

/** The lesson whose song opens the day: the last one before, so that the class knows the song. */
export function warmupPackFor(
  pack: LessonRecord | null,
  records: readonly LessonRecord[],
): LessonRecord | null {
  if (!pack) return null;
  for (let index = unitIndex(pack.unit) - 1; index >= 0; index--) {
    const earlier = records.find(({ unit }) => unit === LESSON_UNITS[index]);
    if (earlier) return earlier;
  }
  return pack;
}
