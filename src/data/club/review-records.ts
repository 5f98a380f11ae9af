import { type QuizAttempt, withoutRemoved } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { ClassesData } from '../../rules/club/figures/classes-overview.ts';
import { type MoveUpLine, moveUpLines } from '../../rules/club/move-up/move-up-lines.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore } from '../../store/store.ts';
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

/** The scores that were given in class on a session's day. */
export async function loadScoresOfDay({
  cohort_id,
  week_number,
  session_date,
}: ClassSession): Promise<QuizAttempt[]> {
  // The week comes first, as the table is looked up by it: the scores of all weeks are thousands.
  const ofDay = { week_number, cohort_id, answered_on: session_date };
  return withoutRemoved(await getStore().queryRecords('quizAttempts', ofDay));
}
