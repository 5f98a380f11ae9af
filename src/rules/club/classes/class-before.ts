import { compareCodeUnits } from '../../../base/compare.ts';
import type { Student } from '../../model/student.ts';
import { goesOnFrom, sortLiveTeams, type Team } from '../../model/team.ts';
import type { Track } from '../../model/tracks.ts';

/**
 * The class of a level from which a new one goes on: that of most children who join it, else the first. A level
 * without any goes on from the last one that it had.
 */
export function classBefore(
  level: Track,
  teams: readonly Team[],
  joining: readonly Student[] = [],
): Pick<Team, 'goes_on_from'> {
  const countOf = ({ team_id }: Team) => joining.filter(child => child.team_id === team_id).length;
  const [live] = sortLiveTeams(teams)
    .filter(team => team.level === level)
    .sort((a, b) => countOf(b) - countOf(a));
  const from = live ?? lastOfLevel(level, teams);
  return from ? { goes_on_from: [from.team_id, ...(goesOnFrom(from).goes_on_from ?? [])] } : {};
}

/** The class that was deleted last, or that has got another level since. */
function lastOfLevel(level: Track, teams: readonly Team[]): Team | undefined {
  const until = ({ level: now, deleted_at, earlier_levels }: Team) =>
    now === level ? deleted_at : earlier_levels?.findLast(former => former.level === level)?.until;
  return teams
    .map(team => ({ team, until: until(team) ?? '' }))
    .filter(former => former.until)
    .sort((a, b) => compareCodeUnits(b.until, a.until))[0]?.team;
}
