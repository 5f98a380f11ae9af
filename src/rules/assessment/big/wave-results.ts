import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { finishedAt, isRealAssessment } from '../placement/latest-results.ts';
import type { PlacementResult } from '../placement/placement-result.ts';
import { assessmentsByCycle } from './assessment-windows.ts';
import type { WaveResult } from './wave-state.ts';

// A round may have been run twice, or typed in from paper as well. The latest record counts.

/** A finished big assessment with its whole result. */
export type RealWaveRecord = Assessment & { wave: WaveResult; computed_result: PlacementResult };

export interface ReplacedWave {
  student_id: string;
  wave: Wave;
  kept_id: string;
  /** Newest first. */
  replaced_ids: string[];
}

export function isRealWaveRecord(record: Assessment): record is RealWaveRecord {
  return isRealAssessment(record) && Boolean(record.wave && record.computed_result);
}

/** Newest first. The day decides: a sheet is finished when it is typed in, which may be weeks later. */
export function compareWaveRecords(a: Assessment, b: Assessment): number {
  return (
    compareCodeUnits(b.assessed_on, a.assessed_on) ||
    Date.parse(finishedAt(b)) - Date.parse(finishedAt(a)) ||
    compareCodeUnits(b.assessment_id, a.assessment_id)
  );
}

export function latestWaveResult(
  assessments: readonly Assessment[],
  studentId: string,
  wave?: Wave,
): RealWaveRecord | null {
  const own = assessments.filter(record => record.student_id === studentId);
  const ofRound = own.filter(isRealWaveRecord).filter(({ wave: result }) => {
    return wave === undefined || result.wave === wave;
  });
  return ofRound.sort(compareWaveRecords)[0] ?? null;
}

/** The older duplicates of each child and round; with a cycle key only those of one cycle. */
export function replacedWaves(
  records: readonly Assessment[],
  cycleOf: (record: Assessment) => number = () => 1,
): ReplacedWave[] {
  return waveGroups(records, cycleOf)
    .filter(([, ...replaced]) => replaced.length > 0)
    .map(([kept, ...replaced]) => ({
      student_id: kept.student_id,
      wave: kept.wave.wave,
      kept_id: kept.assessment_id,
      replaced_ids: replaced.map(record => record.assessment_id),
    }))
    .sort(
      (a, b) =>
        compareCodeUnits(a.student_id, b.student_id) ||
        WAVES.indexOf(a.wave) - WAVES.indexOf(b.wave) ||
        compareCodeUnits(a.kept_id, b.kept_id),
    );
}

export function replacedWaveIds(records: readonly Assessment[]): Set<string> {
  return new Set(replacedWaves(records).flatMap(entry => entry.replaced_ids));
}

/** A round of the next cycle never replaces the one before. */
export function replacedBigAssessmentIds(
  config: ClubConfig,
  records: readonly Assessment[],
): Set<string> {
  const cycles = [...assessmentsByCycle(config, records).values()];
  return new Set(cycles.flatMap(ofCycle => [...replacedWaveIds(ofCycle)]));
}

/** The record that counts for each child and round; pass the records of one cycle. */
export function latestWavesByStudent(
  records: readonly Assessment[],
): Map<string, Partial<Record<Wave, RealWaveRecord>>> {
  const latest = new Map<string, Partial<Record<Wave, RealWaveRecord>>>();
  for (const [kept] of waveGroups(records, () => 1)) {
    latest.set(kept.student_id, { ...latest.get(kept.student_id), [kept.wave.wave]: kept });
  }
  return latest;
}

type WaveGroup = [newest: RealWaveRecord, ...older: RealWaveRecord[]];

function waveGroups(
  records: readonly Assessment[],
  cycleOf: (record: Assessment) => number,
): WaveGroup[] {
  const groups = groupedBy(
    records.filter(isRealWaveRecord),
    record => `${record.wave.wave} ${cycleOf(record)} ${record.student_id}`,
  );
  return [...groups.values()].map(group => group.sort(compareWaveRecords) as WaveGroup);
}

/** Null when no question was asked. */
export function waveCompRatio({
  wave,
}: {
  wave: Pick<WaveResult, 'comprehension'>;
}): number | null {
  const { asked, correct } = wave.comprehension;
  return asked > 0 ? correct / asked : null;
}
