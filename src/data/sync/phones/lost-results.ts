import { daysLater } from '../../../base/dates.ts';
import { isRealAssessment } from '../../../rules/assessment/placement/latest-results.ts';
import { hasLaterResult } from '../../../rules/assessment/placement/newest-result.ts';
import { finishedAt } from '../../../rules/assessment/placement/removed-results.ts';
import type { MergePreview } from '../../../rules/sync/merge/merge-bundle.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { assessmentsWaitAgain } from '../../../store/waiting-again.ts';

/** Many a laptop makes its list for the next club day before it merges the last one's files. */
const DAYS_TO_MERGE = 8;

/**
 * A file of results may be copied and never merged. After the merge of the laptop's list, this phone's own results wait
 * again where the laptop should have them and knows of none as new.
 */
export async function lostResultsWaitAgain(
  { bundle, isFollowing }: Pick<MergePreview, 'bundle' | 'isFollowing'>,
  store: Store = getStore(),
): Promise<void> {
  const { cohort_id, created_at, from_phone, students = [] } = bundle;
  if (!isFollowing || from_phone) return;
  const listed = new Map(students.map(child => [child.student_id, child]));
  const device_id = await store.deviceId();
  const lost = await store.assessments.query({ cohort_id, device_id }, record => {
    const child = listed.get(record.student_id);
    const at = finishedAt(record);
    if (!child || !isRealAssessment(record) || !record.computed_result) return false;
    const isKnown = child.last_assessed_at === at || hasLaterResult(child, record);
    return !isKnown && daysLater(at, DAYS_TO_MERGE) < created_at;
  });
  await assessmentsWaitAgain(store, lost);
}
