import { followTaughtDays } from '../data/club/run-writes.ts';
import { applyMerge } from '../data/sync/apply-merge.ts';
import { noteRestoredClub } from '../data/this-device.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import type { ConflictChoices } from '../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../rules/sync/merge/merge-bundle.ts';
import { runBackups } from '../shell/background/backups.ts';
import { isTouchDevice } from '../shell/device.ts';
import { session } from '../shell/session/session.ts';
import { writeAudit } from '../shell/session/write-audit.ts';
import type { AuditDetails } from '../store/audit-entries.ts';
import type { SyncPlan } from '../store/sync-plan.ts';
import { noteSameNames } from './same-names.ts';

/** Stores a merge, lets every page see the merged club and notes it in the activity log. */
export async function mergeIntoDevice(
  preview: MergePreview,
  choices?: ConflictChoices,
  details: AuditDetails = {},
): Promise<SyncPlan> {
  const { cohort_id, kind } = preview.bundle;
  const isFirst = !session.cohort;
  if (isFirst) {
    // Before the club itself: a laptop that is switched off in between would ask the lost one for sessions.
    await noteRestoredClub(kind === 'FULL' && !isTouchDevice() ? cohort_id : null);
  }
  const plan = await applyMerge({ ...preview, isLaptop: !isTouchDevice() }, choices);
  noteSameNames(
    preview.local.students,
    plan.keep.flatMap(({ table, put }) => (table === 'students' ? put : [])),
  );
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
  if (isFirst || isTouchDevice()) return plan;
  // What "End session" and "Delete" do here, they do also where a phone's adult has pressed them.
  const { class_sessions: before } = preview.local;
  const isEnded = endsSession(plan, before);
  const isDeleted = plan.deletes.some(({ table }) => table === 'classSessions');
  if (isEnded || isDeleted) await followTaughtDays(cohort_id, before);
  if (isEnded) runBackups(session.cohort, 'SESSION_END');
  return plan;
}

function endsSession({ keep, fresh }: SyncPlan, before: readonly ClassSession[]): boolean {
  const ended = new Set(before.filter(held => held.ended_at).map(held => held.class_session_id));
  return [...keep, ...fresh].some(
    ({ table, put }) =>
      table === 'classSessions' && put.ended_at && !ended.has(put.class_session_id),
  );
}
