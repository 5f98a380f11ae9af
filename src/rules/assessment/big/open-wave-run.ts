import type { Assessment } from '../placement/assessment-record.ts';

/** A run without its state was started on another device. */
export function isResumableWave(record: Assessment): boolean {
  return record.status === 'IN_PROGRESS' && record.wave_machine_state !== undefined;
}

/** The run to go on with: the last one begun, should several have been left open. */
export function latestOpenWaveRecord(childAssessments: readonly Assessment[]): Assessment | null {
  let latest: Assessment | null = null;
  for (const record of childAssessments.filter(isResumableWave)) {
    if (!latest || record.started_at > latest.started_at) latest = record;
  }
  return latest;
}

/** Whether the child has read everything and only the adult's notes are missing. */
export function isWaveRead({ wave_machine_state: run }: Assessment): boolean {
  return run?.phase === 'WRAP_UP';
}
