import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { reviewSessionFor } from '../../rules/club/sessions/session-review.ts';
import { getStore } from '../../store/store.ts';

/** How far a child who is ready to move up has come. */
export interface MoveUpPlace {
  /** The child waits for the lead teacher's decision. */
  isWatched: boolean;
  /** The assessment's own class session, else the last one of its week. */
  reviewSessionId: string | null;
}

export async function loadMoveUpPlace(record: Assessment): Promise<MoveUpPlace> {
  const { cohort_id, student_id, week_number } = record;
  const store = getStore();
  const [child, sessions] = await Promise.all([
    store.students.get(student_id),
    store.classSessions.query({ cohort_id, week_number }),
  ]);
  return {
    isWatched: child?.active_flags.includes('FLAG_PROMOTION_WATCH') ?? false,
    reviewSessionId: reviewSessionFor(sessions, record)?.class_session_id ?? null,
  };
}
