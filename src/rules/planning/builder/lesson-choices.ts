import { seasonShortName } from '../../course/calendar/club-cycles.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan, PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  blockShowsLesson,
  isPerClassLessonBlock,
  type LessonRef,
  sameLessonRef,
} from '../../course/plan/lessons/block-lessons.ts';
import { asSuggested } from '../../course/plan/lessons/lesson-entries.ts';
import { setBlockLesson } from '../../course/plan/plan-lesson-edits.ts';
import { THEME_PACK_IDS } from '../../model/club-constants.ts';
import { lessonCode, parseLessonCode } from '../../model/lesson-codes.ts';
import { LESSON_IDS } from '../../model/lesson-ids.ts';
import type { ClubTier } from '../../model/tiers.ts';
import type { PlanDay } from './plan-day.ts';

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

/** Back to the usual lesson, the class follows again what it is taught before that day. */
export function chooseLesson(
  plan: LessonPlan,
  block: PlanBlock,
  cls: PlanClass,
  ref: LessonRef | null,
  { lessonFor }: Pick<PlanDay, 'lessonFor'>,
): LessonPlan {
  const key = lessonsKeyOf(block, cls.key);
  if (!key) return plan;
  const isOfClass = block.only !== undefined || isPerClassLessonBlock(block);
  const usual = lessonFor?.(isOfClass ? cls : null);
  return setBlockLesson(plan, key, sameLessonRef(ref, usual) ? asSuggested(ref) : ref);
}
