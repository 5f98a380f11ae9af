/*
 * Builds the stored record of one rating that a teacher gives a child. The score says what was
 * rated, the stamp gives ids and time, and `quizContextFor` works out from the sessions how the
 * skill stands for this child. Nothing is saved here.
 */
import type { QuizAttempt } from '../../assessment/sounds/quiz-attempt.ts';
import { quizContextFor, type SessionSkillsOf } from '../../assessment/sounds/week-skills.ts';
import type { QuizItem } from '../../lessons/records/quiz-items.ts';
import type { ClassSession } from '../../model/class-session.ts';
import {
  ACCENT_TAGS,
  DECODING_TAGS,
  type IndependenceLevel,
  type Seat,
} from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';

/** What a teacher gives one child. */
export interface Score {
  readonly session: ClassSession;
  readonly skill_id: string;
  /** The unit of the week's lesson record. */
  readonly lesson_id: string | null;
  /** Null when the child was called on without a question. */
  readonly item: Pick<QuizItem, 'quiz_item_id' | 'is_transfer_item'> | null;
  readonly rating: IndependenceLevel;
  readonly tags: readonly string[];
  readonly rater_seat: Seat | null;
}

/**
 * Passed in rather than made here, so the same input gives the same record.
 */
export interface AttemptStamp {
  readonly attempt_id: string;
  readonly cohort_id: string;
  readonly now: string;
  readonly device_id: string;
}

export function buildQuizAttempt(
  score: Score & AttemptStamp,
  child: Pick<Student, 'student_id' | 'current_group'>,
  sessions: readonly ClassSession[],
  skillsOf: SessionSkillsOf,
): QuizAttempt {
  const { session, skill_id, item, tags, now } = score;
  // Counted from the date of the session, not from `now`, so a rating entered later keeps its
  // context; `answered_on` follows the same rule.
  const timing = quizContextFor(child, skill_id, session.session_date, sessions, skillsOf);
  // Tags are split into two lists, in the order of the constants. A tag found in neither constant
  // is dropped, and an empty list leaves its field out of the record altogether.
  const exempt_tags = ACCENT_TAGS.filter(tag => tags.includes(tag));
  const error_tags = DECODING_TAGS.filter(tag => tags.includes(tag));
  return {
    attempt_id: score.attempt_id,
    cohort_id: score.cohort_id,
    class_session_id: session.class_session_id,
    lesson_id: score.lesson_id,
    quiz_item_id: item?.quiz_item_id ?? null,
    student_id: child.student_id,
    skill_id,
    quiz_context: timing.quiz_context,
    days_since_last_taught: timing.days_since_last_taught,
    is_transfer_item: item?.is_transfer_item ?? false,
    rating: score.rating,
    ...(exempt_tags.length > 0 && { exempt_tags }),
    ...(error_tags.length > 0 && { error_tags }),
    created_at: now,
    rater_seat: score.rater_seat,
    source: item ? 'QUIZ' : 'CALL',
    week_number: session.week_number,
    answered_on: session.session_date,
    updated_at: now,
    updated_by_device: score.device_id,
  };
}
