/*
 * Finds the placement a child can go on with: the latest started one in progress that still has
 * its machine state.
 */
import type { Assessment } from './assessment-record.ts';

export function isResumablePlacement(record: Assessment): boolean {
  return record.status === 'IN_PROGRESS' && record.machine_state !== undefined;
}

export function latestResumablePlacement(
  records: readonly Assessment[],
  studentId: string,
): Assessment | null {
  let latest: Assessment | null = null;
  for (const record of records) {
    if (record.student_id !== studentId || !isResumablePlacement(record)) continue;
    // On equal start times the earlier record in the list stays.
    if (!latest || record.started_at > latest.started_at) latest = record;
  }
  return latest;
}
