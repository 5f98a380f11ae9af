import { groupedBy } from '../../../base/grouped-by.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { cycleNoOf } from './assessment-windows.ts';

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

/** Each child's big assessment that was read but not saved on this device: its result doesn't count yet. */
export function unsavedWaves(assessments: readonly Assessment[]): Map<string, Assessment> {
  const open = groupedBy(assessments.filter(isResumableWave), record => record.student_id);
  const latest = [...open.values()].flatMap(own => latestOpenWaveRecord(own) ?? []);
  return new Map(latest.filter(isWaveRead).map(record => [record.student_id, record]));
}

/** Whether a run was left open on an earlier day, and for another round than the one due today. */
export function isLeftFromOtherRound(
  record: Assessment,
  due: { wave: Wave; week: number; today?: string },
  config: ClubConfig,
): boolean {
  const run = record.wave_machine_state;
  // What was read to the end is a result: it is saved before the next round begins.
  if (!run || isWaveRead(record) || record.assessed_on === due.today) return false;
  return (
    run.wave !== due.wave ||
    cycleNoOf(config, { week_number: record.week_number, wave: run }) !==
      cycleNoOf(config, { week_number: due.week, wave: due })
  );
}
