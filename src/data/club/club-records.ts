import type { Seat } from '../../rules/model/club-constants.ts';
import { getStore, type Store } from '../../store/store.ts';

/** A club's class sessions and children, read side by side. */
export async function loadSessionsAndStudents(clubId: string, store: Store = getStore()) {
  const [sessions, students] = await Promise.all([
    store.classSessions.query({ cohort_id: clubId }),
    store.students.query({ cohort_id: clubId }),
  ]);
  return { sessions, students };
}

/** Everything that shows what a club's children can do, read side by side. */
export async function loadClubEvidence(clubId: string) {
  const store = getStore();
  const ofClub = { cohort_id: clubId };
  const [assessments, quiz_attempts, diagnostics, live_observations] = await Promise.all([
    store.assessments.query(ofClub),
    store.quizAttempts.query(ofClub),
    store.diagnostics.query(ofClub),
    store.liveObservations.query(ofClub),
  ]);
  return { assessments, quiz_attempts, diagnostics, live_observations };
}

export interface SeatTeacher {
  teacher_id: string;
  display_name: string;
}

/** Who sits where, by the profiles of this device. */
export async function seatTeachers(store: Store = getStore()): Promise<Map<Seat, SeatTeacher>> {
  const bySeat = new Map<Seat, SeatTeacher>();
  for (const { seat, teacher_id, display_name } of await store.listTeachersForLogin()) {
    if (seat) bySeat.set(seat, { teacher_id, display_name });
  }
  return bySeat;
}
