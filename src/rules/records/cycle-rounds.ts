import { assessmentsByCycle } from '../assessment/big/assessment-windows.ts';
import { latestWavesByStudent, type RealWaveRecord } from '../assessment/big/wave-results.ts';
import type { Assessment } from '../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { Wave } from '../model/club-constants.ts';

/** The big assessments that count for one child in one 24-week cycle. */
export interface CycleRounds {
  readonly cycle_no: number;
  readonly rounds: Partial<Record<Wave, RealWaveRecord>>;
}

/** For each child the cycles in which it has a big assessment, earliest first. */
export function cycleRoundsByStudent(
  config: ClubConfig,
  assessments: readonly Assessment[],
): Map<string, CycleRounds[]> {
  const byStudent = new Map<string, CycleRounds[]>();
  const cycles = [...assessmentsByCycle(config, assessments)].sort(([a], [b]) => a - b);
  for (const [cycle_no, records] of cycles) {
    for (const [studentId, rounds] of latestWavesByStudent(records)) {
      byStudent.set(studentId, [...(byStudent.get(studentId) ?? []), { cycle_no, rounds }]);
    }
  }
  return byStudent;
}
