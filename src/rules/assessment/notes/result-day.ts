import { localDateOf } from '../../../base/dates.ts';

/**
 * When a check happened, always within its day. Records are stamped later too, when an adult adds a note
 * to an old check or types in a paper sheet; and those of the demo club are all stamped on its first day.
 */
export function resultTime(assessedOn: string, stamp: string): string {
  // So it is nearly always, and a club has thousands of scores.
  if (localDateOf(stamp) === assessedOn) return stamp;
  const startOfDay = new Date(`${assessedOn}T00:00:00.000`).toISOString();
  const endOfDay = new Date(`${assessedOn}T23:59:59.999`).toISOString();
  if (stamp < startOfDay) return startOfDay;
  return stamp > endOfDay ? endOfDay : stamp;
}

/** Whether a check of this day can answer something noted at that time. */
export function isOnOrAfterDayOf(assessedOn: string, notedAt: string): boolean {
  return assessedOn >= (localDateOf(notedAt) ?? '');
}
