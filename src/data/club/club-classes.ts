import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { ClubClasses } from '../../rules/club/classes/class-change.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import type { WriteOp } from '../../store/write-ops.ts';
import { loadClub } from '../load-club.ts';
import { ensureTeams } from './teams.ts';

/** A child who follows the lessons of another group from now on; the activity log names each. */
export interface Regrouped {
  student_id: string;
  from: GroupCode | null;
  to: GroupCode | null;
}

/** What became of a change: it was stored, or it broke a rule and nothing was. */
export type ClassOutcome =
  | {
      ok: true;
      notice: string;
      regrouped: Regrouped[];
      team?: Team;
      moved: number;
    }
  | { ok: false; message: string };

export function readClubClasses(clubId: string, store?: Store): Promise<ClubClasses> {
  return loadClub(clubId, ['students', 'teams', 'assessments'], store);
}

/** Reads the club once its default classes exist and every child is in a class of its level. */
export async function loadClubClasses(clubId: string): Promise<ClubClasses> {
  await ensureTeams(clubId);
  return readClubClasses(clubId);
}

export function regroupedChildren(
  before: readonly Student[],
  changed: readonly Student[],
): Regrouped[] {
  const groupBefore = new Map(before.map(child => [child.student_id, child.current_group]));
  return changed
    .map(({ student_id, current_group }) => ({
      student_id,
      from: groupBefore.get(student_id) ?? null,
      to: current_group,
    }))
    .filter(({ from, to }) => from !== to);
}

export const putTeam = (put: Team): WriteOp => ({ table: 'teams', put });
export const putStudent = (put: Student): WriteOp => ({ table: 'students', put });
export const putAssessment = (put: Assessment): WriteOp => ({ table: 'assessments', put });
