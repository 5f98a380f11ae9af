import { teamOfStudent } from '../club/classes/team-members.ts';
import { byChildName } from '../model/child-names.ts';
import { BANDS, type Band, bandOfGroup } from '../model/levels.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import type { Team } from '../model/team.ts';
import { GROUP_CODE_OF_TRACK } from '../model/tracks.ts';

/** A list of the groups screen; `band` null gathers the children without a group. */
export interface GroupNames {
  band: Band | 'MIXED' | null;
  names: string[];
}

/**
 * The names that each group's list shows; every band has a list, also an empty one. A child stands under
 * its class, also while an approved move up is still to start.
 */
export function groupNameLists(students: readonly Student[], teams: readonly Team[]): GroupNames[] {
  const groupOf = (student: Student) => {
    const team = teamOfStudent(student, teams);
    return team ? GROUP_CODE_OF_TRACK[team.level] : student.current_group;
  };
  const active = students
    .filter(student => student.active)
    .map(withPublicName)
    .sort(byChildName);
  const namesWhere = (belongs: (group: string | null) => boolean): string[] =>
    active.filter(student => belongs(groupOf(student))).map(student => student.display_name);

  const lists: GroupNames[] = BANDS.map(band => ({
    band,
    names: namesWhere(group => bandOfGroup(group) === band),
  }));
  const mixed = namesWhere(group => group === 'MIXED_BC');
  if (mixed.length > 0) lists.splice(3, 0, { band: 'MIXED', names: mixed });
  const ungrouped = namesWhere(group => group === null);
  if (ungrouped.length > 0) lists.push({ band: null, names: ungrouped });
  return lists;
}
