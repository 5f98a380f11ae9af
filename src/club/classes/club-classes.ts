import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Store } from '../../store/store.ts';
import type { WriteOp } from '../../store/writes.ts';

/** The records that a change of classes can touch. */
export interface ClubClasses {
  students: readonly Student[];
  /** Deleted ones included. */
  teams: readonly Team[];
  assessments: readonly Assessment[];
}

/** A child who follows the lessons of another group from now on; the activity log names each. */
export interface Regrouped {
  student_id: string;
  from: GroupCode | null;
  to: GroupCode | null;
}

/** What became of a change: it was stored, or it broke a rule and nothing was. */
export type ClassOutcome =
  | { ok: true; notice: string; regrouped: Regrouped[]; team?: Team; moved: number }
  | { ok: false; message: string };

export async function readClubClasses(clubId: string, store: Store): Promise<ClubClasses> {
  const ofClub = { cohort_id: clubId };
  const [students, teams, assessments] = await Promise.all([
    store.students.query(ofClub),
    store.teams.query(ofClub),
    store.assessments.query(ofClub),
  ]);
  return { students, teams, assessments };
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
