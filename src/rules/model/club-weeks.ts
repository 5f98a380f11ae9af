import { dateOfDay, dayNumberOf, weekdayIndex } from '../../base/dates.ts';
import type { Seat } from './club-constants.ts';

export type DayKind = 'FRI' | 'SAT' | 'OTHER';
export type WeekKind = 'WEEK1_BASELINE' | 'ROUTINE';
export type DutySeat =
  | { readonly kind: 'BASELINE' }
  | { readonly kind: 'SINGLE'; readonly seat: Seat; readonly overridden: boolean };

/** Who assesses, week by week from week 2. */
const ASSESSOR_ROTATION: readonly [Seat, Seat, Seat] = ['T3', 'T1', 'T2'];

/** The sessions of this many days tell on which weekdays a club meets. Without any it had holidays. */
export const RECENT_DAYS = 14;

/** Club week of a date: 1 for the week that holds the start date, 0 or less before it. */
export function weekNumberOf(date: string, startDate: string): number {
  return (mondayBefore(dayNumberOf(date)) - mondayBefore(dayNumberOf(startDate))) / 7 + 1;
}

export function mondayOfWeek(week: number, startDate: string): string {
  return dateOfDay(mondayBefore(dayNumberOf(startDate)) + (week - 1) * 7);
}

export function dayKindOf(date: string): DayKind {
  const weekday = weekdayIndex(dayNumberOf(date));
  if (weekday === 4) return 'FRI';
  return weekday === 5 ? 'SAT' : 'OTHER';
}

export function weekKindOf(week: number): WeekKind {
  return week === 1 ? 'WEEK1_BASELINE' : 'ROUTINE';
}

/** The seat that assesses in a week; `overrides` maps a week to the seat chosen for it. */
export function dutySeatOfWeek(
  week: number,
  overrides: Readonly<Partial<Record<number, Seat>>> = {},
): DutySeat {
  if (!Number.isInteger(week) || week < 1) {
    throw new RangeError(`week must be an integer >= 1: ${week}`);
  }
  if (week === 1) return { kind: 'BASELINE' };
  const chosen = overrides[week];
  if (chosen) return { kind: 'SINGLE', seat: chosen, overridden: true };
  return {
    kind: 'SINGLE',
    seat: ASSESSOR_ROTATION[((week - 2) % 3) as 0 | 1 | 2],
    overridden: false,
  };
}

function mondayBefore(day: number): number {
  return day - weekdayIndex(day);
}
