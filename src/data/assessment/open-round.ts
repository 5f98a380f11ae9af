import { currentWave } from '../../rules/assessment/big/assessment-windows.ts';
import type { RoundsClub } from '../../rules/assessment/big/missed-start.ts';
import { countDueInRound, firstWeekForRound } from '../../rules/assessment/big/round-status.ts';
import { expectedChildren } from '../../rules/assessment/queue/present-children.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClubFromWeek } from '../load-club.ts';

/**
 * Whether children who are expected still wait for the big assessment of the session's week. When that can't be
 * read they may: a plan without time for it says so once too often rather than never.
 */
export async function isRoundOpen(
  session: ClassSession,
  { students, sessions }: Pick<RoundsClub, 'students' | 'sessions'>,
  store: Store = getStore(),
): Promise<boolean> {
  const { cohort_id, week_number } = session;
  const config = (await store.cohorts.get(cohort_id))?.config;
  if (!config || !currentWave(config, week_number)) return false;
  try {
    const firstWeek = firstWeekForRound(config, week_number);
    const { assessments } = await loadClubFromWeek(cohort_id, ['assessments'], firstWeek, store);
    const coming = expectedChildren(session, students, sessions);
    return countDueInRound(config, week_number, coming, assessments) > 0;
  } catch {
    return true;
  }
}
