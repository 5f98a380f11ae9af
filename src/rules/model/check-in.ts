import { localDate } from '../../base/dates.ts';
import type { AttendanceRecord, ClassSession } from './class-session.ts';
import { MOST_YEARS_BACK, YEAR_MS } from './mark-parts.ts';

type Day = Pick<ClassSession, 'session_date'>;
type Made = Pick<AttendanceRecord, 'updated_at'>;
export type MarkedSession = Day & Partial<Pick<ClassSession, 'attendance_records'>>;

/** Whether a mark was given to "everyone else", and not to this child by name. */
export function isBulkMark(mark: Made, session: Day): boolean {
  return yearsBack(mark, session) > 0;
}

/** When somebody made the mark, whatever its stamp says. */
export function markedAtMs(mark: Made, session: Day): number {
  return Date.parse(mark.updated_at) + yearsBack(mark, session) * YEAR_MS;
}

function yearsBack({ updated_at }: Made, { session_date }: Day): number {
  const years = Math.round((Date.parse(session_date) - Date.parse(updated_at)) / YEAR_MS);
  // A clock may start further back than any stamp is put.
  return Math.min(Math.max(years, 0), MOST_YEARS_BACK);
}

/** Whether the mark was made before the session's day. */
export function isMarkedBefore(mark: Made, session: Day): boolean {
  return localDate(new Date(markedAtMs(mark, session))) < session.session_date;
}

/** Whoever is marked absent on a day before has only sent word: that is no check-in. */
export function isWordSent(mark: Made & Pick<AttendanceRecord, 'status'>, session: Day): boolean {
  return mark.status === 'A' && isMarkedBefore(mark, session);
}

/** Whether any child was marked present. */
export function hasAnybodyCome({ attendance_records = [] }: MarkedSession): boolean {
  return attendance_records.some(({ status }) => status === 'P');
}

/** Whether the check-in has been taken, or begun. Without it nothing tells who stayed away. */
export function isCheckedIn(session: MarkedSession): boolean {
  return checkInOf(session) === 'TAKEN';
}

/** Where "everyone else" was absent and nobody came, the club didn't meet. */
export function hasFallenOut(session: MarkedSession): boolean {
  return checkInOf(session) === 'NOBODY_CAME';
}

/** The same of a day for which two devices each made a session. */
export function hasDayFallenOut(sessions: readonly MarkedSession[]): boolean {
  const [first] = sessions;
  // Asked of every class and day: to join the marks of a large club each time would take long.
  if (!first || sessions.some(hasAnybodyCome)) return false;
  const attendance_records = sessions.flatMap(session => session.attendance_records ?? []);
  return hasFallenOut({ ...first, attendance_records });
}

function checkInOf(session: MarkedSession) {
  if (hasAnybodyCome(session)) return 'TAKEN';
  const { session_date, attendance_records = [] } = session;
  const onTheDay = attendance_records.filter(mark => !isWordSent(mark, { session_date }));
  if (onTheDay.some(mark => isBulkMark(mark, { session_date }))) return 'NOBODY_CAME';
  return onTheDay.length > 0 ? 'TAKEN' : null;
}
