import type { Team } from '../../rules/model/team.ts';
import type { LoginEntry } from '../../store/profiles.ts';
import { getStore } from '../../store/store.ts';
import { loadClub } from '../load-club.ts';
import type { SessionsAndStudents } from './save-attendance.ts';

/** What the calendar and the check-in show. */
export interface ClubDayRecords extends SessionsAndStudents {
  teams: readonly Team[];
  /** This device's id, for the stamps of the marks that are made here. */
  device_id: string;
  /** Set where a backup brought the club onto this laptop. */
  restored_club: string | null;
  /** The adults with a profile on this device. */
  teachers: readonly LoginEntry[];
}

export async function loadClubDays(clubId: string): Promise<ClubDayRecords> {
  const [{ classSessions, students, teams }, device, teachers] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students', 'teams']),
    getStore().getDevice(),
    getStore().listTeachersForLogin(),
  ]);
  const { device_id, restored_club = null } = device;
  return { sessions: classSessions, students, teams, device_id, restored_club, teachers };
}

/** The records with one session read again. */
export async function reloadSession(
  known: ClubDayRecords,
  sessionId: string,
): Promise<ClubDayRecords> {
  const stored = await getStore().classSessions.get(sessionId);
  if (!stored) return known;
  const sessions = known.sessions.map(held =>
    held.class_session_id === sessionId ? stored : held,
  );
  return { ...known, sessions };
}
