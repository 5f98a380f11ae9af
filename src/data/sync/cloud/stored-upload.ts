import type { Bytes } from '../../../base/bytes.ts';
import type { BundleRef } from '../../../rules/sync/bundle/bundle-refs.ts';
import { getStore, type Store } from '../../../store/store.ts';
import type { UploadState } from './cloud-requests.ts';

// The state changes with every chunk. The content, megabytes of it, is written once.
const STATE = 'upload';
const CONTENT = 'upload-content';
const UPLOADED = 'uploaded';

export interface Upload {
  readonly state: UploadState;
  /** The sealed bundle file. */
  readonly bytes: Bytes;
  readonly refs: readonly BundleRef[];
  /** The store's count of changes when the content was read; older versions noted none. */
  readonly changes?: number;
}

/** The last upload that a server has whole. */
interface Uploaded {
  readonly server: string;
  readonly cohort_hash: string;
  readonly changes: number;
}

export async function hasPendingUpload(store: Store = getStore()): Promise<boolean> {
  return (await store.getCloudState(STATE)) !== null;
}

export async function readUpload(store: Store): Promise<Upload | null> {
  const state = (await store.getCloudState(STATE)) as UploadState | null;
  const content = state && ((await store.getCloudState(CONTENT)) as Omit<Upload, 'state'> | null);
  return content && { state, ...content };
}

/** The state comes last and goes first, so it never names content that is not there. */
export async function saveUpload(store: Store, { state, ...content }: Upload): Promise<void> {
  await store.setCloudState(CONTENT, content);
  await saveUploadState(store, state);
}

export function saveUploadState(store: Store, state: UploadState): Promise<void> {
  return store.setCloudState(STATE, state);
}

export async function clearUpload(store: Store): Promise<void> {
  await store.setCloudState(STATE, null);
  await store.setCloudState(CONTENT, null);
}

export async function noteUploaded(
  store: Store,
  server: string,
  { state: { cohort_hash }, changes }: Upload,
): Promise<void> {
  const uploaded = changes === undefined ? null : { server, cohort_hash, changes };
  await store.setCloudState(UPLOADED, uploaded satisfies Uploaded | null);
}

/** Whether the last upload lacks what this device stores now, or isn't known: older versions noted none. */
export async function isUploadOutdated(
  store: Store,
  server: string,
  cohort_hash: string,
): Promise<boolean> {
  const last = (await store.getCloudState(UPLOADED)) as Uploaded | null;
  const isSamePlace = last?.server === server && last.cohort_hash === cohort_hash;
  return !isSamePlace || last.changes !== (await store.changeCount());
}
