import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import type { MoveUpLine } from '../../rules/club/move-up/move-up-lines.ts';
import { loadClassesData } from './classes-data.ts';
import { loadMoveUpLines } from './move-up-lines.ts';

export interface ReviewRecords {
  data: ClassesData;
  /** What speaks for a move up, by child. */
  lines: ReadonlyMap<string, MoveUpLine>;
}

/** Both at once: lines that came later would move the buttons below them. */
export async function loadReviewRecords(club: { cohort_id: string }): Promise<ReviewRecords> {
  const data = await loadClassesData(club);
  return { data, lines: await loadMoveUpLines(club.cohort_id, data.students, data.assessments) };
}
