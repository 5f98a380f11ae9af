import { groupedBy } from '../../base/grouped-by.ts';
import { withLatestWave } from '../../rules/assessment/big/latest-wave.ts';
import { isFinishedWave } from '../../rules/assessment/big/round-status.ts';
import type { Store } from '../../store/store.ts';
import { updateDerivedFields } from '../club/students.ts';

const told = new WeakSet<Store>();

/**
 * Children stored by an older version don't tell of their latest big assessment, and a phone with their list
 * would hold the same one again. Reads all results, so once for each start of the application.
 */
export async function tellBigAssessments(cohort_id: string, store: Store): Promise<void> {
  if (told.has(store)) return;
  try {
    const held = await store.assessments.query({ cohort_id }, isFinishedWave);
    for (const [id, own] of groupedBy(held, record => record.student_id)) {
      await updateDerivedFields(id, child => withLatestWave(child, own), store);
    }
  } catch (error) {
    if (!store.isUnlocked()) throw error;
    // A damaged result or a full disk must not keep the list from the phones.
    console.error('Could not note the latest big assessments', error);
  }
  told.add(store);
}
