import { groupedBy } from '../../../base/grouped-by.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { marksOfDay } from '../../model/marks-of-day.ts';
import { todaysSession } from './session-days.ts';

/**
 * One session for each day: of an older club's, two devices may each have made one, and a child who is in both has come
 * once.
 */
export function clubDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  return [...days].map(([date, ofDay]) => {
    const first = todaysSession(ofDay, date)!;
    return ofDay.length === 1 ? first : { ...first, attendance_records: marksOfDay(ofDay) };
  });
}

/** Those on which somebody has been checked in. */
export function checkedInDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  return clubDays(sessions).filter(isCheckedIn);
}
