import { dayNumberOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import { hasAnybodyCome, isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { marksOfDay } from '../../model/marks-of-day.ts';
import { todaysSession } from './session-days.ts';

/**
 * One session for each day: of an older club's, two devices may each have made one, and a child who is in both has come
 * once. Where nobody took the check-in there are no marks: word that families sent beforehand tells nothing of a day that
 * may have fallen out.
 */
export function clubDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  return [...days].map(([date, ofDay]) => {
    const first = todaysSession(ofDay, date)!;
    const day =
      ofDay.length === 1 ? first : { ...first, attendance_records: marksOfDay(date, ofDay) };
    return isCheckedIn(day) ? day : { ...day, attendance_records: [] };
  });
}

/** Those on which somebody has been checked in. */
export function checkedInDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  return clubDays(sessions).filter(hasAnybodyCome);
}

/** Next Saturday's marks may be made early. */
const MOST_DAYS_EARLY = 7;

/**
 * A check-in under a clock that was ahead. Until that day no child who was there would count as missing. Where all
 * sessions are still to come, it is the clock of now that is wrong.
 */
export function strayCheckIn(
  sessions: readonly ClassSession[],
  today: string,
): ClassSession | null {
  if (sessions.every(({ session_date }) => session_date > today)) return null;
  const latest = dayNumberOf(today) + MOST_DAYS_EARLY;
  const isStray = (session: ClassSession) =>
    presentIds(session).size > 0 && dayNumberOf(session.session_date) > latest;
  return sessions.find(isStray) ?? null;
}
