import { groupedBy } from '../../../base/grouped-by.ts';
import { searchKey } from '../../../base/search-key.ts';
import type { Student } from '../../model/student.ts';

/** The children whose name another one has too; dots and tone marks are too small to tell two apart. */
export function namesakesAmong(children: readonly Student[]): Set<Student> {
  const byName = groupedBy(children, child => searchKey(child.display_name));
  return new Set([...byName.values()].filter(ofName => ofName.length > 1).flat());
}

/** Names the children of a list; two of one name get their learner codes. */
export function namesAmong(children: readonly Student[]): (child: Student) => string {
  const namesakes = namesakesAmong(children);
  return child =>
    namesakes.has(child) ? `${child.display_name} (${child.learner_code})` : child.display_name;
}
