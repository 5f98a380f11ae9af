import { neverPlaced } from '../assessment/hub/assessment-blocks.ts';
import type { ClubChildren } from '../club/classes/taught-levels.ts';
import { childrenWithoutTeam, teamMembers } from '../club/classes/team-members.ts';
import { byChildName, namesAmong } from '../model/child-names.ts';
import { PLACEMENT_LEVELS } from '../model/club-constants.ts';
import {
  BAND_SHAPES,
  BANDS,
  type Band,
  bandOfGroup,
  bandOfLevel,
  shortLevelName,
} from '../model/levels.ts';
import { withPublicName } from '../model/public-name.ts';
import type { Student } from '../model/student.ts';
import { sortLiveTeams } from '../model/team.ts';

export interface ClassLine {
  /** `Sunrise (circle)`. No level: the paper lies on the children's table. */
  readonly name: string;
  readonly children: string;
}

/** Where the laptop can't tell: the record sheets have each child's level. */
export const CLASSES_BY_SHEET = `Send each child by the level on their sheet, without saying it: ${PLACEMENT_LEVELS.map(
  level => `${level} to ${shortLevelName(bandOfLevel(level))}`,
).join(', ')}.`;

/**
 * Who is in which class, and who still waits for one or for a first test. Whoever tests children has lists of
 * their own in place of the last line.
 */
export function classLines(
  club: ClubChildren,
  ofTester: readonly ClassLine[] | null = null,
): ClassLine[] {
  const { teams } = club;
  const students = club.students.map(withPublicName);
  const nameOf = namesAmong(students);
  const lineOf = (name: string, children: readonly Student[]): ClassLine[] => {
    const names = [...children].sort(byChildName).map(nameOf);
    return names.length > 0 ? [{ name, children: names.join(', ') }] : [];
  };
  const classes = sortLiveTeams(teams).flatMap(team =>
    lineOf(`${team.name} (${shapeOf(team.level)})`, teamMembers(team, students, true)),
  );
  const [first] = classes;
  if (!first) {
    // The sheets of the first day may wait to be typed in.
    const coming = students.filter(child => child.active);
    const isUnknown = coming.length > 0 && coming.every(child => !bandOfGroup(child.current_group));
    const bySheet = { name: 'Classes', children: `${CLASSES_BY_SHEET} No sheet yet? To F1.` };
    return [...(isUnknown ? [bySheet] : []), ...(ofTester ?? [])];
  }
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
    ...(ofTester ?? lineOf('Not tested yet', neverPlaced(students))),
  ];
}

/** Tasks also go by level: `F1 = circle · F2 = square`. */
export const LEVELS_BY_SHAPE = BANDS.map(
  level => `${shortLevelName(level)} = ${shapeOf(level)}`,
).join(' · ');

function shapeOf(level: Band): string {
  return BAND_SHAPES[level].toLowerCase();
}
