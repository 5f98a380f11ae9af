/*
 * Writes a sentence for each enabled block whose library book cannot be shown, either because it
 * is missing or because it is not approved.
 */
import { blockTypeName } from '../../course/plan/block-types/block-types.ts';
import type { PlanBlock } from '../../course/plan/lesson-plan.ts';
import { libraryStoryId } from '../../course/story/story-sequence.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { storyReviewStatus } from '../../stories/story-reviews.ts';
import type { BookLookup } from './class-row.ts';

/** A sentence for each part whose picture book the big screen leaves out: it was rejected or deleted after it was planned. */
export function lostBookProblems(
  blocks: readonly PlanBlock[],
  config: ClubConfig,
  bookOf: BookLookup,
): string[] {
  return blocks.flatMap((block, i) => {
    const storyId = block.enabled && libraryStoryId(block, config);
    // Undefined and null mean different things here: undefined, also used for a hidden block or
    // one without a library book, gives no sentence, while null reports the book as missing from
    // the device.
    const book = storyId ? bookOf(storyId) : undefined;
    if (book === undefined) return [];
    // The number counts hidden blocks too, so the block at index 2 is Part 3.
    const part = `Part ${i + 1} (${blockTypeName(config, block)})`;
    if (!book) {
      return `${part} has a book that is not on this device. Import it in Teach › Stories, or choose another book.`;
    }
    if (storyReviewStatus(book, config.story_reviews) === 'APPROVED') return [];
    return `${part} has “${book.title}”, which is not approved for class: the big screen leaves it out. Choose another book.`;
  });
}
