import type { Cohort } from '../../rules/model/club-config.ts';
import {
  buildFullBundle,
  buildResultsBundle,
  buildRosterBundle,
} from '../../rules/sync/bundle/build-bundles.ts';
import { bundleRefs, summarisedRefs } from '../../rules/sync/bundle/bundle-refs.ts';
import {
  type BundleKind,
  LISTS_OF_KIND,
  type SyncBundle,
} from '../../rules/sync/bundle/sync-bundle.ts';
import type { CohortState } from '../../rules/sync/cohort-state.ts';
import { getStore, type Store } from '../../store/store.ts';
import { readStoredState } from './cohort-state.ts';

/** Reads only the tables that the kind carries. The week counts for a `RESULTS_SUMMARY` alone. */
export async function buildBundle(
  club: Cohort,
  kind: BundleKind,
  week: number | null = null,
  store: Store = getStore(),
): Promise<SyncBundle> {
  const stored = await readForKind(club.cohort_id, kind, store);
  const state = { ...stored, cohort: club };
  const meta = { from_device: await store.deviceId(), created_at: store.nowIso() };
  switch (kind) {
    case 'ROSTER':
      return buildRosterBundle(state, meta);
    case 'RESULTS_SUMMARY':
      return buildResultsBundle(state, meta, week);
    case 'FULL':
      return buildFullBundle(state, meta);
  }
}

/** The children's list is made anew every few seconds, so it is spared the reading of all results. */
async function readForKind(clubId: string, kind: BundleKind, store: Store): Promise<CohortState> {
  const lists = LISTS_OF_KIND[kind];
  if (kind !== 'ROSTER') return readStoredState(clubId, lists, store);
  const others = lists.filter(list => list !== 'assessments');
  const state = await readStoredState(clubId, others, store);
  const ids = state.students.flatMap(child => child.removed_results ?? []);
  const corrected = await Promise.all(ids.map(id => store.assessments.get(id)));
  return { ...state, assessments: corrected.filter(record => record !== undefined) };
}

/** Once the bundle has left this device. What changed since it was built goes on waiting. */
export function markBundleExported(bundle: SyncBundle, store: Store = getStore()): Promise<void> {
  return afterSending(async () => {
    await store.markExported(bundleRefs(bundle));
    const summarised = summarisedRefs(bundle);
    if (summarised.length > 0) await store.markHandedOver(summarised);
  });
}

/** Once the bundle waits on the laptop, where an adult may still discard it. */
export function markBundleHandedOver(bundle: SyncBundle, store: Store = getStore()): Promise<void> {
  return afterSending(() =>
    store.markHandedOver([...bundleRefs(bundle), ...summarisedRefs(bundle)]),
  );
}

/**
 * Never fails: with full storage a backup file is the way to save the records, and must not look as if it
 * had not been made. What could not be marked goes on waiting.
 */
async function afterSending(mark: () => Promise<void>): Promise<void> {
  try {
    await mark();
  } catch (error) {
    console.error('Could not note what was sent', error);
  }
}
