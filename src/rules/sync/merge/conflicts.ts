import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Student } from '../../model/student.ts';
import { isCanonicallyEqual } from './canonical-json.ts';

export type ConflictSide = 'LOCAL' | 'INCOMING';

export const STUDENT_CONFLICT_FIELDS = ['display_name', 'current_group', 'active'] as const;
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

/** A difference that an adult may decide against the merge's choice. */
export type MergeConflict = StudentConflict | MarksConflict;

/** By `conflictKey`. A conflict without an entry keeps the merge's choice. */
export type ConflictChoices = ReadonlyMap<string, ConflictSide>;

export function conflictKey(conflict: MergeConflict): string {
  return conflict.kind === 'STUDENT_FIELDS'
    ? `student:${conflict.student_id}`
    : `assessment:${conflict.assessment_id}`;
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
  if (local.updated_by_device === incoming.updated_by_device) return null;
  const fields = STUDENT_CONFLICT_FIELDS.filter(field => local[field] !== incoming[field]);
  // Nothing takes a child's group away: a losing copy without one only predates the placement.
  const isFirstGroup = !(local.current_group && incoming.current_group) && result.current_group;
  if (fields.every(field => field === 'current_group' && isFirstGroup)) return null;
  // The result may hold the other copy's level, so only its stamp tells whose edit it is.
  const kept = result.updated_by_device === local.updated_by_device ? 'LOCAL' : 'INCOMING';
  return { kind: 'STUDENT_FIELDS', fields, student_id: local.student_id, local, incoming, kept };
}

export function marksConflict(
  local: Assessment,
  incoming: Assessment,
  result: Assessment,
): MarksConflict | null {
  if (!marksDiffer(local, incoming)) return null;
  const { assessment_id, student_id } = local;
  const kept = isCanonicallyEqual(result, local) ? 'LOCAL' : 'INCOMING';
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
