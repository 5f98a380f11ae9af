import { localDate } from '../../base/dates.ts';
import { isOwnSession } from '../../rules/club/sessions/session-adults.ts';
import { isEventDriven } from '../../rules/course/run/is-event-driven.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { isTouchDevice } from '../device.ts';
import { preference } from '../preference.ts';
import { type DeviceInClub, followsAnotherDevice, isPhoneBeside } from './other-device.ts';

/** The part that class notes are stamped with, where an adult has chosen it. */
export const chosenPart = (sessionId: string) =>
  preference(`qv-teacher-block:${sessionId}`, text => text);

/**
 * Whether the adults at another device move this session on, of which the phone hears only with the next list. The part
 * that its own copy stands at, also after somebody has turned pages in the laptop's run here, is not the one that is on.
 */
export function onlyLooksAhead(
  device: DeviceInClub,
  { timeline_run: run, ended_at, updated_by_device }: ClassSession,
): boolean {
  if (!isTouchDevice() || ended_at || !run) return false;
  // A run that goes by the clock is at the same part everywhere.
  if (!isEventDriven(run)) return false;
  if (run.looks_ahead) return true;
  // In a club without a laptop another phone may lead. An earlier version's run doesn't tell which.
  if (run.led_by) return run.led_by !== device.deviceId;
  if (run.from_laptop === undefined && updated_by_device === device.deviceId) return false;
  return followsAnotherDevice(device);
}

/** Whether whoever opens the big screen here only looks ahead: the class goes by another device, until it is taken over. */
export function opensToLookAhead(device: DeviceInClub, session: ClassSession): boolean {
  return isPhoneBeside(device) && !isMadeHereToday(device, session);
}

/**
 * Whether today's session was made here: for a class without the usual device, or only for this phone's marks beside
 * it. Nobody but the adult can tell.
 */
export function isMadeHereToday(
  { deviceId, teachers }: Pick<DeviceInClub, 'deviceId' | 'teachers'>,
  session: ClassSession,
): boolean {
  return session.session_date === localDate() && isOwnSession(session, deviceId, teachers);
}
