import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Scoring } from './use-scoring.ts';

/** What both ways of scoring work with. */
export interface ScorePanelProps {
  sessionId: string;
  /** The whole club's. */
  students: readonly Student[];
  /** The children who can be called. */
  present: readonly Student[];
  /** The group whose children they are. */
  listed: string;
  /** The scores of this session. */
  attempts: readonly QuizAttempt[];
  scoring: Scoring;
}

export const NOTHING_SAVED = 'Nothing saved: no marks were chosen.';
