import { dateOfDay, dayNumberOf } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { RECENT_DAYS, weekNumberOf } from '../../model/club-weeks.ts';
import { nextClubDay } from '../sessions/session-days.ts';

/** The week of the club's next session, whether that is planned yet or not. */
export function tabWeek(
  sessions: readonly ClassSession[],
  today: string,
  startDate: string,
): number {
  return nextClubDay(sessions, today, startDate).week_number;
}

/** Sessions before this club week make no difference to `tabWeek`. */
export function firstTabWeek(today: string, startDate: string): number {
  return weekNumberOf(dateOfDay(dayNumberOf(today) - RECENT_DAYS), startDate);
}

export function daysAgo(date: string, today: string): string {
  const days = dayNumberOf(today) - dayNumberOf(date);
  return days <= 0 ? 'today' : `${countText(days, 'day')} ago`;
}
