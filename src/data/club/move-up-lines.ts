import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { type MoveUpLine, moveUpLines } from '../../rules/club/move-up/move-up-lines.ts';
import type { Student } from '../../rules/model/student.ts';
import { getStore } from '../../store/store.ts';

/** The evidence lines of the session review, by child. */
export async function loadMoveUpLines(
  clubId: string,
  children: readonly Student[],
  assessments: readonly Assessment[],
): Promise<Map<string, MoveUpLine>> {
  const checks = await getStore().diagnostics.query({ cohort_id: clubId });
  return moveUpLines(children, assessments, checks);
}
