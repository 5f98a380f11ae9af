import { recountAbsences } from '../../rules/club/sessions/attendance.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { WriteOp } from '../../store/write-ops.ts';
import { clearAbsentCatchUpFlags } from '../assessment/queue-data.ts';
import { loadSessionsAndStudents } from './club-records.ts';

type DeletedSession = Pick<ClassSession, 'class_session_id' | 'cohort_id'>;

/**
 * Deletes a session, for the other devices too, and counts the weeks absent again without it: a
 * session made by mistake must not keep a child on the list of families to call.
 */
export async function deleteSession(
  session: DeletedSession,
  store: Store = getStore(),
): Promise<void> {
  const { class_session_id, cohort_id } = session;
  // In one write: nobody could delete the session once more if the device went off in between.
  await store.deleteClassSession(class_session_id, () => changesWithout(session, store));
  try {
    // Nor must its list keep a child waiting for an assessment.
    await clearAbsentCatchUpFlags(cohort_id, store);
  } catch (error) {
    // The session is gone all the same, and a child on its list waits until it is assessed.
    console.error('Could not bring the children up to date after a deleted session', error);
  }
}

async function changesWithout(
  { class_session_id, cohort_id }: DeletedSession,
  store: Store,
): Promise<WriteOp[]> {
  try {
    const { sessions, students } = await loadSessionsAndStudents(cohort_id, store);
    const others = sessions.filter(other => other.class_session_id !== class_session_id);
    const known = { students, class_sessions: sessions };
    return recountAbsences(students, others, known).map(put => ({
      table: 'students',
      put,
      keepStamp: true,
      derived: true,
    }));
  } catch (error) {
    // A record that can't be read must not keep the session; the next check-in counts again.
    console.error('Could not count the weeks absent without a deleted session', error);
    return [];
  }
}
