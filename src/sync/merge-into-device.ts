import { fetchTeachingRules } from '../data/club/run-writes.ts';
import { applyMerge, previewList, previewMerge } from '../data/sync/apply-merge.ts';
import type { SyncBundle } from '../rules/sync/bundle/sync-bundle.ts';
import type { ConflictChoices } from '../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../rules/sync/merge/merge-bundle.ts';
import { session } from '../shell/session/session.ts';
import { writeAudit } from '../shell/session/write-audit.ts';
import type { AuditDetails } from '../store/audit-entries.ts';
import { getStore } from '../store/store.ts';
import type { SyncPlan } from '../store/sync-plan.ts';

/** What the bundle would change here. A new device and a phone beside the laptop take over the laptop's list. */
export function previewHere(bundle: SyncBundle): Promise<MergePreview> {
  const { cohort, followsLaptop } = session;
  const isTakenOver = bundle.kind === 'ROSTER' && (followsLaptop || !cohort);
  return (isTakenOver ? previewList : previewMerge)(cohort, bundle);
}

/** Stores a merge, lets every page see the merged club and notes it in the activity log. */
export async function mergeIntoDevice(
  preview: MergePreview,
  choices?: ConflictChoices,
  details: AuditDetails = {},
): Promise<SyncPlan> {
  const { cohort_id, kind } = preview.bundle;
  if (!session.cohort) {
    // Before the club itself: a phone that is switched off in between would follow the lost device.
    await getStore().updateDevice({ restored_club: kind === 'FULL' ? cohort_id : null });
  }
  const plan = await applyMerge(preview, choices);
  // The records are stored: neither a lock in this moment nor a plan may make the merge look failed.
  await fetchTeachingRules()
    .then(({ settlePlans }) => settlePlans(cohort_id, getStore()))
    .catch(error => {
      console.error('Could not settle the plans', error);
    });
  await session.refreshCohort().catch(error => {
    console.error('Could not read the club again', error);
  });
  await writeAudit('IMPORT_MERGE', cohort_id, {
    kind,
    records_written: plan.keep.length + plan.fresh.length,
    records_deleted: plan.deletes.length,
    ...details,
  });
  return plan;
}
