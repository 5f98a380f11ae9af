import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Student } from '../../model/student.ts';
import { isCanonicallyEqual } from './canonical-json.ts';
import { editOf } from './child-edits.ts';
import { compareEdits } from './later-edits.ts';

export type ConflictSide = 'LOCAL' | 'INCOMING';

export const STUDENT_CONFLICT_FIELDS = [
  'display_name',
  'current_group',
  'team_id',
  'active',
] as const;
export type StudentConflictField = (typeof STUDENT_CONFLICT_FIELDS)[number];

interface Versions<T> {
  readonly student_id: string;
  readonly local: T;
  readonly incoming: T;
  /** The version that the merge chose. */
  readonly kept: ConflictSide;
}

export interface StudentConflict extends Versions<Student> {
  readonly kind: 'STUDENT_FIELDS';
  readonly fields: readonly StudentConflictField[];
}

export interface MarksConflict extends Versions<Assessment> {
  readonly kind: 'ASSESSMENT_MARKS';
  readonly assessment_id: string;
}

/** Two children with one learner code. The chosen one keeps it. */
export interface CodeConflict extends Versions<Student> {
  readonly kind: 'LEARNER_CODE';
  /** For the other child. */
  readonly new_code: string;
  /** Neither child comes from the other device. */
  readonly are_both_here: boolean;
}

/** One record that two devices changed differently. */
export type ChangeConflict = StudentConflict | MarksConflict;

/** What an adult may decide against the merge's choice. */
export type MergeConflict = ChangeConflict | CodeConflict;

/** By `conflictKey`. A conflict without an entry keeps the merge's choice. */
export type ConflictChoices = ReadonlyMap<string, ConflictSide>;

export function conflictKey(conflict: MergeConflict): string {
  switch (conflict.kind) {
    case 'STUDENT_FIELDS':
      return `student:${conflict.student_id}`;
    case 'ASSESSMENT_MARKS':
      return `assessment:${conflict.assessment_id}`;
    case 'LEARNER_CODE':
      return `code:${conflict.student_id}`;
  }
}

export function isCodeConflict(conflict: MergeConflict): conflict is CodeConflict {
  return conflict.kind === 'LEARNER_CODE';
}

export function isChangeConflict(conflict: MergeConflict): conflict is ChangeConflict {
  return conflict.kind !== 'LEARNER_CODE';
}

export function chosenSide(conflict: MergeConflict, choices: ConflictChoices): ConflictSide {
  return choices.get(conflictKey(conflict)) ?? conflict.kept;
}

/** Two versions from one device are its earlier and its later word, never a conflict. */
export function studentConflict(
  local: Student,
  incoming: Student,
  result: Student,
): StudentConflict | null {
  const deviceOf = (child: Student) => editOf(child, 'roll').updated_by_device;
  if (deviceOf(local) === deviceOf(incoming)) return null;
  // A copy that was never in a class only predates the first one.
  const isFirstClass = local.team_id === undefined || incoming.team_id === undefined;
  const fields = STUDENT_CONFLICT_FIELDS.filter(
    field => local[field] !== incoming[field] && !(field === 'team_id' && isFirstClass),
  );
  // Nothing takes a child's group away: a losing copy without one only predates the placement.
  const isFirstGroup = !(local.current_group && incoming.current_group) && result.current_group;
  if (fields.every(field => field === 'current_group' && isFirstGroup)) return null;
  const kept = compareEdits(local, incoming, 'roll') > 0 ? 'LOCAL' : 'INCOMING';
  return { kind: 'STUDENT_FIELDS', fields, student_id: local.student_id, local, incoming, kept };
}

export function marksConflict(
  local: Assessment,
  incoming: Assessment,
  result: Assessment,
): MarksConflict | null {
  if (!marksDiffer(local, incoming)) return null;
  const { assessment_id, student_id } = local;
  // The result may be taken out on the other copy's word, so only its marks tell whose they are.
  const kept = marksDiffer(result, local) ? 'INCOMING' : 'LOCAL';
  return { kind: 'ASSESSMENT_MARKS', assessment_id, student_id, local, incoming, kept };
}

export function marksDiffer(a: Assessment, b: Assessment): boolean {
  return a.has_marks && b.has_marks && !isCanonicallyEqual(marksOf(a), marksOf(b));
}

function marksOf({ subtasks }: Assessment): unknown {
  return Object.fromEntries(
    Object.entries(subtasks).map(([name, subtask]) => [name, subtask?.marks ?? null]),
  );
}
