import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { getStore } from '../../store/store.ts';

/** How far a child who is ready to move up has come. */
export interface MoveUpPlace {
  /** The child waits for the lead teacher's decision. */
  isWatched: boolean;
  /** The assessment's own class session, else the last one of its week. */
  reviewSessionId: string | null;
}

export async function loadMoveUpPlace(record: Assessment): Promise<MoveUpPlace> {
  const { cohort_id, student_id, week_number, class_session_id } = record;
  const store = getStore();
  const [child, sessions] = await Promise.all([
    store.students.get(student_id),
    store.classSessions.query({ cohort_id, week_number }),
  ]);
  const own = sessions.find(({ class_session_id: id }) => id === class_session_id);
  const [last] = sessions.sort((a, b) => (a.session_date < b.session_date ? 1 : -1));
  return {
    isWatched: child?.active_flags.includes('FLAG_PROMOTION_WATCH') ?? false,
    reviewSessionId: (own ?? last)?.class_session_id ?? null,
  };
}
