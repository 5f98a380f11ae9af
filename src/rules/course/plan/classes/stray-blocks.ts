import type { LessonPlan, PlanBlock } from '../lesson-plan.ts';
import { setBlockEnabled } from '../plan-edits.ts';
import type { PlanClass } from './plan-classes.ts';

/*
 * A plan may hold blocks for a class that this device doesn't know: it was deleted, the plan came as a
 * file or a template, or the class has yet to arrive. No class has a row for such a block.
 */

export function isStrayBlock(
  { only }: Pick<PlanBlock, 'only'>,
  classes: readonly Pick<PlanClass, 'key' | 'level'>[],
): boolean {
  return only !== undefined && !classes.some(({ key, level }) => only === key || only === level);
}

/** Off, they take nobody's time and stay off the big screen. A plan keeps the last block that is on. */
export function hideStrayBlocks(
  plan: LessonPlan,
  classes: readonly Pick<PlanClass, 'key' | 'level'>[],
): LessonPlan {
  const hidden = plan.blocks.reduce(
    (result, block, index) =>
      isStrayBlock(block, classes) ? setBlockEnabled(result, index, false) : result,
    plan,
  );
  return hidden.blocks.some(block => block.enabled) ? hidden : plan;
}
