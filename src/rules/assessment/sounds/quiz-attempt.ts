import type {
  AccentTag,
  DecodingTag,
  IndependenceLevel,
  Seat,
} from '../../model/club-constants.ts';
import { resultTime } from '../notes/result-day.ts';

/** How long before the score the skill was taught; the 7 and 14 days make it a spaced review. */
export type QuizContext = 'SAME_DAY_LEARN' | 'REVIEW_SHORT' | 'REVIEW_7D' | 'REVIEW_14D_PLUS';

/** One score of one child on one skill, given in class on a teacher's phone (table `quizAttempts`). */
export interface QuizAttempt {
  attempt_id: string;
  cohort_id: string;
  class_session_id: string;
  lesson_id: string | null;
  /** Null when the child was called on without a question. */
  quiz_item_id: string | null;
  student_id: string;
  skill_id: string;
  /** This and the days are as the scoring device knew them. */
  quiz_context: QuizContext;
  days_since_last_taught: number;
  /** The word was new to the child. */
  is_transfer_item: boolean;
  rating: IndependenceLevel;
  exempt_tags?: readonly AccentTag[];
  error_tags?: readonly DecodingTag[];
  created_at: string;
  rater_seat: Seat | null;
  source: 'QUIZ' | 'CALL';
  week_number: number;
  /** The day of the class session, not of the saving. */
  answered_on: string;
  updated_at: string;
  updated_by_device: string;
  /** Since when it counts for nobody: it was another child's. Deleted, it would come back from another device. */
  removed_at?: string;
}

function isRemovedScore({ removed_at }: Pick<QuizAttempt, 'removed_at'>): boolean {
  return removed_at !== undefined;
}

export function withoutRemoved(attempts: readonly QuizAttempt[]): QuizAttempt[] {
  return attempts.filter(attempt => !isRemovedScore(attempt));
}

/** A score that is typed in or put right days later is still of its club day: what the child did since is newer. */
export function answeredAt({
  answered_on,
  created_at,
}: Pick<QuizAttempt, 'answered_on' | 'created_at'>): string {
  return resultTime(answered_on, created_at);
}

export const RATING_LABELS: Readonly<Record<IndependenceLevel, string>> = {
  INDEPENDENT: 'On their own',
  WITH_PROMPT: 'With a hint',
  NEEDS_SUPPORT: 'Needs more help',
};

/** An accent is no error: a child marked down for it alone did it on its own. */
export function effectiveRating({
  rating,
  exempt_tags = [],
  error_tags = [],
}: Pick<QuizAttempt, 'rating' | 'exempt_tags' | 'error_tags'>): IndependenceLevel {
  const isAccentOnly = exempt_tags.length > 0 && error_tags.length === 0;
  return rating === 'NEEDS_SUPPORT' && isAccentOnly ? 'INDEPENDENT' : rating;
}

export function isSpacedReview({ quiz_context }: Pick<QuizAttempt, 'quiz_context'>): boolean {
  return quiz_context === 'REVIEW_7D' || quiz_context === 'REVIEW_14D_PLUS';
}
