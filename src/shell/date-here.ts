import { localDate } from '../base/dates.ts';
import { formatSessionDate } from '../rules/model/session-label.ts';
import { isTouchDevice } from './device.ts';

/** Sessions are found by this date, and nobody notices that it is wrong. */
export function dateHere(): string {
  return `This ${deviceHere()} says today is ${formatSessionDate(localDate())}.`;
}

function deviceHere(): string {
  return isTouchDevice() ? 'phone' : 'laptop';
}
