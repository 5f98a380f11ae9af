/*
 * Asks the store for its space and its protection at once, each failure becoming null without
 * losing the other answer, and works out from that what is short for a number of bytes.
 */
import { storageShortfall } from '../../base/storage-shortfall.ts';
import { getStore } from '../../store/store.ts';

/** Null stands for what the browser cannot tell. */
export interface StorySpace {
  readonly estimate: { readonly usage: number; readonly quota: number } | null;
  readonly isProtected: boolean | null;
}

export type Shortfall = NonNullable<ReturnType<typeof storageShortfall>>;

export async function loadStorySpace(): Promise<StorySpace> {
  const store = getStore();
  const [estimate, isProtected] = await Promise.all([
    store.storageEstimate().catch(() => null),
    store.isPersisted().catch(() => null),
  ]);
  return { estimate, isProtected };
}

export function shortfallIn({ estimate }: StorySpace, bytes: number): Shortfall | null {
  // Without an estimate no shortfall is claimed.
  return estimate && storageShortfall(estimate.usage, estimate.quota, bytes);
}
