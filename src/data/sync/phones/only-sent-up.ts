import type { Student } from '../../../rules/model/student.ts';
import { isOnlySentUp } from '../../../rules/sync/merge/later-edits.ts';
import type { Store } from '../../../store/store.ts';

/** Of the named children, those of whom the results bring all that adults have changed here. */
export async function onlySentUp(ids: readonly string[], store: Store): Promise<Student[]> {
  const deviceId = await store.deviceId();
  // One that can't be read may have changed in any way.
  const children = await Promise.all(ids.map(id => store.students.get(id).catch(() => undefined)));
  return children
    .filter(child => child !== undefined)
    .filter(child => isOnlySentUp(child, deviceId));
}
