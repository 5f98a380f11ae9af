import { withField } from '../../../base/fields.ts';
import { TRACKS } from '../../model/tracks.ts';
import { isEveryClassSplit } from './block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import { type LessonPlan, leftGroupOf, type PlanBlock, type PlannedLesson } from './lesson-plan.ts';
import {
  earliestOf,
  isSharedTurn,
  isTakenClass,
  lessonRefOfBlock,
  sameLessonRef,
} from './lessons/block-lessons.ts';

/**
 * Classes of one level share their turn at the big screen, which teaches one lesson: the earliest, so that the class
 * behind catches up. The others' lessons wait, and come again next time.
 */
export function withWaitingLessons(
  plan: LessonPlan,
  classes: readonly PlanClass[],
  config?: TypesConfig,
  day?: { readonly isOver: boolean },
): LessonPlan {
  const rounds = plan.blocks.filter(
    block =>
      block.block_type === 'station_split' &&
      block.enabled &&
      !block.only &&
      !isEveryClassSplit(blockTypeOf(config, block), block),
  );
  const marked = TRACKS.filter(isSharedTurn).flatMap(level => {
    const together = classes.filter(cls => cls.level === level && isTakenClass(cls));
    const turns = rounds.filter(block => leftGroupOf(block) === level);
    // Without any turn the whole level waits, or repeats its last lesson.
    if (turns.length === 0) return [];
    return rounds.flatMap(block => markedEntries(plan, block, together, turns));
  });
  // "No lesson" for the class behind doesn't make another's lesson one that was shown, once the day is over.
  const changed = day?.isOver ? marked.filter(([, { waits }]) => waits) : marked;
  return changed.length > 0
    ? { ...plan, lessons: { ...plan.lessons, ...Object.fromEntries(changed) } }
    : plan;
}

/** The entries of classes whose mark is missing or out of date. */
function markedEntries(
  plan: LessonPlan,
  block: PlanBlock,
  together: readonly PlanClass[],
  turns: readonly PlanBlock[],
): [string, PlannedLesson][] {
  const lessonIn = (round: PlanBlock, { key, level }: PlanClass) =>
    lessonRefOfBlock(plan, round, key, level);
  // "No lesson" at the tables alone leaves a class its turn.
  const others = turns.includes(block) ? [] : turns;
  const taken = together.flatMap(
    cls => lessonIn(block, cls) ?? others.flatMap(turn => lessonIn(turn, cls) ?? []),
  );
  if (taken.length === 0) return [];
  const shown = earliestOf(taken);
  return together.flatMap(cls => {
    const ref = lessonIn(block, cls);
    const isWaiting = !sameLessonRef(ref, shown);
    if (!ref || isWaiting === Boolean(ref.waits)) return [];
    return [[`${block.instance_id}@${cls.key}`, withField(ref, 'waits', isWaiting || undefined)]];
  });
}
