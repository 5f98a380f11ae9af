import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import { type MoveUpLine, moveUpLines } from '../../rules/club/move-up/move-up-lines.ts';
import { loadClassesData } from './classes-data.ts';

export interface ReviewRecords {
  data: ClassesData;
  /** What speaks for a move up, by child. */
  lines: ReadonlyMap<string, MoveUpLine>;
}

export async function loadReviewRecords(club: { cohort_id: string }): Promise<ReviewRecords> {
  const data = await loadClassesData(club);
  return { data, lines: moveUpLines(data.students, data.assessments, data.diagnostics) };
}
