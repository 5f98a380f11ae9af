/*
 * Reads side by side what the club screen needs and shapes it into one object, and also looks up
 * single sessions. Sessions and students are required: if they can't be read, the load fails.
 * Notes, teams, the device record and the teachers each have a fallback of their own.
 */
import { hasTrigger } from '../../rules/assessment/notes/triggers.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { homeDailyCap } from '../../rules/model/device-defaults.ts';
import type { ClubScreenRecords } from '../../rules/screen/club/club-day.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadNextStepPlans } from '../assessment/skill-records.ts';
import { loadClub } from '../load-club.ts';

/** Without plans, classes, class notes or the device record the screen shows less, but goes on. */
export async function loadClubRecords(
  clubId: string,
  store: Store = getStore(),
): Promise<ClubScreenRecords> {
  const ofClub = { cohort_id: clubId };
  // The notes have a loadClub call of their own. In one call with the sessions and students, a
  // damaged note would either fail the required tables too or, with the catch, hide their failure.
  const [{ classSessions, students }, { liveObservations }, plans, teams, device, teachers] =
    await Promise.all([
      loadClub(clubId, ['classSessions', 'students'], store),
      loadClub(clubId, ['liveObservations'], store).catch(() => ({ liveObservations: [] })),
      loadNextStepPlans(clubId, store),
      store.queryRecords('teams', ofClub).catch(() => []),
      store.getDevice().catch(() => undefined),
      store.listTeachersForLogin().catch(() => []),
    ]);
  // Without a device record both homeCap and deviceId are undefined, so no cap is worked out from
  // a missing record.
  return {
    sessions: classSessions,
    students,
    observations: liveObservations.filter(hasTrigger),
    plans,
    teams,
    homeCap: device ? homeDailyCap(device) : undefined,
    deviceId: device?.device_id,
    teachers,
  };
}

export async function loadClassSession(sessionId: string): Promise<ClassSession | null> {
  return (await getStore().classSessions.get(sessionId)) ?? null;
}
