import type { SendJob } from '../../../data/devices/popups/bridge-send-run.ts';
import { encryptBundleFile } from '../../../data/sync/bundle-transfer.ts';
import { buildBundle, markBundleExported } from '../../../data/sync/bundles.ts';
import { LIST_SAME_TEXT, LIST_UPDATED_TEXT } from '../../../rules/devices/packs/auto-merge.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { codeAddress } from '../../../shell/phones/helper-address.ts';
import { openRoute, router } from '../../../shell/routing/router.ts';
import { stashLaptopPack } from '../../../sync/import/laptop-pack-stash.ts';
import { applyPack } from '../../../sync/phones/apply-pack.ts';

/**
 * Every week's results go out, which counts as sent once the laptop's helper has them, and the children's list comes
 * back.
 */
export function wifiJob(club: Cohort, reload: () => unknown): SendJob {
  let bundle: SyncBundle | null = null;
  return {
    async build() {
      codeAddress.used = codeAddress.taken;
      bundle = await buildBundle(club, 'RESULTS_SUMMARY');
      return encryptBundleFile(bundle, club.transfer_secret);
    },

    async onTaken() {
      if (bundle) await markBundleExported(bundle);
      reload();
    },

    async onList(packText) {
      const outcome = await applyPack(packText, 'ROSTER', true);
      if (outcome === 'NEEDS_A_PERSON') {
        // Opening took seconds, and a child may be reading by now. The next Sync asks again.
        if (router.path === '/teacher/sync') {
          stashLaptopPack(packText);
          openRoute('/import', { via: 'laptop' });
        }
        return 'Check the list before it is merged.';
      }
      reload();
      return outcome === 'MERGED' ? LIST_UPDATED_TEXT : LIST_SAME_TEXT;
    },
  };
}
