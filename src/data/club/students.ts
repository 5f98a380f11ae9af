import type { Student } from '../../rules/model/student.ts';
import { changeRecord } from '../../store/change-record.ts';
import type { Teacher } from '../../store/profiles.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { WriteOptions } from '../../store/write-ops.ts';

/** Null for a child who isn't on this device. */
export async function loadStudent(studentId: string): Promise<Student | null> {
  return (await getStore().students.get(studentId)) ?? null;
}

/**
 * Applies one change to a child as it is stored now and gives the stored result; null when the
 * child was deleted, which nothing may undo. The same record given back means nothing to write.
 */
export function updateStudent(
  studentId: string,
  change: (child: Student) => Student,
  store: Store = getStore(),
  options?: Pick<WriteOptions, 'decided'>,
): Promise<Student | null> {
  return changeRecord(store, 'students', studentId, change, options);
}

/**
 * Like `updateStudent`, for what the application works out by itself. The child keeps its stamps:
 * with new ones, this copy would undo an adult's earlier change on another device.
 */
export function updateDerivedFields(
  studentId: string,
  change: (child: Student) => Student,
  store: Store = getStore(),
): Promise<Student | null> {
  return changeRecord(store, 'students', studentId, change, { keepStamp: true, derived: true });
}

/** Deletes a child with all its records, for the other devices too. */
export function deleteStudent(studentId: string, by: Pick<Teacher, 'seat' | 'roles'>) {
  return getStore().deleteStudent(studentId, { by_seat: by.seat, by_roles: by.roles });
}
