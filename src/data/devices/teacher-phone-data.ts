import {
  type LiveObservation,
  withoutRemovedNotes,
} from '../../rules/assessment/notes/observations.ts';
import { completeTriggers } from '../../rules/assessment/notes/triggers.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffMode } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadStaffMode } from '../club/staff-mode.ts';
import { loadClub } from '../load-club.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';

export interface TeacherPhoneData extends DeviceFacts {
  students: Student[];
  sessions: ClassSession[];
  observations: LiveObservation[];
  /** Null until `withResults` has read them. */
  placements: Assessment[] | null;
  teams: Team[];
  /** For how many adults a session without a plan is. */
  staffMode: StaffMode;
}

export async function loadTeacherPhoneData(
  clubId: string,
  store: Store = getStore(),
): Promise<TeacherPhoneData> {
  return withResults(clubId, await loadWithoutResults(clubId, store), store);
}

/** Enough to take notes with, in half the time. */
export async function loadWithoutResults(
  clubId: string,
  store: Store = getStore(),
): Promise<TeacherPhoneData> {
  const [club, device] = await Promise.all([
    loadClub(clubId, ['students', 'classSessions', 'liveObservations', 'teams'], store),
    loadDeviceFacts(store),
  ]);
  const { classSessions: sessions, liveObservations: observations, ...rest } = club;
  const staffMode = await loadStaffMode(sessions, store);
  return { ...rest, ...device, sessions, observations, placements: null, staffMode };
}

/** Also stores as done the checks that have a result by now, wherever it was made. */
export async function withResults(
  clubId: string,
  shown: TeacherPhoneData,
  store: Store = getStore(),
): Promise<TeacherPhoneData> {
  const { assessments, diagnostics } = await loadClub(
    clubId,
    ['assessments', 'diagnostics'],
    store,
  );
  const data = { ...shown, placements: assessments };
  const settled = (notes: readonly LiveObservation[]) =>
    completeTriggers(notes, assessments, diagnostics);
  // What the laptop has done is only shown as done: the note with its result is there.
  const withDoneElsewhere = (now: TeacherPhoneData) =>
    withNotes(now, completeTriggers(now.observations, assessments, diagnostics, now.students));
  const ids = settled(data.observations).map(({ id }) => id);
  if (ids.length === 0) return withDoneElsewhere(data);
  // Read again: while the club was loading, another window may have cancelled or deleted a note.
  return store.inTurn(async () => {
    const found = await Promise.all(ids.map(id => store.liveObservations.get(id)));
    const stored = withoutRemovedNotes(found.filter(note => note !== undefined));
    const done = await store.liveObservations.putMany(settled(stored));
    return withDoneElsewhere(withNotes(withoutNotes(data, ids), [...stored, ...done]));
  });
}

/** Each of these notes in place of its older copy, or added. */
export function withNotes(
  data: TeacherPhoneData,
  notes: readonly LiveObservation[],
): TeacherPhoneData {
  const byId = new Map([...data.observations, ...notes].map(note => [note.id, note]));
  return { ...data, observations: [...byId.values()] };
}

export function withoutNotes(data: TeacherPhoneData, ids: readonly string[]): TeacherPhoneData {
  return { ...data, observations: data.observations.filter(({ id }) => !ids.includes(id)) };
}
