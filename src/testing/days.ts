/*
 * Gives dates counted in days from today's local date.
 */
import { dateOfDay, dayNumberOf, localDate } from '../base/dates.ts';

export const inDays = (days: number): string => dateOfDay(dayNumberOf(localDate()) + days);

export const daysAgo = (days: number): string => inDays(-days);
