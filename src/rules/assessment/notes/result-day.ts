import { localDateOf } from '../../../base/dates.ts';

/**
 * When a check happened, at the latest at the end of its day. Records are stamped later too: when an
 * adult adds a note to an old check, or types in a paper sheet.
 */
export function resultTime(assessedOn: string, stamp: string): string {
  const endOfDay = new Date(`${assessedOn}T23:59:59.999`).toISOString();
  return stamp > endOfDay ? endOfDay : stamp;
}

/** Whether a check of this day can answer something noted at that time. */
export function isOnOrAfterDayOf(assessedOn: string, notedAt: string): boolean {
  return assessedOn >= (localDateOf(notedAt) ?? '');
}
