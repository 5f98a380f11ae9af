import { countText, listText } from '../../../base/figure-text.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { sameLessonRef } from '../../course/plan/lessons/block-lessons.ts';
import { pickedLessons } from '../../course/plan/lessons/lesson-entries.ts';

/**
 * What somebody had arranged for single classes or noted for the other adults, and a preset in its place does
 * without; null for nothing.
 */
export function leftOutText(before: LessonPlan, after: LessonPlan): string | null {
  const hasLeaders = Object.entries(before.who ?? {}).some(
    ([row, who]) => after.who?.[row] !== who,
  );
  const hasLessons = Object.entries(pickedLessons(before)).some(
    ([part, lesson]) => !sameLessonRef(after.lessons?.[part], lesson),
  );
  const kept = new Set(after.class_blocks?.map(({ id }) => id));
  const blocks = before.blocks.filter(
    ({ instance_id, only, enabled }) =>
      only &&
      enabled &&
      !after.blocks.some(block => block.instance_id === instance_id && block.only === only),
  );
  const parts =
    blocks.length + (before.class_blocks?.filter(({ id }) => !kept.has(id)).length ?? 0);
  const comments = before.blocks.filter(
    ({ comment }) => comment && !after.blocks.some(block => block.comment === comment),
  ).length;
  const lost = [
    ...(hasLessons ? ['the picked lessons'] : []),
    ...(hasLeaders ? ['the changed leaders'] : []),
    ...(parts > 0 ? [`${countText(parts, 'part')} for one class only`] : []),
    ...(comments > 0 ? [countText(comments, 'comment')] : []),
  ];
  return lost.length > 0 ? `Left out of the new plan: ${listText(lost)}.` : null;
}
