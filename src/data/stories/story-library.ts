/*
 * Brings together the stories built into the app and those kept in the store, for listing,
 * opening, showing a cover and deleting. In listing, opening and deleting, a built-in id goes
 * before a stored row with the same id. Stored rows are validated again on each listing or
 * opening, and go out through packOf, which settles their fingerprint. A stored picture gets an
 * object URL that the receiver has to give back, for a cover through the handle's release.
 */
import { BUNDLED_STORIES, bundledStory } from '../../content/stories/bundled-stories.ts';
import { isConvertedStoryId } from '../../rules/stories/conversion/book-titles.ts';
import { storyTextFingerprint } from '../../rules/stories/pack/story-fingerprint.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { pictureNamesOf } from '../../rules/stories/pack/story-pictures.ts';
import { validateStoryPack } from '../../rules/stories/pack/validate-story-pack.ts';
import {
  type OpenedStory,
  type StoryEntry,
  storyImageUrl,
} from '../../rules/stories/story-entry.ts';
import type { Store } from '../../store/store.ts';
import type { StoryMetaRow } from '../../store/story-packs.ts';
import { loadPagePictures } from './page-pictures.ts';

export interface StoryCoverHandle {
  readonly url: string | null;
  readonly release: () => void;
}

/** The built-in stories, then the added ones that are still sound. No picture is read. */
export async function listStoryPacks(store: Store): Promise<StoryEntry[]> {
  // The pack's own picture names are taken as present here, so an image that the store has lost
  // goes unnoticed until openStory compares with the stored names.
  const rows = (await store.listStoryMeta()).filter(
    row => !bundledStory(row.story_id) && isSound(row, pictureNamesOf(row.pack)),
  );
  const added = (await Promise.all(rows.map(packOf))).map(
    (pack): StoryEntry => ({ pack, origin: 'IMPORTED' }),
  );
  return [...BUNDLED_STORIES.map(({ pack, origin }) => ({ pack, origin })), ...added];
}

/** Null when the story is not here, or not whole. */
export async function openStory(store: Store, storyId: string): Promise<OpenedStory | null> {
  const bundled = bundledStory(storyId);
  if (bundled) return loadPagePictures(bundled);
  const [row, pictures] = await Promise.all([
    store.getStoryMeta(storyId),
    store.listStoryImages(storyId),
  ]);
  if (!row || !isSound(row, new Set(pictures.map(({ name }) => name)))) return null;
  const pack = await packOf(row);
  // Made after packOf, so that a failure there leaves no address behind that nobody can revoke.
  const addresses = pictures.map(({ name, blob }) => [name, URL.createObjectURL(blob)]);
  return { pack, origin: 'IMPORTED', images: Object.fromEntries(addresses) };
}

export async function storyCoverUrl(
  store: Store,
  { pack, origin }: StoryEntry,
): Promise<StoryCoverHandle> {
  if (origin === 'BUNDLED') {
    const bundled = bundledStory(pack.story_id);
    // Nothing was created for a built-in cover, so its release has nothing to do.
    return { url: bundled ? storyImageUrl(bundled, pack.cover_image) : null, release: () => {} };
  }
  const cover = await store.getStoryImage(pack.story_id, pack.cover_image);
  if (!cover) return { url: null, release: () => {} };
  const url = URL.createObjectURL(cover);
  return { url, release: () => URL.revokeObjectURL(url) };
}

/** False for a built-in story, which stays. The review stays too: it counts again if the file comes back. */
export async function deleteImportedStory(store: Store, storyId: string): Promise<boolean> {
  if (bundledStory(storyId)) return false;
  await store.deleteStoryPack(storyId);
  return true;
}

/** Rows that an older version stored were never checked by this one. */
function isSound(row: StoryMetaRow, pictures: ReadonlySet<string>): boolean {
  // The ids must agree because covers are later looked up by the pack's id, not the row's.
  return validateStoryPack(row.pack, pictures).ok && row.pack.story_id === row.story_id;
}

async function packOf({ pack, is_converted }: StoryMetaRow): Promise<StoryPack> {
  // A stored false counts as an answer; the id decides just when the row says nothing.
  const isConverted = is_converted ?? isConvertedStoryId(pack.story_id);
  return { ...pack, text_sha256: isConverted ? await storyTextFingerprint(pack) : undefined };
}
