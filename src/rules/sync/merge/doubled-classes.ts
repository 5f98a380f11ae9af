import { isTeamNameTaken } from '../../club/classes/team-edits.ts';
import { isLiveTeam } from '../../model/team.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names the classes that stand twice from now on, as one that was made again after a restore does. Either may have
 * children, so only an adult can join the two, and only on one device: two adults could each delete another one. So
 * a device that hears of both at once says nothing, and a phone leaves it to the laptop, whose classes it follows.
 */
export function doubledClasses({
  local,
  bundle,
  result,
  isFollowing,
}: Pick<MergePreview, 'local' | 'bundle' | 'result' | 'isFollowing'>): string[] {
  if (!result.ok || isFollowing) return [];
  const [here, there] = [local, incomingLists(bundle)].map(
    ({ teams }) => new Set(teams.map(({ team_id }) => team_id)),
  );
  const classes = result.nextState.teams.filter(isLiveTeam);
  const onlyHere = classes.filter(({ team_id }) => !there!.has(team_id));
  return classes
    .filter(({ team_id, name }) => !here!.has(team_id) && isTeamNameTaken(name, onlyHere))
    .map(
      ({ name }) =>
        `Two classes are called “${name}” now, one from each device. Are they the same class? In Edit classes, move all children into one of them and delete the other.`,
    );
}
