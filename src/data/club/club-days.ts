/*
 * Reads a club's sessions, children and classes together with the facts of this device, and can
 * later refresh a single session within those records without loading the rest again.
 */
import type { Team } from '../../rules/model/team.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import { type DeviceFacts, loadDeviceFacts } from '../this-device.ts';
import type { SessionsAndStudents } from './save-attendance.ts';

/** What the calendar and the check-in show. */
export interface ClubDayRecords extends SessionsAndStudents, DeviceFacts {
  teams: readonly Team[];
}

export async function loadClubDays(clubId: string): Promise<ClubDayRecords> {
  const [{ classSessions, students, teams }, device] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students', 'teams']),
    loadDeviceFacts(),
  ]);
  return { sessions: classSessions, students, teams, ...device };
}

/** The records with one session read again. */
export async function reloadSession(
  known: ClubDayRecords,
  sessionId: string,
): Promise<ClubDayRecords> {
  const stored = await getStore().classSessions.get(sessionId);
  if (!stored) return known;
  // Swapped in place, so the order stays. A session that isn't among the known ones is not added,
  // and one gone from the store stays as it was.
  const sessions = known.sessions.map(held =>
    held.class_session_id === sessionId ? stored : held,
  );
  return { ...known, sessions };
}
