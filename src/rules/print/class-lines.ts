import type { ClubChildren } from '../club/classes/taught-levels.ts';
import { teamMembers } from '../club/classes/team-members.ts';
import { byChildName, namesAmong } from '../model/child-names.ts';
import { BAND_SHAPES, BANDS, type Band, shortLevelName } from '../model/levels.ts';
import { sortLiveTeams } from '../model/team.ts';

export interface ClassLine {
  /** `Sunrise (circle)`. No level: the paper lies on the children's table. */
  readonly name: string;
  readonly children: string;
}

/** Who is in which class. */
export function classLines({ students, teams }: ClubChildren): ClassLine[] {
  const nameOf = namesAmong(students);
  return sortLiveTeams(teams).flatMap(({ team_id, name, level }) => {
    const children = teamMembers({ team_id }, students, true).sort(byChildName).map(nameOf);
    if (children.length === 0) return [];
    return [{ name: `${name} (${shapeOf(level)})`, children: children.join(', ') }];
  });
}

/** Tasks also go by level: `F1 = circle · F2 = square`. */
export const LEVELS_BY_SHAPE = BANDS.map(
  level => `${shortLevelName(level)} = ${shapeOf(level)}`,
).join(' · ');

function shapeOf(level: Band): string {
  return BAND_SHAPES[level].toLowerCase();
}
