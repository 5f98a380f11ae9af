import type { TriggeredObservation } from './triggers.ts';

/** What other devices have to know to ask for the note's check. What was seen stays with the note. */
export function requestOnly(note: TriggeredObservation): TriggeredObservation {
  const { id, cohort_id, student_id, session_id, week_number, observer_teacher_id } = note;
  const { device_id, recorded_at, trigger, updated_at, updated_by_device } = note;
  return {
    id,
    cohort_id,
    student_id,
    session_id,
    week_number,
    lesson_ref: null,
    observer_teacher_id,
    device_id,
    recorded_at,
    signal_type: 'LEARNING_NOTE',
    skill_domains: [],
    tags: [],
    suspected_items: { letters: [], phonemes: [], words: [], grammar: [] },
    trigger,
    updated_at,
    updated_by_device,
  };
}
