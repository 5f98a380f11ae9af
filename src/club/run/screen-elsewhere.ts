import { isTouchDevice } from '../../shell/device.ts';
import { isMadeHereToday, onlyLooksAhead } from '../../shell/phones/looks-ahead.ts';
import { deviceInClub, followsAnotherDevice } from '../../shell/phones/other-device.ts';
import { session as signIn } from '../../shell/session/session.ts';
import type { RunDay } from './run-day.ts';

/** Whether the results go from here to another device, which merges them. */
export function sendsResults({ records }: RunDay): boolean {
  const { cohort } = signIn;
  return cohort !== null && followsAnotherDevice(deviceInClub(cohort, records));
}

/** Whether another device runs the session, and the pages turned here are for this phone alone. */
export function looksAhead({ records, session }: RunDay): boolean {
  const { cohort } = signIn;
  return cohort !== null && onlyLooksAhead(deviceInClub(cohort, records), session);
}

/** Which other device moves the class on; null where the run doesn't tell. */
export function leaderName({ session }: RunDay): 'laptop' | 'other phone' | null {
  const { from_laptop, led_by } = session.timeline_run ?? {};
  if (led_by) return 'other phone';
  return from_laptop === undefined ? null : 'laptop';
}

export function mayStandIn({ records, session }: RunDay): boolean {
  const { device_id: deviceId, teachers } = records;
  return isMadeHereToday({ deviceId, teachers }, session);
}

/**
 * Whether the class goes by the big screen of another device, of which this phone knows nothing: the plan is here
 * to look ahead. Where the laptop's run has been merged, the page shows that one.
 */
export function isScreenElsewhere(day: RunDay): boolean {
  return isTouchDevice() && !day.session.timeline_run?.from_laptop && sendsResults(day);
}
