import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore, type Store } from '../../store/store.ts';
import { encryptBundleFile } from './bundle-transfer.ts';
import { buildBundle } from './bundles.ts';

/**
 * What every backup holds. One damaged record fails it: a backup with a gap would pass for whole.
 * The club record is read again, as another window may have changed it since this one was unlocked.
 */
export async function sealClub(known: Cohort, store: Store = getStore()): Promise<File> {
  const club = (await store.cohorts.get(known.cohort_id)) ?? known;
  const bundle = await buildBundle(club, 'FULL', null, store);
  return encryptBundleFile(bundle, club.transfer_secret);
}
