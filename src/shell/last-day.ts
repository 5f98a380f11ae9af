import { localDate, nowIso } from '../base/dates.ts';
import { isDayBehind } from '../store/confirmed-date.ts';
import { session } from './session/session.ts';

/** Nobody leaves a club for longer, and 2062 in place of 2026 still is a slip. */
const MOST_YEARS_BEHIND = 10;

/**
 * The last day that an adult can type for something that has happened. An old laptop with an empty battery is
 * years behind: there, what a paper says is right, and "today" isn't.
 */
export function lastDayToType(): string {
  const changed = session.cohort?.updated_at ?? '';
  if (!isDayBehind(nowIso(), changed)) return localDate();
  return `${Number(changed.slice(0, 4)) + MOST_YEARS_BEHIND}-12-31`;
}
