import { loadClub } from '../../data/load-club.ts';
import { loadDeviceFacts } from '../../data/this-device.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { isTouchDevice } from '../device.ts';
import { session } from '../session/session.ts';
import { opensToLookAhead } from './looks-ahead.ts';
import {
  type DeviceInClub,
  deviceInClub,
  followsAnotherDevice,
  followsByClubAlone,
  isPhoneForLaptop,
  mayBePhoneForLaptop,
} from './other-device.ts';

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
  return followsAnotherDevice(await withSessions(device));
}

/**
 * For what a device does that has all of the club's records: the laptop, or a phone in its place. `merged` are the
 * sessions that a merge is about to leave: they may be the first to tell of a laptop.
 */
export async function loadHasAllRecords(merged?: readonly ClassSession[]): Promise<boolean> {
  if (!isTouchDevice()) return true;
  const { cohort: club } = session;
  if (!club) return false;
  const device = deviceInClub(club, { ...(await loadDeviceFacts()), sessions: [] });
  if (!mayBePhoneForLaptop(device)) return false;
  return isPhoneForLaptop(merged ? { ...device, sessions: merged } : await withSessions(device));
}

/** `opensToLookAhead` for a page that has read the sessions. */
export async function loadOpensToLookAhead(
  opened: ClassSession,
  sessions: readonly ClassSession[],
): Promise<boolean> {
  const { cohort: club } = session;
  if (!club || !isTouchDevice()) return false;
  return opensToLookAhead(deviceInClub(club, { ...(await loadDeviceFacts()), sessions }), opened);
}

async function withSessions(device: DeviceInClub): Promise<DeviceInClub> {
  const { classSessions } = await loadClub(device.club.cohort_id, ['classSessions']);
  return { ...device, sessions: classSessions };
}
