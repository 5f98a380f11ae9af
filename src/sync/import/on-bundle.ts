import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';

/**
 * How a source hands over what it has opened, with the id of the helper's pack if it was one. False
 * when no preview came of it; the page then says why, and the source stays.
 */
export type OnBundle = (bundle: SyncBundle, packId?: string) => Promise<boolean>;
