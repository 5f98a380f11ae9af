import { loadClub } from '../../data/load-club.ts';
import { loadDeviceFacts } from '../../data/this-device.ts';
import { session } from '../session/session.ts';
import { deviceInClub, followsAnotherDevice, followsByClubAlone } from './other-device.ts';

let asked: Promise<boolean> | null = null;

/**
 * For pages that show no sessions: whether another device as a rule has more than this one. Several parts of
 * a page ask at once, and the sessions take long to read.
 */
export function loadIsFollowing(): Promise<boolean> {
  asked ??= isFollowing().finally(() => {
    asked = null;
  });
  return asked;
}

async function isFollowing(): Promise<boolean> {
  const { cohort: club } = session;
  if (!club) return false;
  const device = deviceInClub(club, { ...(await loadDeviceFacts()), sessions: [] });
  const isKnown = followsByClubAlone(device);
  if (isKnown !== null) return isKnown;
  const { classSessions: sessions } = await loadClub(club.cohort_id, ['classSessions']);
  return followsAnotherDevice({ ...device, sessions });
}
