import { namesAmong } from '../rules/club/children/namesakes.ts';
import type { Student } from '../rules/model/student.ts';

/** Children's names by id; two of one name are told apart by their learner codes. */
export function distinctNames(children: readonly Student[]): Map<string, string> {
  const nameOf = namesAmong(children);
  return new Map(children.map(child => [child.student_id, nameOf(child)]));
}
