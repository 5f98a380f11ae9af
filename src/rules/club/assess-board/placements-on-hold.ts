import { currentWave } from '../../assessment/big/assessment-windows.ts';
import { waveStatusLists } from '../../assessment/big/round-status.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';

interface ClubInRound {
  readonly config: ClubConfig;
  readonly students: readonly Student[];
  readonly assessments: readonly Assessment[];
}

/**
 * Who is not placed again before the week's round is over, whoever asks for it: they have had their big assessment, and
 * the time is for those who still wait for theirs.
 */
export function placementsOnHold(
  { config, students, assessments }: ClubInRound,
  week: number,
): ReadonlySet<string> {
  const round = currentWave(config, week);
  if (!round) return new Set();
  const { done, skipped } = waveStatusLists(round, config, students, assessments, week);
  return new Set([...done, ...skipped].map(child => child.student_id));
}
