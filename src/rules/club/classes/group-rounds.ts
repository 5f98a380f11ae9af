import { isEveryClassSplit } from '../../course/plan/block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import { isPlanLevel, type PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { type LessonPlan, leftGroupOf, type PlanBlock } from '../../course/plan/lesson-plan.ts';
import {
  isPerClassLessonBlock,
  leadingClassKey,
  lessonRefOfBlock,
  taughtFirst,
} from '../../course/plan/lessons/block-lessons.ts';
import type { ClubTier } from '../../model/tiers.ts';
import type { Track } from '../../model/tracks.ts';

/*
 * Which classes have a lesson in the group rounds of a plan. What they are taught there takes the lessons' texts:
 * `session-blocks.ts`.
 */

export interface PlannedClasses {
  readonly config: TypesConfig;
  readonly classes: readonly PlanClass[];
  /** Null where a template alone sets the blocks. */
  readonly plan: LessonPlan | null;
}

/** "No lesson", picked on purpose for the block or for the class at the big screen; or groups for another class alone. */
export function hasNoLesson(taught: PlannedClasses, block: PlanBlock | null): boolean {
  if (!block || block.block_type === 'storytelling') return false;
  if (isEveryClassSplit(blockTypeOf(taught.config, block), block)) return false;
  const atScreen = leftGroupOf(block);
  const owner = block.block_type === 'station_split' ? ownerLevel(taught, block) : null;
  if (owner && owner !== atScreen) return true;
  return plannedLesson(taught, block, atScreen) === null;
}

function ownerLevel({ classes }: PlannedClasses, { only }: PlanBlock): ClubTier | null {
  if (isPlanLevel(only)) return only;
  return classes.find(({ key }) => key === only)?.level ?? null;
}

/** What the plan gives a level in a block, for which one of its classes speaks. */
export function plannedLesson({ plan, classes }: PlannedClasses, block: PlanBlock, track: Track) {
  if (!plan) return undefined;
  const key = isPerClassLessonBlock(block)
    ? leadingClassKey(plan, block, taughtFirst(classes, plan), track)
    : track;
  return lessonRefOfBlock(plan, block, key, track);
}
