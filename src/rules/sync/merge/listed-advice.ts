import { withField } from '../../../base/fields.ts';
import { knownTodo } from '../../model/known-advice.ts';
import type { Student } from '../../model/student.ts';
import type { SyncBundle } from '../bundle/sync-bundle.ts';
import type { RecordLists } from '../cohort-state.ts';
import { isOutdatedList } from './derived-children.ts';
import { incomingLists } from './merge-lists.ts';

/** While the laptop is away, phones give each other their lists. In a club of phones all comes together on its first one. */
export function isFromHelper({ from_phone, from_device, cohort }: SyncBundle): boolean {
  return from_phone === true && cohort?.created_by_device !== from_device;
}

/**
 * The children with what the laptop's newest list says of their results, also of one that a phone has a newer result for by
 * now. Another list only adds to what this device knows, and the laptop works it out itself.
 */
export function withListedAdvice(
  students: readonly Student[],
  bundle: SyncBundle,
  { class_sessions }: Pick<RecordLists, 'class_sessions'>,
  isLaptop: boolean,
): Student[] {
  const isNewest = !isFromHelper(bundle) && !isOutdatedList(bundle, class_sessions);
  const { students: listed } = incomingLists(bundle);
  const adviceOf = new Map(listed.map(child => [child.student_id, child.known_advice]));
  return students.map(child => {
    const told = isLaptop ? undefined : adviceOf.get(child.student_id);
    const advised = withField(child, 'known_advice', told);
    const isAdded = knownTodo(child) === undefined && knownTodo(advised) !== undefined;
    return isLaptop || isNewest || isAdded ? advised : child;
  });
}
