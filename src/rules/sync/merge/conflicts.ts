import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { Student } from '../../model/student.ts';
import { canonicalJson, isCanonicallyEqual } from './canonical-json.ts';
import { editOf, type RollPart } from './child-edits.ts';
import { compareEdits } from './later-edits.ts';

export type ConflictSide = 'LOCAL' | 'INCOMING';

export const STUDENT_CONFLICT_FIELDS = [
  'display_name',
  'current_group',
  'team_id',
  'active',
] as const;
export type StudentConflictField = (typeof STUDENT_CONFLICT_FIELDS)[number];

const PART_OF_FIELD: Readonly<Record<StudentConflictField, RollPart>> = {
  display_name: 'display_name',
  current_group: 'current_group',
  team_id: 'current_group',
  active: 'active',
};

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
  /** The child's other fields were changed at other times. */
  readonly is_part?: true;
}

export interface MarksConflict extends Versions<Assessment> {
  readonly kind: 'ASSESSMENT_MARKS';
  readonly assessment_id: string;
}

/** One record that two devices changed differently: an adult may decide against the merge's choice. */
export type MergeConflict = StudentConflict | MarksConflict;

/** By `conflictKey`. A conflict without an entry keeps the merge's choice. */
export type ConflictChoices = ReadonlyMap<string, ConflictSide>;

export function conflictKey(conflict: MergeConflict): string {
  switch (conflict.kind) {
    case 'STUDENT_FIELDS':
      return ['student', conflict.student_id, ...(conflict.is_part ? conflict.fields : [])].join(
        ':',
      );
    case 'ASSESSMENT_MARKS':
      return `assessment:${conflict.assessment_id}`;
  }
}

export function chosenSide(conflict: MergeConflict, choices: ConflictChoices): ConflictSide {
  return choices.get(conflictKey(conflict)) ?? conflict.kept;
}

/**
 * What an adult is asked about a child. Two versions from one device are its earlier and its later word, never a
 * conflict. What was changed at different times is asked apart, so that one answer takes back no other change.
 */
export function studentConflicts(
  local: Student,
  incoming: Student,
  result: Student,
): StudentConflict[] {
  const editsOfField = (field: StudentConflictField) =>
    [local, incoming].map(child => editOf(child, PART_OF_FIELD[field]));
  // A copy that was never in a class only predates the first one.
  const isFirstClass = local.team_id === undefined || incoming.team_id === undefined;
  const differing = STUDENT_CONFLICT_FIELDS.filter(field => {
    const [mine, theirs] = editsOfField(field);
    return (
      local[field] !== incoming[field] &&
      !(field === 'team_id' && isFirstClass) &&
      mine!.updated_by_device !== theirs!.updated_by_device
    );
  });
  if (differing.length === 0) return [];
  // Nothing takes a child's group away: a losing copy without one only predates the placement.
  const isFirstGroup = !(local.current_group && incoming.current_group) && result.current_group;
  const timesOf = (field: StudentConflictField) => canonicalJson(editsOfField(field));
  const isPart = new Set(STUDENT_CONFLICT_FIELDS.map(timesOf)).size > 1;
  return [...groupedBy(differing, timesOf).values()]
    .filter(fields => !fields.every(field => field === 'current_group' && isFirstGroup))
    .map(fields => ({
      kind: 'STUDENT_FIELDS',
      fields,
      student_id: local.student_id,
      local,
      incoming,
      kept: compareEdits(local, incoming, PART_OF_FIELD[fields[0]!]) > 0 ? 'LOCAL' : 'INCOMING',
      ...(isPart && { is_part: true }),
    }));
}

/** The parts of the child that the conflict is about. */
export function partsInConflict({ fields }: StudentConflict): RollPart[] {
  return [...new Set(fields.map(field => PART_OF_FIELD[field]))];
}

export function marksConflicts(
  local: Assessment,
  incoming: Assessment,
  result: Assessment,
): MarksConflict[] {
  if (!marksDiffer(local, incoming)) return [];
  const { assessment_id, student_id } = local;
  // Another child's result is so on either copy's word: only the marks tell whose they are.
  const kept = marksDiffer(result, local) ? 'INCOMING' : 'LOCAL';
  return [{ kind: 'ASSESSMENT_MARKS', assessment_id, student_id, local, incoming, kept }];
}

export function marksDiffer(a: Assessment, b: Assessment): boolean {
  return a.has_marks && b.has_marks && !isCanonicallyEqual(marksOf(a), marksOf(b));
}

function marksOf({ subtasks }: Assessment): unknown {
  return Object.fromEntries(
    Object.entries(subtasks).map(([name, subtask]) => [name, subtask?.marks ?? null]),
  );
}
