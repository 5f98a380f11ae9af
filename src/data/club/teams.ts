import { checkClasses } from '../../rules/club/classes/default-teams.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { tryClassesCheck } from './try-classes-check.ts';

/**
 * Makes the classes that the club lacks and moves children whose level has changed into a class of it.
 * Every device works this out alike, so the records keep their stamps and needn't be exported.
 * Gives whether anything was written.
 */
export function ensureTeams(clubId: string, store: Store = getStore()): Promise<boolean> {
  // In turn: a child that another window deletes or changes meanwhile must not be written back.
  return store.inTurn(async () => {
    const { teams, students } = await loadClub(clubId, ['teams', 'students'], store);
    // Only the first day asks who is there.
    const { classSessions } =
      teams.length === 0 ? await loadClub(clubId, ['classSessions'], store) : { classSessions: [] };
    const club = { cohort: { cohort_id: clubId }, teams, students, class_sessions: classSessions };
    const changes = checkClasses(club, store.nowIso());
    if (changes.teams.length + changes.students.length === 0) return false;
    await store.write(
      [
        ...changes.teams.map(put => ({ table: 'teams' as const, put })),
        ...changes.students.map(put => ({ table: 'students' as const, put })),
      ],
      { keepStamp: true, derived: true },
    );
    return true;
  });
}

/** After a child has got a level or another one: the lists go by classes, and would show the old one until the next check. */
export function followNewLevel(clubId: string, store: Store = getStore()): Promise<boolean> {
  return tryClassesCheck(() => ensureTeams(clubId, store));
}
