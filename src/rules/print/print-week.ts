import type { Cohort } from '../model/club-config.ts';
import { weekNumberOf } from '../model/club-weeks.ts';

/** The week that a link names; null unless it is a whole number from 1. */
export function parseWeek(text: string | null): number | null {
  const week = Number(text);
  return Number.isSafeInteger(week) && week >= 1 ? week : null;
}

/** A club that has not begun, and a device without one, print for week 1. */
export function printWeekOn(date: string, club: Pick<Cohort, 'start_date'> | null): number {
  return club ? Math.max(1, weekNumberOf(date, club.start_date)) : 1;
}
