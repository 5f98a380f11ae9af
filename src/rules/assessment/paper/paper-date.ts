import { dayNumberOf, isCalendarDate } from '../../../base/dates.ts';
import { isPresent } from '../../model/attendance-weeks.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';

/**
 * Sheets are often typed in later, even two weeks' at once: they are of the last day on which the child came. Where
 * nobody has marked yet who came, any child may have.
 */
export function likelyPaperDate(
  studentId: string,
  today: string,
  sessions: readonly ClassSession[],
): string {
  const isRecent = (day: string) => day < today && dayNumberOf(today) - dayNumberOf(day) < 14;
  if (sessions.some(({ session_date }) => session_date === today)) return today;
  const weekdayOf = ({ session_date }: ClassSession) => dayNumberOf(session_date) % 7;
  const weekdays = new Set(sessions.filter(day => isPresent(studentId, day)).map(weekdayOf));
  const isAway = ({ attendance_records }: ClassSession) =>
    attendance_records.some(mark => mark.student_id === studentId && mark.status === 'A');
  // Another weekday may have other children, or be a make-up day.
  const hasOwnDay = ({ week_number }: ClassSession) =>
    sessions.some(
      day => day.week_number === week_number && weekdays.has(weekdayOf(day)) && !isAway(day),
    );
  const isUnknown = (session: ClassSession) =>
    !isCheckedIn(session) &&
    !isAway(session) &&
    (weekdays.has(weekdayOf(session)) || !hasOwnDay(session));
  const mayHaveCome = (session: ClassSession) =>
    isPresent(studentId, session) || isUnknown(session);
  const days = sessions
    .filter(session => isRecent(session.session_date) && mayHaveCome(session))
    .map(({ session_date }) => session_date);
  return days.sort().at(-1) ?? today;
}

/** Why this can't be the date of a sheet, or null. */
export function checkPaperDate(date: string, today: string, start_date: string): string | null {
  if (!isCalendarDate(date)) return 'Enter the date written on the paper.';
  if (date > today) return 'The date cannot be after today.';
  if (weekNumberOf(date, start_date) < 1) return 'This date is before week 1 of the club.';
  return null;
}

/**
 * Whether a result may be from the same sheet: whoever typed it in before may have left the date at the day of typing.
 * No child reads one form twice within a week.
 */
export function mayBeOfSheet(
  known: { readonly assessed_on: string; readonly form_id: string },
  sheet: { readonly date: string; readonly form: string | null },
): boolean {
  if (known.form_id !== sheet.form || !isCalendarDate(sheet.date)) return false;
  return Math.abs(dayNumberOf(known.assessed_on) - dayNumberOf(sheet.date)) < 7;
}
