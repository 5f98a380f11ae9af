import { isEventDriven } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { isTouchDevice } from '../device.ts';
import { type DeviceInClub, followsAnotherDevice } from './other-device.ts';

/**
 * Whether the adults at the laptop move this session on, of which the phone hears only with the next list. The part that
 * its own copy stands at, also after somebody has turned pages here, is not the one that is on.
 */
export function onlyLooksAhead(
  device: DeviceInClub,
  { timeline_run: run, ended_at }: Pick<ClassSession, 'timeline_run' | 'ended_at'>,
): boolean {
  if (!isTouchDevice() || ended_at || run?.from_laptop === undefined) return false;
  // A run that goes by the clock is at the same part everywhere.
  return isEventDriven(run) && followsAnotherDevice(device);
}
