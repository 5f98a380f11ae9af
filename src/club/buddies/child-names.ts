import type { Student } from '../../rules/model/student.ts';

/** Gives a child's name by its id. A plan from another device may name a child who isn't here yet. */
export function childNames(students: readonly Student[]): (id: string) => string {
  const names = new Map(students.map(child => [child.student_id, child.display_name]));
  return id => names.get(id) ?? 'A child not on this device';
}
