/*
 * Answers who can read which story, from stored answers where they still hold and by a search
 * where they don't. knownReadableAfter splits the stories into known and pending;
 * computeReadableAfter works out the stories it is given and saves the answers; readableAfterFor
 * joins the two. A failed save is only logged, so the caller gets its answers anyway.
 */
import { isFields } from '../../base/fields.ts';
import {
  currentReadableAfter,
  READABLE_VERSION,
  type ReadableAfter,
} from '../../rules/stories/readable-after.ts';
import type { StoryEntry } from '../../rules/stories/story-entry.ts';
import type { Store } from '../../store/store.ts';

/** Answers by story id. */
export type ReadableAnswers = Map<string, ReadableAfter>;

/** What the device has worked out before, and the stories for which it has not. */
export async function knownReadableAfter(
  store: Store,
  entries: readonly StoryEntry[],
): Promise<{ known: ReadableAnswers; pending: StoryEntry[] }> {
  // Rows are read only if an imported story is among the entries; built-in answers have a record
  // of their own.
  const hasAdded = entries.some(({ origin }) => origin === 'IMPORTED');
  const [rows, builtIn] = await Promise.all([
    hasAdded ? store.listStoryMeta() : [],
    store.getBundledReadable(),
  ]);
  const added = new Map(rows.map(row => [row.story_id, row]));
  // Gives back whatever was stored, unchecked. The row of an imported story and the record of a
  // built-in one both carry readable_after and readable_version, so the same check serves both.
  const cachedFor = ({ pack, origin }: StoryEntry): unknown => {
    if (origin === 'IMPORTED') return added.get(pack.story_id);
    const cached = builtIn[pack.story_id];
    // A built-in story can change with the app while its record stays on the device, hence the
    // comparison of fingerprints. An imported story needs none, as its answer is stored in the
    // same row as its pack.
    return isFields(cached) && cached['sha'] === pack.content_sha256 ? cached : null;
  };

  const known: ReadableAnswers = new Map();
  const pending: StoryEntry[] = [];
  for (const entry of entries) {
    const answer = currentReadableAfter(cachedFor(entry));
    // An empty map is truthy, so a story that no one can read yet still counts as known.
    if (answer) known.set(entry.pack.story_id, answer);
    else pending.push(entry);
  }
  return { known, pending };
}

/** A device whose storage is full works them out again the next time. */
const notKept = (error: unknown) => console.error('Could not keep who can read a story', error);

/** Works out every story given and keeps the answers. */
export async function computeReadableAfter(
  store: Store,
  entries: readonly StoryEntry[],
): Promise<ReadableAnswers> {
  // The word lists are large, and needed once for each story.
  const { readableAfterOf } = await import('../../rules/stories/readable-search.ts');
  const answers: ReadableAnswers = new Map();
  const builtIn: Record<string, unknown> = {};
  for (const { pack, origin } of entries) {
    const { story_id, content_sha256: sha } = pack;
    const readable_after = readableAfterOf(pack);
    answers.set(story_id, readable_after);
    if (origin === 'IMPORTED') {
      // The fingerprint goes along so that an answer that comes late is not saved for a story
      // replaced in the meantime.
      await store.setStoryReadable(story_id, readable_after, READABLE_VERSION, sha).catch(notKept);
    } else {
      // Collected and written once after the loop, not once for each story.
      builtIn[story_id] = { sha, readable_version: READABLE_VERSION, readable_after };
    }
  }
  if (Object.keys(builtIn).length > 0) {
    // The write replaces the whole record, so the answers kept for other stories are read and
    // merged in; new ones win for the same id.
    const kept = await store.getBundledReadable();
    await store.putBundledReadable({ ...kept, ...builtIn }).catch(notKept);
  }
  return answers;
}

export async function readableAfterFor(
  store: Store,
  entries: readonly StoryEntry[],
): Promise<ReadableAnswers> {
  const { known, pending } = await knownReadableAfter(store, entries);
  // Returning here also avoids loading the search with its large word lists.
  if (pending.length === 0) return known;
  return new Map([...known, ...(await computeReadableAfter(store, pending))]);
}
