/*
 * Fetches the club's diagnostics from the store and joins them with the children and assessments
 * that the caller already holds.
 */
import type { Assessment } from '../../assessment/engine/placement/assessment-record.ts';
import { getStore } from '../../store/store.ts';
import type { Student } from '../rules/children/student.ts';
import { type MoveUpLine, moveUpLines } from '../rules/move-up/move-up-lines.ts';

/** The evidence lines of the session review, by child. */
export async function loadMoveUpLines(
  clubId: string,
  children: readonly Student[],
  assessments: readonly Assessment[],
): Promise<Map<string, MoveUpLine>> {
  // The query covers the whole club and not just `children`; picking what belongs to each child is
  // left to `moveUpLines`.
  const checks = await getStore().diagnostics.query({ cohort_id: clubId });
  return moveUpLines(children, assessments, checks);
}
