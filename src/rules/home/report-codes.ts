import { dayNumberOf, weekdayIndex } from '../../base/dates.ts';
import { twoDigits } from '../../base/figure-text.ts';
import { CODE_ALPHABET, luhnMod32 } from './home-codes.ts';
import { parseHomeRef } from './home-refs.ts';

/** Sums up a family's week of practice: `W03-C07-0VN`. */
export type ReportCode = string;

export interface PracticeReport {
  /** 1 to 24. */
  week: number;
  /** The child's home reference. */
  ref: string;
  /** Seven characters, Monday first: 1 for a day with practice, else 0. */
  days_completed: string;
}

const DAYS = 7;
const LAST_WEEK = 24;

export function encodeReportCode({ week, ref, days_completed }: PracticeReport): ReportCode {
  if (!Number.isInteger(week) || week < 1 || week > LAST_WEEK) throw new RangeError(`week ${week}`);
  if (parseHomeRef(ref) === null) throw new RangeError(`ref ${ref}`);
  const mask = parseDayMaskText(days_completed);
  if (mask === null) throw new RangeError(`days ${days_completed}`);

  const weekText = twoDigits(week);
  const days = CODE_ALPHABET.charAt(mask >> 5) + CODE_ALPHABET.charAt(mask & 31);
  const values = [...weekText, ...ref.slice(1), ...days].map(char => CODE_ALPHABET.indexOf(char));
  return `W${weekText}-${ref}-${days}${CODE_ALPHABET.charAt(luhnMod32(values))}`;
}

/** The bit of a day in the week of practice that began on `issuedOn`; null outside that week. */
export function weekdayBit(issuedOn: string, date: string): number | null {
  const daysIn = dayNumberOf(date) - dayNumberOf(issuedOn);
  return daysIn >= 0 && daysIn < DAYS ? weekdayIndex(dayNumberOf(date)) : null;
}

/** The days of that week as bits, Monday first. */
export function dayMaskFor(issuedOn: string, dates: readonly string[]): number {
  return dates.reduce((mask, date) => {
    const bit = weekdayBit(issuedOn, date);
    return bit === null ? mask : mask | (1 << bit);
  }, 0);
}

export function dayMaskText(mask: number): string {
  return Array.from({ length: DAYS }, (_, bit) => (mask >> bit) & 1).join('');
}

/** Null for anything but seven characters 0 or 1. */
export function parseDayMaskText(text: string): number | null {
  if (!/^[01]{7}$/.test(text)) return null;
  return [...text].reduce((mask, day, bit) => mask | (Number(day) << bit), 0);
}
