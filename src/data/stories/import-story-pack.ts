import { nowIso } from '../../base/dates.ts';
import { bundledStory } from '../../content/stories/bundled-stories.ts';
import type { StoryReviews } from '../../rules/model/story-review.ts';
import {
  failedImport,
  type ImportKind,
  type ImportOutcome,
} from '../../rules/stories/import-summary.ts';
import { decodeDataUrl } from '../../rules/stories/pack/data-url.ts';
import {
  storyFingerprint,
  storyTextFingerprint,
} from '../../rules/stories/pack/story-fingerprint.ts';
import type { StoryPack } from '../../rules/stories/pack/story-pack.ts';
import { parseStoryPackFile } from '../../rules/stories/pack/story-pack-file.ts';
import type { StoryPictures } from '../../rules/stories/pack/story-pictures.ts';
import { validateStoryPack } from '../../rules/stories/pack/validate-story-pack.ts';
import { READABLE_VERSION } from '../../rules/stories/readable-after.ts';
import { readableAfterOf } from '../../rules/stories/readable-search.ts';
import { storyReviewFor } from '../../rules/stories/story-reviews.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { StoryMetaRow } from '../../store/story-packs.ts';

export type ImportResult =
  | { readonly ok: true; readonly pack: StoryPack; readonly outcome: ImportKind }
  | { readonly ok: false; readonly errors: readonly string[] };

/**
 * For a book converted on this device from an EPUB or PDF, which the story's id names. Each version of a
 * browser draws the pictures a little differently: the same book added again may have others.
 */
export interface ConvertedHere {
  readonly reviews: StoryReviews | undefined;
}

/** Adds the text of a story pack file. Only a failure of the store itself is thrown. */
export async function importStoryPack(
  store: Store,
  text: string,
  importedAt: string = nowIso(),
  converted: ConvertedHere | null = null,
): Promise<ImportResult> {
  const file = parseStoryPackFile(text);
  if (!file.ok) return file;
  const { fields, images } = file;
  const content_sha256 = await storyFingerprint(fields, images);
  const checked = validateStoryPack({ ...fields, content_sha256 }, new Set(Object.keys(images)));
  if (!checked.ok) return checked;
  const { pack } = checked;

  const builtIn = bundledStory(pack.story_id)?.pack;
  if (builtIn) return comparedWithBuiltIn(pack, builtIn);

  const stored = await store.getStoryMeta(pack.story_id);
  const isStored =
    stored?.pack.content_sha256 === content_sha256 ||
    (stored && converted && (await isRedrawn(stored.pack, pack, converted)));
  if (isStored) return { ok: true, pack: stored.pack, outcome: 'UNCHANGED' };
  await storePack(store, pack, images, {
    imported_at: importedAt,
    is_converted: converted !== null,
  });
  return { ok: true, pack, outcome: stored ? 'REPLACED' : 'ADDED' };
}

/** Imports the text of a story pack and reports the outcome under the file's name. */
export async function importPackText(
  file: string,
  text: string,
  store: Store = getStore(),
  converted?: ConvertedHere,
): Promise<ImportOutcome> {
  const result = await importStoryPack(store, text, nowIso(), converted);
  if (!result.ok) return failedImport(file, result.errors);
  const { outcome, pack } = result;
  return { kind: outcome, file, title: pack.title, story: pack };
}

/** Replacing the stored book would take it off the shelf, unless the new pictures are the reviewed ones. */
async function isRedrawn(stored: StoryPack, pack: StoryPack, { reviews }: ConvertedHere) {
  if (storyReviewFor(pack, reviews)) return false;
  return (await storyTextFingerprint(stored)) === (await storyTextFingerprint(pack));
}

async function comparedWithBuiltIn(pack: StoryPack, builtIn: StoryPack): Promise<ImportResult> {
  if ((await storyFingerprint(pack, {})) === builtIn.content_sha256) {
    return { ok: true, pack: builtIn, outcome: 'UNCHANGED' };
  }
  const clash = `A built-in story already uses the id "${pack.story_id}". Give this story another id.`;
  return { ok: false, errors: [clash] };
}

function storePack(
  store: Store,
  pack: StoryPack,
  images: StoryPictures,
  origin: Pick<StoryMetaRow, 'imported_at' | 'is_converted'>,
) {
  const { story_id } = pack;
  const pictures = Object.entries(images).map(([name, dataUrl]) => {
    const { type, bytes } = decodeDataUrl(dataUrl)!;
    return { story_id, name, blob: new Blob([bytes], { type }) };
  });
  const row = {
    story_id,
    pack,
    ...origin,
    bytes: pictures.reduce((sum, { blob }) => sum + blob.size, JSON.stringify(pack).length),
    readable_after: readableAfterOf(pack),
    readable_version: READABLE_VERSION,
  };
  return store.putStoryPack(row, pictures);
}
