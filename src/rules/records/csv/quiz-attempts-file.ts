/*
 * Turns quiz answers into the rows and columns of the quiz attempts CSV. Removed attempts are
 * dropped first, then those outside the date range, and what is left is joined to the children and
 * sorted. A row keeps the whole attempt next to its child, so the columns pick their cells from it
 * later and the sort can use fields such as created_at that have no column.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import {
  effectiveRating,
  type QuizAttempt,
  withoutRemoved,
} from '../../assessment/sounds/quiz-attempt.ts';
import { seatLabelOrNull } from '../../model/seats.ts';
import type { Student } from '../../model/student.ts';
import { type DateRange, inDateRange } from '../date-range.ts';
import {
  byCodeOfChild,
  type ChildRow,
  codeColumn,
  NAME_COLUMN,
  withChildren,
} from './child-columns.ts';
import { type ColumnOf, column, listCell } from './csv-file.ts';

interface Row extends ChildRow {
  record: QuizAttempt;
}

/**
 * The map has to be keyed by student_id, as buildCsvFiles makes it.
 */
export function quizAttemptRows(
  attempts: readonly QuizAttempt[],
  childrenById: ReadonlyMap<string, Student>,
  range: DateRange,
): Row[] {
  // Dates are compared as text with both ends included, which works because they are written
  // YYYY-MM-DD. With from 2026-01-10 and to null, an answer on 2026-01-10 stays and one on
  // 2026-01-09 goes.
  const answered = withoutRemoved(attempts).filter(({ answered_on }) =>
    inDateRange(answered_on, range),
  );
  // A comparison that gives 0 passes on to the next: date, then child code, then creation time,
  // then id. The id settles the last ties, so the same answers come out in the same order however
  // they were stored.
  return withChildren(answered, childrenById).sort(
    (a, b) =>
      compareCodeUnits(a.record.answered_on, b.record.answered_on) ||
      byCodeOfChild(a, b) ||
      compareCodeUnits(a.record.created_at, b.record.created_at) ||
      compareCodeUnits(a.record.attempt_id, b.record.attempt_id),
  );
}

/**
 * The rating and counted_as columns differ on purpose: the first is the tap as recorded, the
 * second goes through effectiveRating. A NEEDS_SUPPORT tap with nothing but accent marks reads
 * NEEDS_SUPPORT in one and INDEPENDENT in the other.
 */
export const QUIZ_ATTEMPT_COLUMNS: readonly ColumnOf<Row>[] = [
  column(
    'attempt_id',
    ({ record }) => record.attempt_id,
    'Unique id of the answer (to find duplicates).',
  ),
  codeColumn(),
  NAME_COLUMN,
  column('answered_on', ({ record }) => record.answered_on, 'Date of the session (YYYY-MM-DD).'),
  column('week_number', ({ record }) => record.week_number, 'Club week.'),
  column(
    'source',
    ({ record }) => record.source,
    'QUIZ (end-of-lesson quiz) or CALL (child called on during the lesson).',
  ),
  column(
    'lesson',
    ({ record }) => record.lesson_id,
    'Lesson unit, e.g. G1W2 (empty if there was no lesson pack).',
  ),
  column(
    'quiz_item_id',
    ({ record }) => record.quiz_item_id,
    'Which quiz question (empty when the child was called on without a question).',
  ),
  column(
    'skill_id',
    ({ record }) => record.skill_id,
    'Skill checked, e.g. PHONEME_sh (a sound), BLEND_CVC (blending), CODA_ND (end sounds), TRICKY_THE.',
  ),
  column(
    'quiz_context',
    ({ record }) => record.quiz_context,
    'Days since the skill was last taught: SAME_DAY_LEARN (0), REVIEW_SHORT (1–6), REVIEW_7D (7–13), REVIEW_14D_PLUS (14 or more).',
  ),
  column(
    'days_since_taught',
    ({ record }) => record.days_since_last_taught,
    'Days since the skill was last taught (0 if never taught before that day).',
  ),
  column(
    'transfer_item',
    ({ record }) => record.is_transfer_item,
    'TRUE if the word was new to the child (a changed or made-up word).',
  ),
  column(
    'rating',
    ({ record }) => record.rating,
    'What the teacher tapped: INDEPENDENT, WITH_PROMPT or NEEDS_SUPPORT.',
  ),
  column(
    'counted_as',
    ({ record }) => effectiveRating(record),
    'How it counts: NEEDS_SUPPORT with only accent marks counts as INDEPENDENT.',
  ),
  column(
    'accent_tags',
    ({ record }) => listCell(record.exempt_tags),
    'Accent marks (counted correct), separated by “;”.',
  ),
  column(
    'error_tags',
    ({ record }) => listCell(record.error_tags),
    'Error marks, separated by “;”.',
  ),
  column(
    'rater_seat',
    ({ record }) => seatLabelOrNull(record.rater_seat),
    'Which teacher seat scored it: A1, A2 or A3.',
  ),
];
