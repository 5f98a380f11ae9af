import { localDate } from '../base/dates.ts';
import { formatSessionDate } from '../rules/model/session-label.ts';
import { isTouchDevice } from './device.ts';

/** Sessions are found by this date, and nobody notices that it is wrong. */
export function dateHere(): string {
  const device = isTouchDevice() ? 'phone' : 'laptop';
  return `This ${device} says today is ${formatSessionDate(localDate())}.`;
}
