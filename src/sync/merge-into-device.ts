import { applyMerge } from '../data/sync/apply-merge.ts';
import type { ConflictChoices } from '../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../rules/sync/merge/merge-bundle.ts';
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
  const plan = await applyMerge(preview, choices);
  // The records are stored: a lock in this moment must not make the merge look failed.
  await session.refreshCohort().catch(error => {
    console.error('Could not read the club again', error);
  });
  await writeAudit('IMPORT_MERGE', preview.bundle.cohort_id, {
    kind: preview.bundle.kind,
    records_written: plan.keep.length + plan.fresh.length,
    records_deleted: plan.deletes.length,
    ...details,
  });
  return plan;
}
