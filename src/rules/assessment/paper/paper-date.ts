import { isCalendarDate } from '../../../base/dates.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';

/** Why this can't be the date of a sheet, or null. */
export function checkPaperDate(date: string, today: string, start_date: string): string | null {
  if (!isCalendarDate(date)) return 'Enter the date written on the paper.';
  if (date > today) return 'The date cannot be after today.';
  if (weekNumberOf(date, start_date) < 1) return 'This date is before week 1 of the club.';
  return null;
}
