import type { Student } from '../../../rules/model/student.ts';
import type { SyncBundle } from '../../../rules/sync/bundle/sync-bundle.ts';
import { isCanonicallyEqual } from '../../../rules/sync/merge/canonical-json.ts';
import { hasMoreThanMarks } from '../../../rules/sync/merge/child-marks.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { markBundleExported } from '../bundles.ts';

/**
 * How many children the laptop's list lacks or has in an older version, whoever changed them: a laptop that
 * was lost starts again with last week's backup. A Sync sends results only, so these wait for an export.
 * Whom the list has as here no longer waits: an export has taken the child there, or a move up decided here came
 * with the results.
 */
export async function settleUnsentChildren(
  list: SyncBundle,
  store: Store = getStore(),
): Promise<number> {
  const { v, kind, cohort_id, from_device, created_at, students = [] } = list;
  const listed = new Map(students.map(child => [child.student_id, child]));
  const children = await store.students.query({ cohort_id });
  const alike = children.filter(child => isAlike(child, listed.get(child.student_id)));
  const sent = { v, kind, cohort_id, from_device, created_at, tombstones: [], students: alike };
  await markBundleExported(sent, store);
  const newer = children.filter(child => {
    const onLaptop = listed.get(child.student_id);
    return !onLaptop || hasMoreThanMarks(child, onLaptop);
  });
  return newer.filter(child => !alike.includes(child)).length;
}

/**
 * After a move up that came with the results, the laptop's copy has an earlier stamp. When each device moved a child
 * into its class doesn't matter once both have it there.
 */
function isAlike(child: Student, onLaptop: Student | undefined): boolean {
  if (!onLaptop) return false;
  const { updated_at, updated_by_device, last_edits, earlier_teams } = onLaptop;
  const stamps = { updated_at, updated_by_device, last_edits, earlier_teams };
  return isCanonicallyEqual({ ...child, ...stamps }, onLaptop);
}
