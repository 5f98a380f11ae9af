import { isTeamNameTaken } from '../../club/classes/team-edits.ts';
import { isLiveTeam } from '../../model/team.ts';
import type { MergePreview } from './merge-bundle.ts';

/**
 * Names the classes that stand twice from now on, as one that was made again after a restore does. Either may have
 * children, so only an adult can join the two. A phone leaves that to the laptop, whose classes it follows.
 */
export function doubledClasses({
  local,
  result,
  isFollowing,
}: Pick<MergePreview, 'local' | 'result' | 'isFollowing'>): string[] {
  if (!result.ok || isFollowing) return [];
  const known = new Set(local.teams.map(({ team_id }) => team_id));
  const classes = result.nextState.teams.filter(isLiveTeam);
  const held = classes.filter(({ team_id }) => known.has(team_id));
  return classes
    .filter(({ team_id, name }) => !known.has(team_id) && isTeamNameTaken(name, held))
    .map(
      ({ name }) =>
        `Two classes are called “${name}” now, one from each device. Are they the same class? In Edit classes, move all children into one of them and delete the other.`,
    );
}
