import { loadClub } from '../../data/load-club.ts';
import { loadDeviceFacts } from '../../data/this-device.ts';
import { session } from '../session/session.ts';
import { deviceInClub, followsAnotherDevice } from './other-device.ts';

/** For pages that show no sessions: whether another device as a rule has more than this one. */
export async function loadIsFollowing(): Promise<boolean> {
  const { cohort: club } = session;
  if (!club) return false;
  const [device, { classSessions }] = await Promise.all([
    loadDeviceFacts(),
    loadClub(club.cohort_id, ['classSessions']),
  ]);
  return followsAnotherDevice(deviceInClub(club, { ...device, sessions: classSessions }));
}
