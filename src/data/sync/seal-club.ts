import type { Cohort } from '../../rules/model/club-config.ts';
import { encryptBundleFile } from './bundle-transfer.ts';
import { buildBundle } from './bundles.ts';

/** What every backup holds. One damaged record fails it: a backup with a gap would pass for whole. */
export async function sealClub(club: Cohort): Promise<File> {
  return encryptBundleFile(await buildBundle(club, 'FULL'), club.transfer_secret);
}
