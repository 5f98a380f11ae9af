import type { SendJob } from '../../../data/devices/popups/bridge-send-run.ts';
import { encryptBundleFile } from '../../../data/sync/bundle-transfer.ts';
import { buildBundle } from '../../../data/sync/bundles.ts';
import { countUnsentChildren } from '../../../data/sync/phones/unsent-children.ts';
import { listSyncedText } from '../../../rules/devices/packs/auto-merge.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { codeAddress } from '../../../shell/phones/helper-address.ts';
import { openRoute, router } from '../../../shell/routing/router.ts';
import { stashLaptopPack } from '../../../sync/import/laptop-pack-stash.ts';
import { applyPack } from '../../../sync/phones/apply-pack.ts';

/** Every week's results go out and the children's list comes back. Nothing is marked as exported. */
export function wifiJob(club: Cohort, reload: () => unknown): SendJob {
  return {
    async build() {
      codeAddress.used = codeAddress.taken;
      return encryptBundleFile(await buildBundle(club, 'RESULTS_SUMMARY'), club.transfer_secret);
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
      return listSyncedText(outcome === 'MERGED', await countUnsentChildren());
    },
  };
}
