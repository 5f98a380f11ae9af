import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { isCanonicallyEqual } from '../../../rules/sync/merge/canonical-json.ts';
import { hasLaterEdits } from '../../../rules/sync/merge/later-edits.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { markBundleExported } from '../bundles.ts';

/**
 * How many children the laptop's list lacks or has in an older version, whoever changed them: a laptop that
 * was lost starts again with last week's backup. A Sync sends results only, so these wait for an export.
 * A move up that was decided here reaches the laptop with the results, where the child then has an earlier
 * stamp: such a child no longer waits.
 */
export async function settleUnsentChildren(
  list: SyncBundle,
  store: Store = getStore(),
): Promise<number> {
  const { cohort_id, students = [] } = list;
  const listed = new Map(students.map(child => [child.student_id, child]));
  const children = await store.students.query({ cohort_id });
  const newer = children.filter(child => {
    const onLaptop = listed.get(child.student_id);
    return !onLaptop || hasLaterEdits(child, onLaptop);
  });
  const alike = newer.filter(child => {
    const onLaptop = listed.get(child.student_id);
    if (!onLaptop) return false;
    const { updated_at, updated_by_device, last_edits } = onLaptop;
    return isCanonicallyEqual({ ...child, updated_at, updated_by_device, last_edits }, onLaptop);
  });
  if (alike.length > 0) {
    const { v, kind, from_device, created_at } = list;
    const sent = { v, kind, cohort_id, from_device, created_at, tombstones: [], students: alike };
    await markBundleExported(sent, store);
  }
  return newer.length - alike.length;
}
