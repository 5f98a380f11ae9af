import { searchRoster } from '../../rules/club/children/roster-search.ts';
import { teamOfStudent } from '../../rules/club/classes/team-members.ts';
import type { Student } from '../../rules/model/student.ts';
import { sortLiveTeams, type Team } from '../../rules/model/team.ts';

/** The children of one class, or those in no class. */
export interface CheckInGroup {
  team: Team | null;
  children: Student[];
  /** Those that the search finds. */
  shown: Student[];
}

/** Class by class, last the children without one; a class in which the search finds nobody is left out. */
export function checkInGroups(
  children: readonly Student[],
  teams: readonly Team[],
  search: string,
): CheckInGroup[] {
  const found = new Set(searchRoster(children, search));
  const groupOf = (team: Team | null): CheckInGroup => {
    const members = children.filter(
      child => (teamOfStudent(child, teams)?.team_id ?? null) === (team?.team_id ?? null),
    );
    return { team, children: members, shown: members.filter(child => found.has(child)) };
  };
  return [...sortLiveTeams(teams), null].map(groupOf).filter(({ shown }) => shown.length > 0);
}
