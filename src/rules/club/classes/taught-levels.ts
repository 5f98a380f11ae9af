import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { TRACKS, type Track } from '../../model/tracks.ts';
import { trackOfStudent } from './team-members.ts';

export interface ClubChildren {
  readonly students: readonly Student[];
  readonly teams: readonly Team[];
}

/** Empty on the first day, when nobody is placed yet. */
export function taughtLevels({ students, teams }: ClubChildren): ReadonlySet<string> {
  const active = students.filter(child => child.active);
  return new Set(active.flatMap(child => trackOfStudent(child, teams) ?? []));
}

/** The levels for which nothing needs to be got ready; none on the first day. */
export function levelsWithoutChildren(children: ClubChildren): readonly Track[] {
  const taught = taughtLevels(children);
  return taught.size === 0 ? [] : TRACKS.filter(track => !taught.has(track));
}
