import { dayNumberOf, weekdayIndex } from '../../../base/dates.ts';
import { RECENT_DAYS } from '../../model/club-weeks.ts';
import { type SessionDay, suggestedSessionDate, todaysSession } from './session-days.ts';

/** The sessions of the last weeks before holidays; none for a club that has met lately, or never. */
function beforeHolidays(sessions: readonly SessionDay[], today: string): SessionDay[] {
  const daysSince = (date: string) => dayNumberOf(today) - dayNumberOf(date);
  const past = sessions.filter(({ session_date }) => session_date < today);
  const off = Math.min(...past.map(({ session_date }) => daysSince(session_date)));
  if (off <= RECENT_DAYS) return [];
  return past.filter(({ session_date }) => daysSince(session_date) < off + RECENT_DAYS);
}

/**
 * Whether the club meets today and nobody has made the session. After holidays it meets on its old weekdays, though
 * a Saturday is proposed, which is no club day of a club that meets on Sundays.
 */
export function lacksSessionToday(
  sessions: readonly SessionDay[],
  today: string,
  clubStart: string,
): boolean {
  const weekday = weekdayIndex(dayNumberOf(today));
  const isOfToday = ({ session_date }: SessionDay) =>
    weekdayIndex(dayNumberOf(session_date)) === weekday;
  const lastHeld = beforeHolidays(sessions, today);
  if (lastHeld.length > 0) return lastHeld.some(isOfToday) && !todaysSession(sessions, today);
  const meetsToday = sessions.length === 0 || sessions.some(isOfToday);
  return meetsToday && suggestedSessionDate(sessions, today, clubStart) === today;
}
