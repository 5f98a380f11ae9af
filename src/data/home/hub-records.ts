/*
 * Loads a club's sessions, students and live teams together with this device's daily limit for
 * home practice, as one record.
 */
import { sortLiveTeams } from '../../rules/model/team.ts';
import { ensureTeams } from '../club/teams.ts';
import { loadClub } from '../load-club.ts';
import { loadDeviceDefaults } from '../settings/device-defaults.ts';

export type HubRecords = Awaited<ReturnType<typeof loadHubRecords>>;

export async function loadHubRecords(clubId: string) {
  // Finished before the load starts, so that the teams read below include what this call puts in
  // place.
  await ensureTeams(clubId);
  const [{ classSessions, students, teams }, defaults] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students', 'teams']),
    loadDeviceDefaults(),
  ]);
  return {
    sessions: classSessions,
    students,
    teams: sortLiveTeams(teams),
    cap: defaults.home_daily_cap_min,
  };
}
