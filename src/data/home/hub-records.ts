import { sortLiveTeams } from '../../rules/model/team.ts';
import { ensureTeams } from '../club/teams.ts';
import { loadClub } from '../load-club.ts';
import { loadDeviceDefaults } from '../settings/device-defaults.ts';
import { loadDeviceFacts } from '../this-device.ts';

export type HubRecords = Awaited<ReturnType<typeof loadHubRecords>>;

export async function loadHubRecords(clubId: string) {
  await ensureTeams(clubId);
  const [{ classSessions, students, teams }, defaults, device] = await Promise.all([
    loadClub(clubId, ['classSessions', 'students', 'teams']),
    loadDeviceDefaults(),
    loadDeviceFacts(),
  ]);
  return {
    ...device,
    sessions: classSessions,
    students,
    teams: sortLiveTeams(teams),
    cap: defaults.home_daily_cap_min,
  };
}
