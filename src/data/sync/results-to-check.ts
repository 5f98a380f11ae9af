import { groupedBy } from '../../base/grouped-by.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../rules/assessment/placement/latest-results.ts';
import type { Student } from '../../rules/model/student.ts';
import { mayNeedCheck } from '../../rules/sync/bundle/bundled-results.ts';
import type { Store } from '../../store/store.ts';

/** What each key has opened, by child and by its latest result. It goes with the key, once the store is locked. */
const foundBy = new WeakMap<CryptoKey, Map<string, readonly Assessment[]>>();

/** A newer result changes this, and so does one that is taken out. */
const keyOf = ({ student_id, last_assessed_at, removed_results }: Student) =>
  [student_id, last_assessed_at, removed_results].join();

/**
 * All results of the children for whom a check may follow from the latest. They can only be found among everybody's, so
 * that is done once for each such child and result.
 */
export async function loadResultsToCheck(
  students: readonly Student[],
  cohort_id: string,
  store: Store,
): Promise<Assessment[]> {
  const key = store.requireDek();
  const found = foundBy.get(key) ?? new Map<string, readonly Assessment[]>();
  foundBy.set(key, found);
  const toCheck = students.filter(mayNeedCheck);
  const unread = toCheck.filter(child => !found.has(keyOf(child)));
  if (unread.length > 0) {
    const ids = new Set(unread.map(({ student_id }) => student_id));
    const read = await store.assessments
      .query({ cohort_id }, record => ids.has(record.student_id) && isRealAssessment(record))
      .catch(error => {
        // A damaged result must not keep the list from the phones.
        console.error('Could not read which checks follow from results', error);
        return [];
      });
    const results = groupedBy(read, ({ student_id }) => student_id);
    for (const child of unread) found.set(keyOf(child), results.get(child.student_id) ?? []);
  }
  return toCheck.flatMap(child => found.get(keyOf(child)) ?? []);
}

/** After an import: an older result that was still on a phone can show that a child needs a check. */
export function forgetResultsToCheck(store: Store): void {
  if (store.isUnlocked()) foundBy.delete(store.requireDek());
}
