import { compareCodeUnits } from '../../../base/compare.ts';
import type { Student } from '../../model/student.ts';
import { type ColumnOf, column } from './csv-file.ts';

/** Every row of the files is about one child. */
export interface ChildRow {
  readonly child: Student;
}

/** The only column that holds a name. */
export const NAME_COLUMN: ColumnOf<ChildRow> = {
  column: 'display_name',
  meaning: "The child's name. Only when “Include names” is ticked.",
  names_only: true,
  cell: ({ child }) => child.display_name,
};

export function codeColumn(meaning = 'Code for the child (see students.csv).'): ColumnOf<ChildRow> {
  return column('learner_code', ({ child }) => child.learner_code, meaning);
}

export function statusColumn(meaning: string): ColumnOf<ChildRow> {
  return column('status', ({ child }) => (child.active ? 'ACTIVE' : 'INACTIVE'), meaning);
}

export function byCodeOfChild(a: ChildRow, b: ChildRow): number {
  return compareCodeUnits(a.child.learner_code, b.child.learner_code);
}

/** Each record with its child; what is left of a deleted child gives no row. */
export function withChildren<Held extends { readonly student_id: string }>(
  records: readonly Held[],
  childrenById: ReadonlyMap<string, Student>,
): { record: Held; child: Student }[] {
  return records.flatMap(record => {
    const child = childrenById.get(record.student_id);
    return child ? [{ record, child }] : [];
  });
}
