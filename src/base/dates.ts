import { twoDigits } from './figure-text.ts';

const MS_PER_DAY = 86_400_000;
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** The calendar date (`YYYY-MM-DD`) that the clock on the wall shows. */
export function localDate(date: Date = new Date()): string {
  return calendarDate(date.getFullYear(), date.getMonth() + 1, date.getDate());
}

/** The local calendar date of a timestamp, or null when it can't be read. */
export function localDateOf(iso: string): string | null {
  const date = new Date(iso);
  return Number.isNaN(date.getTime()) ? null : localDate(date);
}

/** No club has records from before 2026: a clock of an earlier year has lost its time, whatever an adult says. */
export function hasLostTime(clock: string): boolean {
  return clock < '2026';
}

export function nowIso(): string {
  return new Date().toISOString();
}

/** A calendar date as people read it: `7 Mar 2026`. */
export function formatDate(date: string): string {
  const [year, month, day] = date.split('-');
  return `${Number(day)} ${MONTHS[Number(month) - 1] ?? '?'} ${year}`;
}

/** Day and month: `7 Mar`. */
export function shortDay(date: string): string {
  return formatDate(date).split(' ').slice(0, 2).join(' ');
}

/** The local time of an instant: `09:05`. */
export function timeOfDay(at: string): string {
  const time = new Date(at);
  if (Number.isNaN(time.getTime())) return at;
  return [time.getHours(), time.getMinutes()].map(twoDigits).join(':');
}

export function ceilSeconds(ms: number): number {
  return Math.ceil(ms / 1000);
}

/** Whole days since 1970-01-01. Counting days keeps time zones and summer time out of every sum. */
export function dayNumberOf(date: string): number {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(date)) throw new RangeError(`not a YYYY-MM-DD date: ${date}`);
  // Without a time of day, a date is read as one of UTC.
  const start = new Date(date);
  // Engines roll some impossible dates over into the next month.
  if (start.getUTCDate() !== Number(date.slice(-2))) throw new RangeError(`no such date: ${date}`);
  return start.getTime() / MS_PER_DAY;
}

export function isCalendarDate(value: string): boolean {
  try {
    dayNumberOf(value);
    return true;
  } catch {
    return false;
  }
}

export function dateOfDay(day: number): string {
  const date = new Date(day * MS_PER_DAY);
  return calendarDate(date.getUTCFullYear(), date.getUTCMonth() + 1, date.getUTCDate());
}

/** The same time of day `days` later, or earlier where these are negative. */
export function daysLater(at: string, days: number): string {
  return new Date(Date.parse(at) + days * MS_PER_DAY).toISOString();
}

/** Weeks run from Monday to Sunday. */
export const WEEKDAY_NAMES = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'] as const;

/** 0 for Monday to 6 for Sunday; day 0 was a Thursday. */
export function weekdayIndex(day: number): number {
  return (((day + 3) % 7) + 7) % 7;
}

function calendarDate(year: number, month: number, day: number): string {
  return `${String(year).padStart(4, '0')}-${twoDigits(month)}-${twoDigits(day)}`;
}
