import { newId } from '../../base/ids.ts';
import { defaultTeam } from '../../rules/club/classes/default-teams.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { sortLiveTeams, type Team } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import { ensureTeams } from '../club/teams.ts';
import { loadClub } from '../load-club.ts';
import { AFTER_LAST_SESSION } from './demo-sessions.ts';

/** The numbers of the children whom the adults moved into the class of a level. */
export const DEMO_CLASS_MOVES = [
  ['B1', [23]],
  ['B2', [4, 16, 20, 24, 25, 26, 27, 28, 29, 30]],
  ['INT', [14, 34, 36]],
] as const;

/** Stores the classes that the placements lead to, a fourth one, and the moves. Gives all four. */
export async function storeDemoClasses(
  store: Store,
  clubId: string,
  childIds: readonly string[],
): Promise<Team[]> {
  await ensureTeams(clubId, store);
  const stored = await loadClub(clubId, ['teams', 'students'], store);
  const first = sortLiveTeams(stored.teams);
  const fourth = defaultTeam(clubId, 'B2', first, newId());
  const teams = sortLiveTeams([...first, fourth]);
  const moved = DEMO_CLASS_MOVES.flatMap(([track, numbers]) => {
    const team = teams.find(({ level }) => level === track)!;
    const ids = new Set(numbers.map(number => childIds[number - 1]));
    return stored.students
      .filter(child => ids.has(child.student_id))
      .map(child => assignToTeam(child, team, AFTER_LAST_SESSION));
  });
  await store.write([
    { table: 'teams', put: fourth },
    ...moved.map(put => ({ table: 'students' as const, put })),
  ]);
  return teams;
}
