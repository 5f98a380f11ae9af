import { currentWave } from '../../rules/assessment/big/assessment-windows.ts';
import { dueBetweenRounds, type RoundsClub } from '../../rules/assessment/big/missed-start.ts';
import {
  countDueInRound,
  firstWeekForRound,
  needsEntryBaseline,
} from '../../rules/assessment/big/round-status.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { expectedChildren } from '../../rules/assessment/queue/present-children.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadSessionsAndStudents } from '../club/club-records.ts';
import { loadClubFromWeek } from '../load-club.ts';

/**
 * Whether children who are expected still wait for the big assessment of the session's week. When that can't be
 * read they may: a plan without time for it says so once too often rather than never.
 */
export async function isRoundOpen(
  session: ClassSession,
  { students }: Pick<RoundsClub, 'students'>,
  store: Store = getStore(),
): Promise<boolean> {
  const { cohort_id, week_number } = session;
  const config = (await store.cohorts.get(cohort_id))?.config;
  if (!config || !currentWave(config, week_number)) return false;
  try {
    const firstWeek = firstWeekForRound(config, week_number);
    const { assessments } = await loadClubFromWeek(cohort_id, ['assessments'], firstWeek, store);
    const coming = expectedChildren(session, students);
    return countDueInRound(config, week_number, coming, assessments) > 0;
  } catch {
    return true;
  }
}

/** Whether a child's next placement is that of the big assessment. `assessments` are its own. */
export async function isDueForBig(
  child: Student,
  assessments: readonly Assessment[],
  config: ClubConfig,
  week: number,
): Promise<boolean> {
  if (!needsEntryBaseline(config, week, child, assessments)) {
    return countDueInRound(config, week, [child], assessments) > 0;
  }
  // Whether the club has held its round is told by all children.
  const club = await loadSessionsAndStudents(child.cohort_id);
  return dueBetweenRounds([child], { ...club, config, assessments }, week).length > 0;
}
