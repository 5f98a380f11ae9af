import { markAssessed, resultOfCheck } from '../data/club/mark-assessed.ts';
import { settlePlans } from '../data/club/taught-lessons.ts';
import { applyMerge } from '../data/sync/apply-merge.ts';
import { noteListOfPhone } from '../data/sync/phones/other-devices.ts';
import { notePhonesOfBackup } from '../data/sync/phones/phones-of-backup.ts';
import { isRealAssessment } from '../rules/assessment/placement/latest-results.ts';
import { usualSeatOf } from '../rules/club/sessions/session-adults.ts';
import type { ClassSession } from '../rules/model/class-session.ts';
import type { ConflictChoices } from '../rules/sync/merge/conflicts.ts';
import type { MergePreview } from '../rules/sync/merge/merge-bundle.ts';
import { incomingLists } from '../rules/sync/merge/merge-lists.ts';
import { runBackups } from '../shell/background/backups.ts';
import { isTouchDevice } from '../shell/device.ts';
import { loadHasAllRecords } from '../shell/phones/is-following.ts';
import { lastDayOnLaptop, noteList } from '../shell/phones/other-device.ts';
import { session } from '../shell/session/session.ts';
import { writeAudit } from '../shell/session/write-audit.ts';
import { seatOwner } from '../shell/setup/seat-owner.ts';
import { postScreenMessage } from '../shell/windows/screen-channel.ts';
import type { AuditDetails } from '../store/audit-entries.ts';
import { getStore } from '../store/store.ts';
import type { SyncPlan } from '../store/sync-plan.ts';
import { noteSameNames } from './same-names.ts';

/** Stores a merge, lets every page see the merged club and notes it in the activity log. */
export async function mergeIntoDevice(
  preview: MergePreview,
  choices?: ConflictChoices,
  details: AuditDetails = {},
): Promise<SyncPlan> {
  const { cohort_id, kind, created_at: sent_at, from_phone } = preview.bundle;
  const isFirst = !session.cohort;
  if (isFirst) {
    // Before the club itself: a device that is switched off in between would ask the lost one for sessions.
    const restored_club = kind === 'FULL' ? cohort_id : null;
    await getStore().updateDevice({ restored_club });
    const { class_sessions } = incomingLists(preview.bundle);
    const seat = usualSeatOf(session.teacher?.display_name ?? '', class_sessions);
    // Whoever brings a club back leads it, like whoever starts one.
    if (seat || restored_club) await seatOwner(seat ?? 'T1');
  }
  const merged = preview.result.ok ? preview.result.nextState : preview.local;
  const hasAllRecords = await loadHasAllRecords(merged.class_sessions);
  const plan = await applyMerge({ ...preview, isLaptop: hasAllRecords }, choices);
  // The records are stored: should this fail, the next merge or the next day's first unlock does it.
  await settlePlans(cohort_id, getStore()).catch(error => {
    console.error('Could not settle the plans', error);
  });
  // A helper's phone may have made one itself, on a day without the lost device. The backup may be a laptop's, too.
  const onLaptop = lastDayOnLaptop(merged.class_sessions);
  const isNews = onLaptop !== null && onLaptop !== lastDayOnLaptop(preview.local.class_sessions);
  const mayLead = !from_phone || isNews;
  // A helper may have joined with the backup of a device that was never lost: its lists go on telling news.
  const isSince = sent_at > (session.teacher?.created_at ?? sent_at);
  const isInUse = isSince && !from_phone && plan.keep.length > 0;
  const isLed = isInUse || (mayLead && bringsSession(plan, preview));
  if (!isFirst && isTouchDevice() && kind === 'ROSTER' && isLed) {
    // Another device makes the sessions after all.
    await getStore().updateDevice({ restored_club: null });
  }
  noteSameNames(
    preview.local.students,
    plan.keep.flatMap(({ table, put }) => (table === 'students' ? put : [])),
    // A new year's child was added beside last year's. A phone may have heard of the laptop's only afterwards.
    isTouchDevice() ? incomingLists(preview.bundle).students : [],
  );
  // The records are stored: a lock in this moment must not make the merge look failed.
  await session.refreshCohort().catch(error => {
    console.error('Could not read the club again', error);
  });
  if (kind === 'ROSTER' && session.cohort) noteList(preview.bundle, session.cohort);
  await writeAudit('IMPORT_MERGE', cohort_id, {
    kind,
    records_written: plan.keep.length + plan.fresh.length,
    records_deleted: plan.deletes.length,
    ...details,
  });
  if (isFirst && kind === 'FULL') await notePhonesOfBackup(preview.bundle);
  if (isFirst || !hasAllRecords) return plan;
  await noteListOfPhone(preview.bundle);
  // What a result does here, it does also where it comes from a phone's adult.
  const { assessments, diagnostics, class_sessions: sent } = incomingLists(preview.bundle);
  // Also the results of its days from here: whoever it has marked absent may have come later, straight to this device.
  const days = new Set(sent.map(({ session_date }) => session_date));
  const ids = new Set([
    ...assessments.map(({ assessment_id }) => assessment_id),
    ...diagnostics.map(({ id }) => id),
  ]);
  const results = [
    ...merged.assessments.filter(isRealAssessment),
    ...merged.diagnostics.filter(({ status }) => status === 'COMPLETED').map(resultOfCheck),
  ].filter(held => days.has(held.assessed_on) || ids.has(held.assessment_id));
  await markAssessed(cohort_id, results, getStore(), preview.local);
  announcePlans(plan);
  const isEnded = endsSession(plan, preview.local.class_sessions);
  // At once: after the last phone's results the laptop is closed.
  runBackups(session.cohort, isEnded ? 'SESSION_END' : 'CATCH_UP');
  return plan;
}

/**
 * The big screen stays in view, so that nothing else would have it read a plan changed on a phone. An open schedule
 * builder would store its old plan again if the press that brings its window back already changed something.
 */
function announcePlans({ keep, fresh }: SyncPlan): void {
  for (const { table, put } of [...keep, ...fresh]) {
    if (table !== 'classSessions' || !(put.timeline_run || put.club_plan)) continue;
    postScreenMessage({ kind: 'timeline', class_session_id: put.class_session_id });
  }
}

function bringsSession({ keep }: SyncPlan, { local }: MergePreview): boolean {
  const known = new Set(local.class_sessions.map(held => held.class_session_id));
  return keep.some(
    ({ table, put }) => table === 'classSessions' && !known.has(put.class_session_id),
  );
}

function endsSession({ keep, fresh }: SyncPlan, before: readonly ClassSession[]): boolean {
  const ended = new Set(before.filter(held => held.ended_at).map(held => held.class_session_id));
  return [...keep, ...fresh].some(
    ({ table, put }) =>
      table === 'classSessions' && put.ended_at && !ended.has(put.class_session_id),
  );
}
