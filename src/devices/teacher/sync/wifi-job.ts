import { localDate, localDateOf, nowIso } from '../../../base/dates.ts';
import type { SendJob } from '../../../data/devices/popups/bridge-send-run.ts';
import { loadClub } from '../../../data/load-club.ts';
import { encryptBundleFile } from '../../../data/sync/bundle-transfer.ts';
import { buildBundle, markBundleHandedOver } from '../../../data/sync/bundles.ts';
import { isOfAnotherClub } from '../../../data/sync/phones/open-pack.ts';
import { settleUnsentChildren } from '../../../data/sync/phones/unsent-children.ts';
import { listChangesOnlyHere } from '../../../data/sync/phones/unsent-results.ts';
import { unmarkedActiveChildren } from '../../../rules/club/sessions/attendance.ts';
import { hasFewMarks, isDayUnmarked, wholeDayOf } from '../../../rules/club/sessions/club-days.ts';
import { todaysSession } from '../../../rules/club/sessions/session-days.ts';
import { listSyncedText } from '../../../rules/devices/packs/auto-merge.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { codeAddress, laptopListTime } from '../../../shell/phones/helper-address.ts';
import { openRoute, router } from '../../../shell/routing/router.ts';
import { stashLaptopPack } from '../../../sync/import/laptop-pack-stash.ts';
import { previewPack, storePack } from '../../../sync/phones/apply-pack.ts';

/** Between two marks at the door it takes less. */
const CHECK_IN_PAUSE_MS = 2 * 60_000;

/**
 * Every week's results go out and the children's list comes back. Nothing is marked as exported: an adult
 * at the laptop may still discard the pack. `onMerged` hears what the merge has left out or found twice.
 */
export function wifiJob(club: Cohort, onMerged: (outrun: readonly string[]) => void): SendJob {
  let bundle: SyncBundle | null = null;
  return {
    async build() {
      codeAddress.used = codeAddress.taken;
      bundle = await buildBundle(club, 'RESULTS_SUMMARY');
      return encryptBundleFile(bundle, club.transfer_secret);
    },

    async onList(packText, isRefused = false) {
      // Only its list says whose laptop it is. That of another club can't open what it was sent.
      if (bundle && !isRefused && !isOfAnotherClub(packText, club)) {
        await markBundleHandedOver(bundle);
      }
      const preview = await previewPack(packText, 'ROSTER', true);
      if (!preview) {
        // Opening took seconds, and a child may be reading by now. The next Sync asks again.
        if (router.path === '/teacher/sync') {
          stashLaptopPack(packText);
          openRoute('/import', { via: 'laptop' });
        }
        return 'Check the list before it is merged.';
      }
      const { outcome, outrun } = await storePack(preview);
      laptopListTime.write(nowIso());
      const children = await settleUnsentChildren(preview.bundle);
      const unsent = { ...(await listChangesOnlyHere()), children };
      onMerged(outrun);
      const list = {
        madeOn: localDateOf(preview.bundle.created_at),
        ...(await checkInOf(preview.bundle)),
      };
      return listSyncedText(outcome === 'MERGED', list, localDate(), unsent);
    },
  };
}

/**
 * What the list tells of today's check-in, with the marks of this phone: a phone that takes the first marks for all
 * would share out the wrong children.
 */
async function checkInOf({
  created_at,
  cohort_id,
  class_sessions = [],
  students = [],
}: SyncBundle) {
  const listed = todaysSession(class_sessions, localDate());
  if (!listed) return { lacksCheckIn: false, isMidCheckIn: false };
  const { classSessions } = await loadClub(cohort_id, ['classSessions']);
  const { session } = wholeDayOf(listed, classSessions);
  const isAnyUnmarked = unmarkedActiveChildren(session, students).length > 0;
  const isRecent = (time: string) =>
    Math.abs(Date.parse(created_at) - Date.parse(time)) < CHECK_IN_PAUSE_MS;
  return {
    lacksCheckIn: hasFewMarks(session, students) && isDayUnmarked(listed, class_sessions),
    isMidCheckIn:
      isAnyUnmarked && listed.attendance_records.some(mark => isRecent(mark.updated_at)),
  };
}
