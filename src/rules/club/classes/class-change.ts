import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { normalizeName } from '../../model/club-config.ts';
import type { Student } from '../../model/student.ts';
import type { Team } from '../../model/team.ts';
import { newTeam, TEAM_ERRORS, type TeamFields, updateTeam } from './team-edits.ts';
import { applyTeamMembers, teamMembers } from './team-members.ts';
import { resultAfterMove } from './team-placement.ts';

/** The records that a change of classes can touch. */
export interface ClubClasses {
  students: readonly Student[];
  /** Deleted ones included. */
  teams: readonly Team[];
  assessments: readonly Assessment[];
}

/** What an adult set in the class editor. */
export interface ClassEdit {
  /** Only the changed ones: another window may have changed the others meanwhile. */
  fields: Partial<TeamFields>;
  /** Children ticked, and members unticked, in the editor. */
  added: ReadonlySet<string>;
  removed: ReadonlySet<string>;
  /** Why children go to another level. */
  reason: string;
}

export type ClassChange =
  | {
      ok: true;
      team: Team;
      students: Student[];
      assessments: Assessment[];
      /** How many members a new level takes along. */
      takenAlong: number;
    }
  | { ok: false; message: string };

export const REASON_NEEDED = 'Some children move to another level. Write one sentence on why.';

/** All records that saving a class changes; `stored` is null for a new class. */
export function classChange(
  stored: Team | null,
  { fields: changed, added, removed, reason }: ClassEdit,
  club: ClubClasses,
  context: { team_id: string; cohort_id: string; now: string; device_id: string },
): ClassChange {
  const { name = '', level = null, logo = null } = { ...stored, ...changed };
  const fields = { name, level, logo };
  const saved = stored
    ? updateTeam(stored, fields, club.teams, club.students, context)
    : { ...newTeam(fields, club.teams, context), members: [], levelChanged: false };
  if (!saved.ok) return { ok: false, message: TEAM_ERRORS[saved.errors[0]!] };
  const { team } = saved;

  // Who leaves the class in the same save isn't ready for its new level and keeps the old one.
  const stays = (child: Student) => !(child.active && removed.has(child.student_id));
  const members = new Map(saved.members.filter(stays).map(child => [child.student_id, child]));
  const students = club.students.map(child => members.get(child.student_id) ?? child);
  const teams = [...club.teams.filter(({ team_id }) => team_id !== team.team_id), team];

  const ticked = new Set(teamMembers(team, students).map(child => child.student_id));
  for (const id of added) ticked.add(id);
  for (const id of removed) ticked.delete(id);
  const placed = applyTeamMembers(team, ticked, students, teams, context.now);
  if (placed.cross_level.length > 0 && !normalizeName(reason)) {
    return { ok: false, message: REASON_NEEDED };
  }
  for (const child of placed.students) members.set(child.student_id, child);

  return {
    ok: true,
    team,
    students: [...members.values()],
    assessments: placed.cross_level.flatMap(
      id => resultAfterMove(members.get(id)!, club.assessments, reason) ?? [],
    ),
    takenAlong:
      stored && saved.levelChanged
        ? teamMembers(stored, club.students, false).filter(stays).length
        : 0,
  };
}
