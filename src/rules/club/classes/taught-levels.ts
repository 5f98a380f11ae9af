import type { OnlyChild } from '../../course/run/only-child.ts';
import { type AttendanceSession, checkedInOrAll } from '../../model/attendance-weeks.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { teamOfStudent, trackOfStudent } from './team-members.ts';

export interface ClubChildren {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  /** When this device got its list, where children have had their first levels on others since. */
  readonly oldListFrom?: string | null;
  /** Children get their first levels in tests before the lesson: see `withLevelsToCome`. */
  readonly areLevelsToCome?: boolean;
  /** The levels to which a group round gives "No lesson": see `childrenTaughtIn`. */
  readonly withoutLesson?: readonly Track[];
}

const isAnyLevelOpen = ({ oldListFrom, areLevelsToCome }: ClubChildren) =>
  Boolean(oldListFrom || areLevelsToCome);

/** Empty while nobody is placed, and in a group round in which no class has a lesson. */
export function taughtLevels(children: ClubChildren): ReadonlySet<string> {
  const { withoutLesson = [] } = children;
  return new Set(placedLevels(children).filter(track => !withoutLesson.includes(track)));
}

/** Whether children may turn out to be in any level, or only other devices know who is: each then counts as taught. */
export function isNobodyPlaced(children: ClubChildren): boolean {
  return placedLevels(children).length === 0;
}

function placedLevels(children: ClubChildren): readonly Track[] {
  if (isAnyLevelOpen(children)) return [];
  const active = children.students.filter(child => child.active);
  return active.flatMap(child => trackOfStudent(child, children.teams) ?? []);
}

/**
 * The classes that somebody is in, so that nobody waits for the others. A child without a class stands with those
 * of its level. On the first day, when nobody is placed yet, all of them.
 */
export function classesWithChildren(children: ClubChildren): readonly Team[] {
  const { students, teams } = children;
  if (isNobodyPlaced(children)) return teams;
  const places = students
    .filter(child => child.active)
    .map(child => teamOfStudent(child, teams)?.team_id ?? trackOfStudent(child, teams));
  return teams.filter(({ team_id, level }) => places.includes(team_id) || places.includes(level));
}

/** The older classes work beside each other in both group rounds; an adult leads the others by turns. */
const BESIDE: Readonly<Partial<Record<Track, Track>>> = { INT: 'ADV', ADV: 'INT' };

/** The youngest level that has children: those who are in none yet sit with it. */
export function levelOfUnplaced(children: ClubChildren): Track | null {
  const taught = taughtLevels(children);
  return TRACKS.find(track => taught.has(track)) ?? null;
}

/** The levels in which one child has no partner: of those checked in, and before the check-in of all. */
export function levelsOfOneChild(
  children: ClubChildren,
  session?: Pick<AttendanceSession, 'attendance_records'>,
): readonly OnlyChild[] {
  if (isAnyLevelOpen(children)) return [];
  const { students, teams, withoutLesson = [] } = children;
  const ofUnplaced = levelOfUnplaced(children);
  const levels = checkedInOrAll(students, session).map(
    child => trackOfStudent(child, teams) ?? ofUnplaced,
  );
  const countOf = (track: Track) =>
    withoutLesson.includes(track) ? 0 : levels.filter(level => level === track).length;
  const partnerOf = (level: Track) => {
    const beside = BESIDE[level];
    return beside && countOf(beside) > 0 ? beside : null;
  };
  return TRACKS.filter(track => countOf(track) === 1).map(level => ({
    level,
    partner: partnerOf(level),
  }));
}

/** The levels for which nothing needs to be got ready; none on the first day. */
export function levelsWithoutChildren(children: ClubChildren): readonly Track[] {
  if (isNobodyPlaced(children)) return children.withoutLesson ?? [];
  const taught = taughtLevels(children);
  return TRACKS.filter(track => !taught.has(track));
}
