import { groupedBy } from '../../../base/grouped-by.ts';
import type { Student } from '../../../rules/model/student.ts';

export type NameOf = (studentId: string) => string | null;

/** Children of one name get their learner codes, or the wrong family would be marked. */
export function childNames(children: readonly Student[]): NameOf {
  const byId = new Map(children.map(child => [child.student_id, child]));
  const byName = groupedBy(
    children.filter(child => child.active),
    child => child.display_name,
  );
  return id => {
    const child = byId.get(id);
    if (!child) return null;
    const { display_name, learner_code } = child;
    const isShared = byName.get(display_name)?.some(other => other !== child);
    return isShared ? `${display_name} ${learner_code}` : display_name;
  };
}
