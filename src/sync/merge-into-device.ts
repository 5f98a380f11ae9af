import { applyMerge } from '../data/sync/apply-merge.ts';
import type { ConflictChoices } from '../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../rules/sync/merge/merge-bundle.ts';
import { isTouchDevice } from '../shell/device.ts';
import { restoredClub } from '../shell/restored-club.ts';
import { session } from '../shell/session/session.ts';
import { writeAudit } from '../shell/session/write-audit.ts';
import type { AuditDetails } from '../store/audit-entries.ts';
import type { SyncPlan } from '../store/sync-plan.ts';

/** Stores a merge, lets every page see the merged club and notes it in the activity log. */
export async function mergeIntoDevice(
  preview: MergePreview,
  choices?: ConflictChoices,
  details: AuditDetails = {},
): Promise<SyncPlan> {
  const { cohort_id, kind } = preview.bundle;
  const isFirst = !session.cohort;
  const plan = await applyMerge(preview, choices);
  if (isFirst) restoredClub.write(kind === 'FULL' && !isTouchDevice() ? cohort_id : null);
  // The records are stored: a lock in this moment must not make the merge look failed.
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
