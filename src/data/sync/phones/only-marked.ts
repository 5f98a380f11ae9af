import type { Student } from '../../../rules/model/student.ts';
import { type MarkedPart, onlyMarked } from '../../../rules/sync/merge/child-marks.ts';
import type { Store } from '../../../store/store.ts';

export interface MarkedChild {
  child: Student;
  parts: readonly MarkedPart[];
}

/** Of the named children, those of whom the results bring all that adults have changed here. */
export async function onlyMarkedChildren(
  ids: readonly string[],
  store: Store,
): Promise<MarkedChild[]> {
  if (ids.length === 0) return [];
  const [deviceId, children] = await Promise.all([store.deviceId(), readChildren(ids, store)]);
  return children.flatMap(child => {
    const parts = onlyMarked(child, deviceId);
    return parts.length > 0 ? { child, parts } : [];
  });
}

async function readChildren(ids: readonly string[], store: Store): Promise<Student[]> {
  const named = new Set(ids);
  try {
    return await store.students.query({}, child => named.has(child.student_id));
  } catch {
    // One that can't be read may have changed in any way.
    const read = ids.map(id => store.students.get(id).catch(() => undefined));
    return (await Promise.all(read)).flatMap(child => child ?? []);
  }
}
