import { isText } from '../../../base/fields.ts';
import { isStorageFull, messageOf } from '../../../base/message-of.ts';
import { BUNDLED_STORIES } from '../../../content/stories/bundled-stories.ts';
import { failedImport, type ImportOutcome } from '../../../rules/stories/import-summary.ts';
import type {
  LibraryBookEntry,
  PresentStories,
} from '../../../rules/stories/library/library-lists.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { importPackText } from '../import-story-pack.ts';

export async function presentFingerprints(store: Store = getStore()): Promise<PresentStories> {
  const present = new Map<string, string | null>(
    BUNDLED_STORIES.map(({ pack }) => [pack.story_id, null]),
  );
  for (const { story_id, pack } of await store.listStoryMeta()) {
    // A row that an older version stored was never checked by this one.
    if (isText(pack?.content_sha256)) present.set(story_id, pack.content_sha256);
  }
  return present;
}

/** Adds a book file that has passed the check against its list. Throws only on a full device, where no other fits. */
export async function importBookBytes(
  { file }: LibraryBookEntry,
  bytes: Uint8Array,
  store: Store = getStore(),
): Promise<ImportOutcome> {
  try {
    return await importPackText(file, new TextDecoder().decode(bytes), store);
  } catch (error) {
    if (isStorageFull(error)) throw error;
    return failedImport(file, `Could not save it: ${messageOf(error)}`);
  }
}
