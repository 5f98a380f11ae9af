import { isEventDriven } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { isTouchDevice } from '../device.ts';
import { preference } from '../preference.ts';
import { type DeviceInClub, followsAnotherDevice } from './other-device.ts';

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
  // In a club without a laptop another phone may lead. An earlier version's run doesn't tell which.
  if (run.led_by) return run.led_by !== device.deviceId;
  if (run.from_laptop === undefined && updated_by_device === device.deviceId) return false;
  return followsAnotherDevice(device);
}
