/*
 * Removes one buddy_reading block per call and calls itself on the resulting plan until none is
 * left.
 */
import { BLOCK_CATALOGUE } from './block-types/block-catalogue.ts';
import type { LessonPlan } from './lesson-plan.ts';
import { removeBlock } from './plan-edits.ts';

const LONGEST_STORY = BLOCK_CATALOGUE.storytelling.max;

/** Takes the reading buddies out; their minutes go to the picture book before them. */
export function foldBuddyIntoStory(plan: LessonPlan): LessonPlan {
  const index = plan.blocks.findIndex(block => block.block_type === 'buddy_reading');
  const buddies = plan.blocks[index];
  if (!buddies) return plan;
  // Index -1 matches no block, so the minutes of a disabled block, or of one without an earlier
  // enabled story, are dropped.
  const storyIndex = buddies.enabled
    ? plan.blocks.findLastIndex(
        (block, i) => i < index && block.enabled && block.block_type === 'storytelling',
      )
    : -1;
  const blocks = plan.blocks.map((block, i) => {
    if (i !== storyIndex) return block;
    const longer = Math.min(LONGEST_STORY, block.duration_min + buddies.duration_min);
    // A story that is already longer than LONGEST_STORY keeps its minutes instead of being cut.
    return { ...block, duration_min: Math.max(block.duration_min, longer) };
  });
  return foldBuddyIntoStory(removeBlock({ ...plan, blocks }, index));
}
