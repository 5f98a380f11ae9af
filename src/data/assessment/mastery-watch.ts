import { localDate, nowIso } from '../../base/dates.ts';
import { masteryWatchPuts } from '../../rules/assessment/sounds/mastery-watch.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/** Puts children on the mastery watch after new scores; gives the ids of those it changed. */
export async function refreshMasteryWatch(
  club: Cohort,
  store: Store = getStore(),
  today = localDate(),
  at = nowIso(),
): Promise<string[]> {
  const tables = ['students', 'quizAttempts'] as const;
  const { students, quizAttempts: attempts } = await loadClub(club.cohort_id, tables, store);
  const candidates = masteryWatchPuts(club, students, attempts, today, at);
  if (candidates.length === 0) return [];
  // While the scores were loading, another window may have moved a child or deleted it.
  return store.inTurn(async () => {
    const stored = await Promise.all(candidates.map(child => store.students.get(child.student_id)));
    const current = stored.filter(child => child !== undefined);
    const changed = await store.students.putMany(
      masteryWatchPuts(club, current, attempts, today, at),
      { keepStamp: true, derived: true },
    );
    return changed.map(child => child.student_id);
  });
}
