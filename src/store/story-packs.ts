import { isFields } from '../base/fields.ts';
import type { StoryPack } from '../rules/stories/pack/story-pack.ts';
import type { ReadableAfter } from '../rules/stories/readable-after.ts';
import type { Vault } from './vault.ts';

export interface StoryMetaRow {
  readonly story_id: string;
  /** Check it before use: rows of older versions were stored as they came. */
  readonly pack: StoryPack;
  readonly imported_at: string;
  /** Estimate: the pack's JSON text and its pictures. */
  readonly bytes: number;
  readonly readable_after?: ReadableAfter;
  readonly readable_version?: number;
  /** From an EPUB or PDF, not from a pack file. Older rows don't say. */
  readonly is_converted?: boolean;
}

export interface StoryImageRow {
  readonly story_id: string;
  readonly name: string;
  readonly blob: Blob;
}

const BUNDLED_READABLE = 'story_readable_bundled';

/** Story packs hold nothing about children: they lie in plain and open without a PIN. */

export function listStoryMeta(vault: Vault): Promise<StoryMetaRow[]> {
  return vault.read(['storyMeta'], tx => tx.objectStore('storyMeta').getAll());
}

export function getStoryMeta(vault: Vault, storyId: string): Promise<StoryMetaRow | null> {
  return vault.read(
    ['storyMeta'],
    async tx => (await tx.objectStore('storyMeta').get(storyId)) ?? null,
  );
}

export function getStoryImage(vault: Vault, storyId: string, name: string): Promise<Blob | null> {
  return vault.read(['storyImages'], async tx => {
    const row = await tx.objectStore('storyImages').get([storyId, name]);
    return row?.blob ?? null;
  });
}

export function listStoryImages(vault: Vault, storyId: string): Promise<StoryImageRow[]> {
  return vault.read(['storyImages'], tx =>
    tx.objectStore('storyImages').index('story_id').getAll(storyId),
  );
}

/** Stores a pack with its pictures in place of an earlier one. */
export function putStoryPack(
  vault: Vault,
  meta: StoryMetaRow,
  images: readonly StoryImageRow[],
): Promise<void> {
  return vault.change(['storyMeta', 'storyImages'], async tx => {
    const pictures = tx.objectStore('storyImages');
    await pictures.delete(picturesOf(meta.story_id));
    await Promise.all(images.map(image => pictures.put(image)));
    await tx.objectStore('storyMeta').put(meta);
  });
}

/** With a fingerprint, only while the story is still the one that the answer was worked out for. */
export function setStoryReadable(
  vault: Vault,
  storyId: string,
  readable_after: ReadableAfter,
  readable_version: number,
  fingerprint?: string,
): Promise<void> {
  return vault.change(['storyMeta'], async tx => {
    const row = await tx.objectStore('storyMeta').get(storyId);
    if (!row || (fingerprint !== undefined && row.pack.content_sha256 !== fingerprint)) return;
    await tx.objectStore('storyMeta').put({ ...row, readable_after, readable_version });
  });
}

export function deleteStoryPack(vault: Vault, storyId: string): Promise<void> {
  return vault.change(['storyMeta', 'storyImages'], async tx => {
    await tx.objectStore('storyImages').delete(picturesOf(storyId));
    await tx.objectStore('storyMeta').delete(storyId);
  });
}

export async function getBundledReadable(vault: Vault): Promise<Record<string, unknown>> {
  const value = await vault.meta(BUNDLED_READABLE);
  return isFields(value) ? value : {};
}

export function putBundledReadable(
  vault: Vault,
  map: Readonly<Record<string, unknown>>,
): Promise<void> {
  return vault.setMeta(BUNDLED_READABLE, map);
}

/** Every key that begins with this story: a list sorts after every text. */
function picturesOf(storyId: string): IDBKeyRange {
  return IDBKeyRange.bound([storyId], [storyId, []]);
}
