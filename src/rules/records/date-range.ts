/** Calendar days, both included; null has no limit on that side. */
export interface DateRange {
  readonly from: string | null;
  readonly to: string | null;
}

export const ALL_DATES: DateRange = { from: null, to: null };

/** A record without a date lies outside every range that has a limit. */
export function inDateRange(day: string | null | undefined, { from, to }: DateRange): boolean {
  if (!day) return from === null && to === null;
  return (from === null || day >= from) && (to === null || day <= to);
}

export function isRangeInverted({ from, to }: DateRange): boolean {
  return from !== null && to !== null && from > to;
}
