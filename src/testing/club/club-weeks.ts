import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { aSession, marks } from './club.ts';

/** The Saturday of a week of `aClub`: week 1 has it on 10 January 2026. */
export function saturdayOf(week: number): string {
  return dateOfDay(dayNumberOf('2026-01-10') + 7 * (week - 1));
}

/** That Saturday's session; its id is `w3` in week 3. */
export function sessionOfWeek(
  week: number,
  statuses: Record<string, 'P' | 'A'> = {},
  fields: Partial<ClassSession> = {},
): ClassSession {
  const session_date = saturdayOf(week);
  return aSession({
    class_session_id: `w${week}`,
    week_number: week,
    session_date,
    attendance_records: marks(statuses, fields.session_date ?? session_date),
    ...fields,
  });
}
