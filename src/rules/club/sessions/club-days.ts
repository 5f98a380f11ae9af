import { dayNumberOf, localDateOf } from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import { hasAnybodyCome, isCheckedIn, isWordSent, markedAtMs } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { marksOfDay } from '../../model/marks-of-day.ts';
import type { Student } from '../../model/student.ts';
import { unmarkedActiveChildren } from './attendance.ts';
import { isOwnSession, type Profile } from './session-adults.ts';
import { currentSession, withoutSpares } from './session-days.ts';

/*
 * A club has one session a day, but two devices may each have made today's. Each then has some of the
 * marks, and a child who is in both has come once.
 */

const merged = new WeakMap<readonly ClassSession[], readonly ClassSession[]>();

/**
 * One session for each day, with the marks of all. Where nobody took the check-in there are none: word that families
 * sent beforehand tells nothing of a day that may have fallen out.
 */
export function clubDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  // Pages ask again for every child, and a list is never changed in place.
  const days = merged.get(sessions) ?? mergedDays(sessions);
  merged.set(sessions, days);
  return days;
}

/** Those on which somebody has been checked in. */
export function checkedInDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  return clubDays(sessions).filter(hasAnybodyCome);
}

/** The sessions that were planned or held, each with the marks of its whole day. */
export function usedSessions(sessions: readonly ClassSession[]): readonly ClassSession[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  if (days.size === sessions.length) return sessions;
  return withoutSpares(sessions).map(session =>
    withMarksOf(session, days.get(session.session_date)!),
  );
}

/** The session with the marks of its whole day, and the ids under which other records know that day. */
export function wholeDayOf(
  session: ClassSession,
  sessions: readonly ClassSession[],
): { session: ClassSession; ids: ReadonlySet<string> } {
  const ofDay = sessions.filter(({ session_date }) => session_date === session.session_date);
  const ids = new Set([session, ...ofDay].map(({ class_session_id }) => class_session_id));
  return { session: withMarksOf(session, ofDay), ids };
}

/** Whether the check-in of the session's day is still to be taken, in whichever session of it. */
export function isDayUnmarked(session: ClassSession, sessions: readonly ClassSession[]): boolean {
  return !isCheckedIn(wholeDayOf(session, sessions).session);
}

function mergedDays(sessions: readonly ClassSession[]): readonly ClassSession[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  const whole =
    days.size === sessions.length
      ? sessions
      : [...days].map(([date, ofDay]) => withMarksOf(currentSession(ofDay, date)!, ofDay));
  return whole.map(day => (isCheckedIn(day) ? day : { ...day, attendance_records: [] }));
}

function withMarksOf(session: ClassSession, others: readonly ClassSession[]): ClassSession {
  const added = others.filter(other => other !== session && other.attendance_records.length > 0);
  if (added.length === 0) return session;
  return { ...session, attendance_records: marksOfDay(session.session_date, [session, ...added]) };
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

interface OwnDevice {
  readonly deviceId: string;
  readonly teachers: readonly Profile[];
}

/** The last club day, when nothing of how it went has reached this device: its list is from before. */
export function unheardDay(
  sessions: readonly ClassSession[],
  today: string,
  device: OwnDevice,
): ClassSession | null {
  const last = dayOfUnknownEnd(sessions, today, device);
  return last && !hasMarksOfOthers(last, device.deviceId) ? last : null;
}

/** The last club day, when another device may have ended it since this one got its list. */
export function dayOfUnknownEnd(
  sessions: readonly ClassSession[],
  today: string,
  { deviceId, teachers }: OwnDevice,
): ClassSession | null {
  const past = sessions.filter(({ session_date }) => session_date < today);
  const last = currentSession(past, today);
  if (!last || last.ended_at) return null;
  // The laptop may never end it. A session made since came with a newer list, unless this device made it today.
  const isHeardSince = (session: ClassSession) => {
    const made = localDateOf(session.created_at) ?? '';
    const isOwn = isOwnSession(session, deviceId, teachers) && !hasMarksOfOthers(session, deviceId);
    return made > last.session_date && (made < today || !isOwn);
  };
  return sessions.some(isHeardSince) ? null : last;
}

/** Whether a check-in taken on another device has reached this one. */
export function hasMarksOfOthers(
  session: Pick<ClassSession, 'attendance_records' | 'session_date'>,
  deviceId: string,
): boolean {
  return session.attendance_records.some(
    mark => mark.updated_by_device !== deviceId && !isWordSent(mark, session),
  );
}

/** Whether a device that follows another one can tell who is here: it has a check-in taken there, or took most of it. */
export function hasCheckIn(
  session: ClassSession,
  children: readonly Student[],
  deviceId: string,
): boolean {
  return hasMarksOfOthers(session, deviceId) || !hasFewMarks(session, children);
}

/**
 * Whether at most half of the children are marked. On a helper's phone these may be the first ones of another device's
 * check-in, or who came late: that tells little of the others.
 */
export function hasFewMarks(session: ClassSession, children: readonly Student[]): boolean {
  const unmarked = unmarkedActiveChildren(session, children).length;
  return unmarked > 0 && unmarked >= session.attendance_records.length;
}

/** When another device last marked somebody, as far as this one has heard. */
export function lastMarkOfOthers(
  session: Pick<ClassSession, 'attendance_records' | 'session_date'>,
  deviceId: string,
): string | null {
  const marks = session.attendance_records.filter(mark => mark.updated_by_device !== deviceId);
  if (marks.length === 0) return null;
  return new Date(Math.max(...marks.map(mark => markedAtMs(mark, session)))).toISOString();
}
