import type { Cohort } from '../../rules/model/club-config.ts';
import {
  buildFullBundle,
  buildResultsBundle,
  buildRosterBundle,
} from '../../rules/sync/bundle/build-bundles.ts';
import { bundleRefs } from '../../rules/sync/bundle/bundle-refs.ts';
import {
  type BundleKind,
  LISTS_OF_KIND,
  type SyncBundle,
} from '../../rules/sync/bundle/sync-bundle.ts';
import { getStore, type Store } from '../../store/store.ts';
import { readStoredState } from './cohort-state.ts';
import { tellBigAssessments } from './tell-big-assessments.ts';

/** Reads only the tables that the kind carries. The week counts for a `RESULTS_SUMMARY` alone. */
export async function buildBundle(
  club: Cohort,
  kind: BundleKind,
  week: number | null = null,
  store: Store = getStore(),
): Promise<SyncBundle> {
  if (kind === 'ROSTER') await tellBigAssessments(club.cohort_id, store);
  const stored = await readStoredState(club.cohort_id, LISTS_OF_KIND[kind], store);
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

/**
 * Once the bundle has left this device. What changed since it was built goes on waiting.
 *
 * Never fails: with full storage a backup file is the way to save the records, and must not look as if it had not been
 * made. What could not be marked is sent once more.
 */
export async function markBundleExported(
  bundle: SyncBundle,
  store: Store = getStore(),
): Promise<void> {
  try {
    await store.markExported(bundleRefs(bundle));
  } catch (error) {
    console.error('Could not note what was sent', error);
  }
}
