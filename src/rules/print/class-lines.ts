import { neverPlaced } from '../assessment/hub/assessment-blocks.ts';
import type { ClubChildren } from '../club/classes/taught-levels.ts';
import { childrenWithoutTeam, teamMembers } from '../club/classes/team-members.ts';
import { byChildName, namesAmong } from '../model/child-names.ts';
import { BAND_SHAPES, BANDS, type Band, bandOfGroup, shortLevelName } from '../model/levels.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import { sortLiveTeams } from '../model/team.ts';

export interface ClassLine {
  /** `Sunrise (circle)`. No level: the paper lies on the children's table. */
  readonly name: string;
  readonly children: string;
}

/**
 * Who is in which class, and who still waits for one or for a first test. Whoever tests on paper needs the
 * codes: a record sheet has no name.
 */
export function classLines(club: ClubChildren, withCodes = false): ClassLine[] {
  const { teams } = club;
  const students = club.students.map(withPublicName);
  const nameOf = withCodes
    ? (child: Student) => `${child.display_name} ${child.learner_code}`
    : namesAmong(students);
  const inOrder = (name: string, children: readonly Student[]): ClassLine[] => {
    const names = children.map(nameOf);
    return names.length > 0 ? [{ name, children: names.join(', ') }] : [];
  };
  const lineOf = (name: string, children: readonly Student[]) =>
    inOrder(name, [...children].sort(byChildName));
  // Two adults begin at the two ends of this list, and one of them may have it on a screen.
  const untested = inOrder('Not tested yet', neverPlaced(students));
  const classes = sortLiveTeams(teams).flatMap(team =>
    lineOf(`${team.name} (${shapeOf(team.level)})`, teamMembers(team, students, true)),
  );
  const [first] = classes;
  if (!first) return withCodes ? untested : [];
  const waiting = childrenWithoutTeam(students, teams);
  return [
    ...classes,
    // Who is placed already goes by the level.
    ...BANDS.flatMap(level =>
      lineOf(
        `Not in a class yet (${shapeOf(level)})`,
        waiting.filter(child => bandOfGroup(child.current_group) === level),
      ),
    ),
    ...lineOf(
      `Not in a class yet, with ${first.name}`,
      waiting.filter(child => !bandOfGroup(child.current_group)),
    ),
    ...untested,
  ];
}

/** Tasks also go by level: `F1 = circle · F2 = square`. */
export const LEVELS_BY_SHAPE = BANDS.map(
  level => `${shortLevelName(level)} = ${shapeOf(level)}`,
).join(' · ');

function shapeOf(level: Band): string {
  return BAND_SHAPES[level].toLowerCase();
}
