import type { Bytes } from '../../../base/bytes.ts';
import type { BundleRef } from '../../../rules/sync/bundle/bundle-refs.ts';
import { getStore, type Store } from '../../../store/store.ts';
import type { UploadState } from './cloud-requests.ts';

// The state changes with every chunk. The content, megabytes of it, is written once.
const STATE = 'upload';
const CONTENT = 'upload-content';

export interface Upload {
  readonly state: UploadState;
  /** The sealed bundle file. */
  readonly bytes: Bytes;
  readonly refs: readonly BundleRef[];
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
