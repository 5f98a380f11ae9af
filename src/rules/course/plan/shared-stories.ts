import { storyBlockBefore } from '../story/story-sequence.ts';
import { isEveryClassBlock } from './block-types/block-type-effects.ts';
import { blockTypeOf, type TypesConfig } from './block-types/block-types.ts';
import type { PlanClass } from './classes/plan-classes.ts';
import {
  type LessonPlan,
  type PlanBlock,
  type PlannedLesson,
  withPlanVersion,
} from './lesson-plan.ts';
import { type LessonRef, lessonRefOfBlock, sameLessonRef } from './lessons/block-lessons.ts';
import { blockIdOf } from './lessons/lesson-entries.ts';

/*
 * A picture book that every class hears has one story, and the questions after it ask about that
 * one. A plan keeps an entry for each class all the same, so every one of them names the story.
 */

type PlanClassKey = Pick<PlanClass, 'key' | 'level'>;

/** False where the club has made the picture book a part that each class does by itself. */
export function isSharedStory(config: TypesConfig, block: PlanBlock): boolean {
  return (
    block.block_type === 'storytelling' && isEveryClassBlock(blockTypeOf(config, block), block)
  );
}

/** Gives every class the story that the big screen tells: that of the first class, else the next one. */
export function withSharedStories(
  plan: LessonPlan,
  classes: readonly PlanClassKey[],
  next: PlannedLesson | null,
  config?: TypesConfig,
): LessonPlan {
  const first = classes[0] ?? ({ key: 'B1', level: 'B1' } as const);
  return plan.blocks
    .filter(block => isSharedStory(config, block))
    .reduce((result, block) => {
      const story = lessonRefOfBlock(plan, block, first.key, first.level) ?? next;
      return story ? tellStory(result, block, classes, story, config) : result;
    }, plan);
}

/** The story for everybody, whoever has picked it. */
export function tellStory(
  plan: LessonPlan,
  { instance_id: id }: PlanBlock,
  classes: readonly PlanClassKey[],
  story: LessonRef,
  config?: TypesConfig,
): LessonPlan {
  const { blocks, lessons = {} } = plan;
  const questions = blocks.filter(
    ({ block_type, only, instance_id }) =>
      block_type === 'tiered_qa' &&
      !only &&
      storyBlockBefore(blocks, instance_id, config)?.instance_id === id,
  );
  const keys = new Set([
    ...classes.map(({ key }) => `${id}@${key}`),
    ...Object.keys(lessons).filter(key => blockIdOf(key) === id),
    ...questions.map(({ instance_id }) => instance_id),
  ]);
  const changed = [...keys].filter(key => !sameLessonRef(lessons[key], story));
  if (changed.length === 0) return plan;
  const entries = Object.fromEntries(changed.map(key => [key, story]));
  return withPlanVersion({ ...plan, lessons: { ...lessons, ...entries } });
}
