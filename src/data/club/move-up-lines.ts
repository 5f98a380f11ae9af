/*
 * Fetches the club's diagnostics and combines them with the children and assessments that the
 * caller already holds. Only the diagnostics are read here, so the lines are as current as the
 * lists passed in.
 */
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { type MoveUpLine, moveUpLines } from '../../rules/club/move-up/move-up-lines.ts';
import type { Student } from '../../rules/model/student.ts';
import { loadClub } from '../load-club.ts';

/** The evidence lines of the session review, by child. */
export async function loadMoveUpLines(
  clubId: string,
  children: readonly Student[],
  assessments: readonly Assessment[],
): Promise<Map<string, MoveUpLine>> {
  const { diagnostics } = await loadClub(clubId, ['diagnostics']);
  return moveUpLines(children, assessments, diagnostics);
}
