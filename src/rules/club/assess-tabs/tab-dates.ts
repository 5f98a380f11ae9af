import { dayNumberOf } from '../../../base/dates.ts';
import { countText } from '../../../base/figure-text.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { nextOpenSession, suggestedSessionDate } from '../sessions/session-days.ts';

/** The week of the club's next session, whether that is planned yet or not. */
export function tabWeek(
  sessions: readonly ClassSession[],
  today: string,
  startDate: string,
): number {
  const next = nextOpenSession(sessions, today);
  if (next) return next.week_number;
  return weekNumberOf(suggestedSessionDate(sessions, today, startDate), startDate);
}

export function daysAgo(date: string, today: string): string {
  const days = dayNumberOf(today) - dayNumberOf(date);
  return days <= 0 ? 'today' : `${countText(days, 'day')} ago`;
}
