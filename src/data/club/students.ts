import type { Student } from '../../rules/model/student.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore, type Store } from '../../store/store.ts';

/**
 * Applies one change to a child as it is stored now and gives the stored result; null when the
 * child was deleted, which nothing may undo. The same record given back means nothing to write.
 */
export function updateStudent(
  studentId: string,
  change: (child: Student) => Student,
  store: Store = getStore(),
): Promise<Student | null> {
  return changeRecord(store, 'students', studentId, change);
}
