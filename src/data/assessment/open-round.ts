import { currentWave } from '../../rules/assessment/big/assessment-windows.ts';
import { countDueInRound, firstWeekForRound } from '../../rules/assessment/big/round-status.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClubFromWeek } from '../load-club.ts';

/**
 * Whether children still wait for the big assessment of the session's week. When that can't be read they may:
 * a plan without time for it says so once too often rather than never.
 */
export async function isRoundOpen(
  { cohort_id, week_number }: ClassSession,
  students: readonly Student[],
  store: Store = getStore(),
): Promise<boolean> {
  const config = (await store.cohorts.get(cohort_id))?.config;
  if (!config || !currentWave(config, week_number)) return false;
  try {
    const firstWeek = firstWeekForRound(config, week_number);
    const { assessments } = await loadClubFromWeek(cohort_id, ['assessments'], firstWeek, store);
    return countDueInRound(config, week_number, students, assessments) > 0;
  } catch {
    return true;
  }
}
