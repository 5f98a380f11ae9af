import {
  dateOfDay,
  dayNumberOf,
  isCalendarDate,
  WEEKDAY_NAMES,
  weekdayIndex,
} from '../../base/dates.ts';
import { twoDigits } from '../../base/figure-text.ts';

const MONTH_NAMES = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const;

/** A month is written as its dates begin: `2026-03`. */
export function monthOf(date: string): string {
  return date.slice(0, 7);
}

/** The month of an address, or null when it names none. */
export function parseMonth(text: string | null): string | null {
  return text !== null && isCalendarDate(`${text}-01`) ? text : null;
}

/** `2026-03` as March 2026. */
export function monthTitle(month: string): string {
  return `${nameOf(month)} ${month.slice(0, 4)}`;
}

/** `2026-03` as Mar 2026. */
export function shortMonthTitle(month: string): string {
  return `${nameOf(month).slice(0, 3)} ${month.slice(0, 4)}`;
}

function nameOf(month: string): string {
  return MONTH_NAMES[Number(month.slice(5)) - 1] ?? '?';
}

export function shiftMonth(month: string, by: number): string {
  const months = Number(month.slice(0, 4)) * 12 + Number(month.slice(5)) - 1 + by;
  const year = String(Math.floor(months / 12)).padStart(4, '0');
  return `${year}-${twoDigits((months % 12) + 1)}`;
}

/** The month's dates in rows of seven; null where a row reaches into another month. */
export function weeksOfMonth(month: string): (string | null)[][] {
  const first = dayNumberOf(`${month}-01`);
  const afterLast = dayNumberOf(`${shiftMonth(month, 1)}-01`);
  const weeks = [];
  for (let monday = first - weekdayIndex(first); monday < afterLast; monday += 7) {
    weeks.push(
      daysFrom(monday).map(day => (day < first || day >= afterLast ? null : dateOfDay(day))),
    );
  }
  return weeks;
}

/** The seven dates of the week that holds a date. */
export function weekOf(date: string): string[] {
  const day = dayNumberOf(date);
  return daysFrom(day - weekdayIndex(day)).map(dateOfDay);
}

export function shiftWeeks(date: string, by: number): string {
  return dateOfDay(dayNumberOf(date) + by * 7);
}

function daysFrom(monday: number): number[] {
  return WEEKDAY_NAMES.map((_, index) => monday + index);
}
