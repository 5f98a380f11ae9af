import {
  inSessionOfDay,
  isClockInDoubt,
  type ReadingTime,
  timeAfterResults,
  timeBySessions,
} from '../../rules/assessment/placement/result-time.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { confirmedDate, holdsFor } from '../../store/confirmed-date.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/**
 * When a child who is assessed now reads. That is what the clock says, unless the records show that it can't be
 * so: an old laptop with an empty battery starts years ago, and its results would count as the oldest.
 */
export async function readingTime(
  clock: ReadingTime,
  { cohort, child, known }: { cohort: Cohort; child: Student; known: readonly string[] },
  store: Store = getStore(),
): Promise<ReadingTime> {
  const stamps = [...known, child.updated_at, cohort.updated_at];
  if (!isClockInDoubt(clock.now, stamps)) return timeAfterResults(clock, known);
  const [{ classSessions }, answer] = await Promise.all([
    loadClub(cohort.cohort_id, ['classSessions'], store),
    confirmedDate(store),
  ]);
  // An adult has said that the newer records are the wrong ones.
  const isRight = stamps.every(stamp => holdsFor(answer, clock.now, stamp));
  const at = isRight ? clock : timeBySessions(clock, classSessions);
  return timeAfterResults(inSessionOfDay(at, classSessions), known);
}
