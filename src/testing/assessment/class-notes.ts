/*
 * Makes notes and quiz attempts for tests from fixed defaults. A note goes through the real
 * `buildObservations`, so its derived fields follow from the input and context, whereas an attempt
 * is a plain literal whose id and times follow from its date.
 */
import { buildObservations } from '../../rules/assessment/notes/new-observations.ts';
import type {
  LiveObservation,
  NoteContext,
  NoteInput,
} from '../../rules/assessment/notes/observations.ts';
import type { QuizAttempt } from '../../rules/assessment/sounds/quiz-attempt.ts';

/** A note about `child-1` in the session of week 2, a plain suspected gap unless told otherwise. */
export function aNote(
  { id = 'note-1', ...fields }: Partial<LiveObservation> = {},
  input: Partial<NoteInput> = {},
  context: Partial<NoteContext> = {},
): LiveObservation {
  // Just the first note is kept, even if `input` names several children.
  const [note] = buildObservations(
    {
      student_ids: ['child-1'],
      signal: 'SUSPECTED_GAP',
      tags: [],
      note: null,
      trigger: { type: 'NONE' },
      ...input,
    },
    {
      cohort_id: 'club-1',
      session_id: 'session-1',
      week_number: 2,
      lessonOf: () => null,
      block: null,
      observer_teacher_id: 'teacher-1',
      device_id: 'device-1',
      now: '2026-01-17T10:00:00.000Z',
      ...context,
    },
    [id],
  );
  // These replace built values without passing through the rules; use `input` or `context` where
  // derived fields should follow.
  return { ...note!, ...fields };
}

/** A child gives the sound s on its own, a week after it was taught. */
export function anAttempt(fields: Partial<QuizAttempt> = {}): QuizAttempt {
  // The date is part of the id, so attempts on different days differ: the default is
  // `attempt-s-2026-01-17`.
  const answered_on = fields.answered_on ?? '2026-01-17';
  const created_at = `${answered_on}T10:00:00.000Z`;
  return {
    attempt_id: `attempt-${fields.skill_id ?? 's'}-${answered_on}`,
    cohort_id: 'club-1',
    class_session_id: 'session-1',
    lesson_id: null,
    quiz_item_id: null,
    student_id: 'child-1',
    skill_id: 'PHONEME_s',
    quiz_context: 'REVIEW_7D',
    days_since_last_taught: 7,
    is_transfer_item: false,
    rating: 'INDEPENDENT',
    created_at,
    rater_seat: 'T1',
    source: 'CALL',
    week_number: 2,
    answered_on,
    updated_at: created_at,
    updated_by_device: 'device-1',
    ...fields,
  };
}
