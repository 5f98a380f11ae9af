import { migrateTeams } from '../../rules/club/classes/default-teams.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';

/**
 * Makes a club's first classes and moves children whose group changed into a class of their level.
 * Every device works this out alike, so the records keep their stamps and needn't be exported.
 * Gives whether anything was written.
 */
export function ensureTeams(clubId: string, store: Store = getStore()): Promise<boolean> {
  // In turn: a child that another window deletes or changes meanwhile must not be written back.
  return store.inTurn(async () => {
    const { teams, students } = await loadClub(clubId, ['teams', 'students'], store);
    const changes = migrateTeams(clubId, teams, students);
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
