import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { clearAbsentCatchUpFlags } from '../assessment/queue-data.ts';
import { loadSessionsAndStudents } from './club-records.ts';
import { followTaughtDays } from './run-writes.ts';

/**
 * Deletes a session, for the other devices too, and counts the weeks absent again without it: a
 * session made by mistake must not keep a child on the list of families to call.
 */
export async function deleteSession(
  { class_session_id, cohort_id }: Pick<ClassSession, 'class_session_id' | 'cohort_id'>,
  store: Store = getStore(),
): Promise<void> {
  await store.deleteClassSession(class_session_id);
  await followTaughtDays(cohort_id, {}, store);
  try {
    await store.inTurn(async () => {
      const { sessions, students } = await loadSessionsAndStudents(cohort_id, store);
      const children = recomputeAbsenceStreaks(students, sessions);
      await store.students.putMany(children, { keepStamp: true, derived: true });
    });
    // Nor must its list keep a child waiting for an assessment.
    await clearAbsentCatchUpFlags(cohort_id, store);
  } catch (error) {
    // The session is gone all the same; the next check-in counts again.
    console.error('Could not bring the children up to date after a deleted session', error);
  }
}
