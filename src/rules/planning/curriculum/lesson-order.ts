/*
 * Groups the lesson ids into stages, tells merge and show-day lessons from plain ones, and finds
 * the lessons beside one. Stages and neighbours both follow the order of LESSON_IDS, so a change
 * of that order moves lessons between stages.
 */
import { isShowDay } from '../../course/lesson/lesson-stages.ts';
import { isLessonId, isMergeLesson, LESSON_IDS, type LessonId } from '../../model/lesson-ids.ts';

export interface LessonStage {
  readonly wave: 1 | 2 | 3;
  readonly title: string;
  readonly lessons: readonly LessonId[];
}

export const LESSON_STAGES: readonly LessonStage[] = [
  { wave: 1, title: 'Stage 1: Foundation spiral (3 + 1)', lessons: LESSON_IDS.slice(0, 4) },
  { wave: 2, title: 'Stage 2: Digraphs & Igbo alerts (3 + 1)', lessons: LESSON_IDS.slice(4, 8) },
  { wave: 3, title: 'Stage 3: Fluency & Show day', lessons: LESSON_IDS.slice(8) },
];

export type LessonKind = 'MERGE' | 'SHOW' | 'PLAIN';

export const LESSON_KIND_LABELS: Readonly<Partial<Record<LessonKind, string>>> = {
  MERGE: 'Merge',
  SHOW: 'Show day',
};

export function lessonKind(lesson: LessonId): LessonKind {
  // Show day is tested first, so it wins for a lesson that is also a merge lesson.
  if (isShowDay(lesson)) return 'SHOW';
  return isMergeLesson(lesson) ? 'MERGE' : 'PLAIN';
}

export function lessonIdOrNull(value: unknown): LessonId | null {
  return isLessonId(value) ? value : null;
}

export function neighbourLessons(lesson: LessonId): {
  readonly prev: LessonId | null;
  readonly next: LessonId | null;
} {
  const index = LESSON_IDS.indexOf(lesson);
  // Index -1 and the one past the end read as undefined, which becomes null.
  return { prev: LESSON_IDS[index - 1] ?? null, next: LESSON_IDS[index + 1] ?? null };
}
