import type { ReadableAfter } from '../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import { getStore } from '../../store/store.ts';
import { knownReadableAfter, type ReadableAnswers, readableAfterFor } from './readable-cache.ts';

/* What children can read of a story. The big screens open stories without it. */

export async function loadReadableAfter(entry: StoryEntry): Promise<ReadableAfter> {
  return (await readableAfterFor(getStore(), [entry])).get(entry.pack.story_id) ?? {};
}

/** Only the answers that are worked out already. */
export async function loadKnownReadableAfter(
  entries: readonly StoryEntry[],
): Promise<ReadableAnswers> {
  return (await knownReadableAfter(getStore(), entries)).known;
}
