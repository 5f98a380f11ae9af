/** The twelve lessons of a season. */
export const LESSON_IDS = [
  'L01',
  'L02',
  'L03',
  'L04',
  'L05',
  'L06',
  'L07',
  'L08',
  'L09',
  'L10',
  'L11',
  'L12',
] as const;
export type LessonId = (typeof LESSON_IDS)[number];

export const LESSON_COUNT = LESSON_IDS.length;

export function isLessonId(value: unknown): value is LessonId {
  return lessonNumber(value) > 0;
}

/** 1 to 12; 0 for anything that is no lesson. */
export function lessonNumber(value: unknown): number {
  return (LESSON_IDS as readonly unknown[]).indexOf(value) + 1;
}

/** Lessons that merge the groups and review what came before. */
export function isMergeLesson(lesson: unknown): boolean {
  return lesson === 'L04' || lesson === 'L08';
}
