import { storageShortfall } from '../base/storage-shortfall.ts';
import { getStore } from '../store/store.ts';
import { protectStorage } from './this-device.ts';

/** Null stands for what the browser cannot tell. */
export interface StorageSpace {
  readonly estimate: { readonly usage: number; readonly quota: number } | null;
  readonly isProtected: boolean | null;
}

export type Shortfall = NonNullable<ReturnType<typeof storageShortfall>>;

export async function loadStorageSpace(): Promise<StorageSpace> {
  const store = getStore();
  const [estimate, isProtected] = await Promise.all([
    store.storageEstimate().catch(() => null),
    store.isPersisted().catch(() => null),
  ]);
  return { estimate, isProtected };
}

export function shortfallIn({ estimate }: StorageSpace, bytes: number): Shortfall | null {
  return estimate && storageShortfall(estimate.usage, estimate.quota, bytes);
}

/** Before files of this size are stored: what is lacking, or null after asking the browser to keep them. */
export async function makeRoomFor(bytes: number): Promise<Shortfall | null> {
  const space = await loadStorageSpace();
  const shortfall = shortfallIn(space, bytes);
  // Not waited for: a browser may ask the adult, who may never answer.
  if (!shortfall && !space.isProtected) void protectStorage();
  return shortfall;
}
