import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';

/**
 * How a source hands over what it has opened, with the pack's id if it waits here or on the helper. False
 * when no preview came of it; the page then says why, and the source stays.
 */
export type OnBundle = (bundle: SyncBundle, packId?: string) => Promise<boolean>;
