import { type MarkedPart, onlyMarked } from '../../../rules/sync/merge/child-marks.ts';
import type { Store } from '../../../store/store.ts';

export interface MarkedChild {
  student_id: string;
  updated_at: string;
  parts: readonly MarkedPart[];
}

/** Of the named children, those of whom the results bring all that adults have changed here. */
export async function onlyMarkedChildren(
  ids: readonly string[],
  store: Store,
): Promise<MarkedChild[]> {
  const deviceId = await store.deviceId();
  // One that can't be read may have changed in any way.
  const children = await Promise.all(ids.map(id => store.students.get(id).catch(() => undefined)));
  return children.flatMap(child => {
    const parts = child ? onlyMarked(child, deviceId) : [];
    if (!child || parts.length === 0) return [];
    const { student_id, updated_at } = child;
    return { student_id, updated_at, parts };
  });
}
