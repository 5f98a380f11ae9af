import { countText } from '../../../base/figure-text.ts';
import type { TypesConfig } from '../plan/block-types/block-types.ts';
import type { PlanBlock } from '../plan/lesson-plan.ts';
import { libraryStoryId, storyBlockBefore } from './story-sequence.ts';

// What the adults read of a book from the shelf.

export function libraryStoryLine(title: string, pageCount: number): string {
  return `“${title}”, ${countText(pageCount, 'page')} · Stories library`;
}

export function libraryBookLine(title: string): string {
  return `Book: “${title}” (from the Stories library).`;
}

export function libraryQuestionsLine(title: string): string {
  return `Questions from “${title}”.`;
}

const LIBRARY_QUESTIONS_NOTE =
  'Big screen: story questions. No cards for this book? Ask: “Who was in it? Why did they do that? What would you do?”';

/** The block with a note for A1 where it asks about a book from the shelf: not every one has questions of its own. */
export function withLibraryNote(
  blocks: readonly PlanBlock[],
  block: PlanBlock,
  config: TypesConfig,
): PlanBlock {
  const told =
    block.block_type === 'tiered_qa' && storyBlockBefore(blocks, block.instance_id, config);
  if (!told || !libraryStoryId(told, config)) return block;
  return { ...block, staff_notes: { T1: LIBRARY_QUESTIONS_NOTE, ...block.staff_notes } };
}
