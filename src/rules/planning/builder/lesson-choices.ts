import { seasonShortName } from '../../course/calendar/club-cycles.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  blockShowsLesson,
  isPerClassLessonBlock,
  type LessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import { lessonCode, parseLessonCode } from '../../model/lesson-codes.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import type { ClubTier } from '../../model/tiers.ts';

/* Lessons as a select offers them: by their codes. */

export function lessonOptions(level: ClubTier): { label: string; codes: string[] }[] {
  return THEME_PACK_IDS.map(pack => ({
    label: seasonShortName(pack),
    codes: LESSON_IDS.map(lesson => lessonCode(pack, level, lesson)),
  }));
}

export function lessonCodeOf(ref: LessonRef | null | undefined, level: ClubTier): string {
  return ref ? lessonCode(ref.pack, level, ref.lesson) : '';
}

export function lessonRefOfCode(code: string): LessonRef | null {
  const parsed = parseLessonCode(code);
  return parsed && { pack: parsed.pack, lesson: parsed.lesson };
}

/** Under which key the plan keeps the class's lesson for the block; null when it takes none. */
export function lessonsKeyOf(block: PlanBlock, classKey: string): string | null {
  if (!blockShowsLesson(block)) return null;
  return isPerClassLessonBlock(block) ? `${block.instance_id}@${classKey}` : block.instance_id;
}
