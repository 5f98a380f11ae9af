/*
 * Sets up a device's club in a memory store and merges bundles into it. `deviceWith` writes a
 * state from `aState` into the tables, and `merge` reads the club back from the store, previews
 * the bundle against it and applies that preview with the caller's choices.
 */
import { applyMerge, previewMerge } from '../../data/sync/apply-merge.ts';
import { TABLE_OF_LIST } from '../../data/sync/cohort-state.ts';
import type { StateOfClub } from '../../rules/sync/bundle/build-bundles.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { LIST_NAMES } from '../../rules/sync/cohort-state.ts';
import type { ConflictChoices } from '../../rules/sync/merge/conflicts.ts';
import type { Store } from '../../store/store.ts';
import type { PutOp } from '../../store/write-ops.ts';
import { memoryStore } from '../memory-store.ts';
import { aState, at } from './states.ts';

/** A device at noon that holds the records with the stamps they have. */
export async function deviceWith(
  records: Partial<StateOfClub> = {},
  now = at('12:00'),
): Promise<Store> {
  const { store } = await memoryStore({ now });
  const state = aState(records);
  const ops = LIST_NAMES.flatMap(list =>
    state[list].map(put => ({ table: TABLE_OF_LIST[list], put }) as PutOp),
  );
  // Without `keepStamp` in this write, a test could not count on the records keeping the times it
  // gave them.
  await store.write([{ table: 'cohorts', put: state.cohort }, ...ops], { keepStamp: true });
  return store;
}

/** Only phones that follow the laptop take in its children's list, unless told otherwise. */
export async function merge(
  store: Store,
  bundle: SyncBundle,
  choices?: ConflictChoices,
  isFollowing = bundle.kind === 'ROSTER',
) {
  // A store without a club gives `null` here.
  const [club = null] = await store.cohorts.list();
  return applyMerge(await previewMerge(club, bundle, store, isFollowing), choices, store);
}
