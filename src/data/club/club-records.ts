import { withoutRemoved } from '../../rules/assessment/sounds/quiz-attempt.ts';
import type { Evidence } from '../../rules/club/children/evidence.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import type { UnexportedEntry } from '../../store/export-marks.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { loadDeviceFacts } from '../this-device.ts';

/** A club's class sessions and children, read side by side. */
export async function loadSessionsAndStudents(clubId: string, store: Store = getStore()) {
  const { classSessions, students } = await loadClub(clubId, ['classSessions', 'students'], store);
  return { sessions: classSessions, students };
}

/** The same with the classes, without which the buddies still get their pairs, and the facts of this device. */
export async function loadBuddyRecords(clubId: string) {
  const [records, { teams }, device] = await Promise.all([
    loadSessionsAndStudents(clubId),
    loadClub(clubId, ['teams']).catch(() => ({ teams: [] })),
    loadDeviceFacts(),
  ]);
  return { ...records, teams, ...device };
}

/** The club's sessions and the children's records that can name one, read side by side. */
export async function loadClubEvidence(clubId: string) {
  const { classSessions, quizAttempts, liveObservations, ...rest } = await loadClub(clubId, [
    'classSessions',
    'assessments',
    'quizAttempts',
    'diagnostics',
    'liveObservations',
  ]);
  const quiz_attempts = withoutRemoved(quizAttempts);
  return {
    ...rest,
    sessions: classSessions,
    quiz_attempts,
    live_observations: liveObservations,
  };
}

/** What shows how a club's children read, and what is planned for them. */
export async function loadEvidence(clubId: string): Promise<Evidence> {
  const tables = ['assessments', 'diagnostics', 'nextStepPlans', 'liveObservations'] as const;
  const { assessments, diagnostics, nextStepPlans, liveObservations } = await loadClub(
    clubId,
    tables,
  );
  return { assessments, checks: diagnostics, plans: nextStepPlans, notes: liveObservations };
}

/** How many records of this device no other device or backup has yet in full. */
export function loadUnexported(): Promise<readonly UnexportedEntry[]> {
  return getStore().listUnexported();
}

export function loadUnexportedCount(): Promise<number> {
  return getStore().unexportedCount();
}

interface SeatTeacher {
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
