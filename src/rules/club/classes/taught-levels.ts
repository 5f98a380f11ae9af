import { isPlanLevel, type PlanClass } from '../../course/plan/classes/plan-classes.ts';
import { taughtFirst } from '../../course/plan/lessons/block-lessons.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { planClasses } from './band-rows.ts';
import { teamOfStudent, trackOfStudent } from './team-members.ts';

export interface ClubChildren {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
  /** Children get their first levels in tests before the lesson: see `withLevelsToCome`. */
  readonly areLevelsToCome?: boolean;
}

/** Empty until most children are placed: each may still turn out to be in any level. */
function placedLevels(children: ClubChildren): readonly Track[] {
  if (children.areLevelsToCome) return [];
  const levels = levelsSoFar(children);
  const ofAll = childrenTaught(children).length;
  // A class made by hand before the first tests says nothing of all the others.
  return 2 * levels.length < ofAll ? [] : levels;
}

function levelsSoFar(children: ClubChildren): readonly Track[] {
  return childrenTaught(children).flatMap(child => trackOfStudent(child, children.teams) ?? []);
}

function childrenTaught({ students }: ClubChildren): readonly Student[] {
  return students.filter(child => child.active);
}

/**
 * The classes that somebody is in, so that nobody waits for the others. A child without a class stands with those
 * of its level. Until most children are placed, all of them.
 */
export function classesWithChildren(children: ClubChildren): readonly Team[] {
  const levels = placedLevels(children);
  return levels.length > 0 ? classesOfLevels(children, levels) : children.teams;
}

/** The classes that somebody is in, and of a level whose children are in none all of them. */
function classesOfLevels(children: ClubChildren, levels: readonly Track[]): readonly Team[] {
  const { teams } = children;
  const taken = new Set(childrenTaught(children).map(child => teamOfStudent(child, teams)));
  const ownLevels = new Set([...taken].map(team => team?.level));
  return teams.filter(
    team => taken.has(team) || (levels.includes(team.level) && !ownLevels.has(team.level)),
  );
}

/**
 * The classes as the lessons of a day see them. One that was left empty stands last in its level and speaks neither for
 * that nor for the club, as if it had been deleted. While any level may still get children, one class of each speaks.
 */
export function planClassesOf(children: ClubChildren): PlanClass[] {
  const placed = placedLevels(children);
  const speaking = classesOfLevels(children, placed.length > 0 ? placed : TRACKS);
  const ids = new Set(speaking.map(({ team_id }) => team_id));
  const classes = planClasses(children.teams).map(cls =>
    isPlanLevel(cls.key) || ids.has(cls.key) ? cls : { ...cls, is_empty: true },
  );
  return TRACKS.flatMap(track =>
    taughtFirst(
      classes.filter(({ level }) => level === track),
      null,
    ),
  );
}

/** The levels for which nothing needs to be got ready; none until most children are placed. */
export function levelsWithoutChildren(children: ClubChildren): readonly Track[] {
  const placed = placedLevels(children);
  return placed.length > 0 ? TRACKS.filter(track => !placed.includes(track)) : [];
}
