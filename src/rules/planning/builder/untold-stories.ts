import { blockTypeName, type TypesConfig } from '../../course/plan/block-types/block-types.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { storyBlockBefore } from '../../course/story/story-sequence.ts';

/** A sentence for each part whose questions are about a picture book that the plan doesn't read before them. */
export function untoldStoryProblems({ blocks }: LessonPlan, config: TypesConfig): string[] {
  return blocks.flatMap((block, i) => {
    const asks = block.block_type === 'tiered_qa' && block.enabled;
    if (!asks || storyBlockBefore(blocks, block.instance_id, config)) return [];
    return `Part ${i + 1} (${blockTypeName(config, block)}) asks about a picture book that nobody reads before it. Hide it too, or show the book.`;
  });
}
