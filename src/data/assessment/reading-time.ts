import {
  isClockInDoubt,
  type ReadingTime,
  timeAfterResults,
  timeBySessions,
} from '../../rules/assessment/placement/result-time.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClub } from '../load-club.ts';

/**
 * When a child who is assessed now reads. That is what the clock says, unless the records show that it can't be
 * so: an old laptop with an empty battery starts years ago, and its results would count as the oldest.
 */
export async function readingTime(
  clock: ReadingTime,
  { cohort, child, known }: { cohort: Cohort; child: Student; known: readonly string[] },
): Promise<ReadingTime> {
  const stamps = [...known, child.updated_at, cohort.updated_at];
  if (!isClockInDoubt(clock.now, stamps)) return timeAfterResults(clock, known);
  const { classSessions } = await loadClub(cohort.cohort_id, ['classSessions']);
  return timeAfterResults(timeBySessions(clock, classSessions), known);
}
