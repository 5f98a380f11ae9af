import { dayNumberOf, daysLater, localDateOf } from '../../../base/dates.ts';
import { nextStamp } from '../../../base/stamps.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';
import { finishedAt, isRealAssessment } from './latest-results.ts';

const DAY_MS = 86_400_000;
/** A clock with an empty battery is years behind. Who marks next Saturday's session early has a right one. */
const MOST_DAYS_BEHIND = 7;
/** Who begins a class of still longer ago has set a wrong month, rather than come back from so long a break. */
const MOST_DAYS_AHEAD = 7 * 12;

type Held = Pick<
  ClassSession,
  'class_session_id' | 'session_date' | 'attendance_records' | 'ended_at' | 'timeline_run'
>;

/** When a child reads, and in which session. */
export interface ReadingTime {
  now: string;
  class_session_id: string | null;
}

/** What is known of a child's results until now: what it reads next is newer, whatever the clock says. */
export function resultTimes(
  { last_assessed_at }: Pick<Student, 'last_assessed_at'>,
  own: readonly Assessment[],
): string[] {
  const counted = own.filter(record => isRealAssessment(record) || record.status === 'IN_PROGRESS');
  const times = counted.flatMap(record => [finishedAt(record), record.entered_at]);
  return last_assessed_at ? [last_assessed_at, ...times] : times;
}

/** Whether the records are so much newer than the clock that the sessions should be asked for the day. */
export function isClockInDoubt(clock: string, stamps: readonly string[]): boolean {
  const latest = Date.parse(clock) + MOST_DAYS_BEHIND * DAY_MS;
  return stamps.some(stamp => Date.parse(stamp) > latest);
}

/**
 * The day of a session comes from the calendar and not from a clock, and no child came to one that is still to
 * come. So a clock that is far behind the last session with children is put forward to that day.
 */
export function timeBySessions(at: ReadingTime, sessions: readonly Held[]): ReadingTime {
  const held = sessions.filter(session => presentIds(session).size > 0);
  const lastDay = latestDayOf(held);
  const today = localDateOf(at.now);
  if (!lastDay || !today) return at;
  // Where a session is open on the clock's day, the later ones come from a clock that was ahead.
  if (sessions.some(({ session_date, ended_at }) => session_date === today && !ended_at)) return at;
  const behind = dayNumberOf(lastDay) - dayNumberOf(today);
  if (behind <= MOST_DAYS_BEHIND) return at;
  const now = daysLater(at.now, behind);
  // The session that was asked for was found by the same clock.
  const ofDay = held.filter(({ session_date }) => session_date === lastDay);
  const isOfDay = ofDay.some(({ class_session_id }) => class_session_id === at.class_session_id);
  if (!at.class_session_id || isOfDay) return { ...at, now };
  return { now, class_session_id: ofDay[0]!.class_session_id };
}

/**
 * No record is newer than a clock that is ahead. What gives it away is a class that was marked and begun today, though by
 * the clock its session was months ago: so it is put back to that day. Who types in an old check-in begins no class, and
 * who tries a lesson out marks nobody. After a shorter time the clock may be right: a club that comes back from a break
 * may take the session that is still there.
 */
export function timeByClass(at: ReadingTime, sessions: readonly Held[]): ReadingTime {
  const today = localDateOf(at.now);
  if (!today) return at;
  const before = sessions.filter(session => session.session_date < today);
  const lastDay = latestDayOf(before.filter(session => presentIds(session).size > 0));
  if (!lastDay) return at;
  const ahead = dayNumberOf(today) - dayNumberOf(lastDay);
  if (ahead <= MOST_DAYS_AHEAD) return at;
  const ofDay = before.filter(({ session_date }) => session_date === lastDay);
  const isGoingOn = ofDay.some(session => hasBegunOn(today, session));
  return isGoingOn ? { ...at, now: daysLater(at.now, -ahead) } : at;
}

function hasBegunOn(day: string, { timeline_run: run, attendance_records: marks }: Held): boolean {
  if (!run || localDateOf(run.started_at) !== day) return false;
  return marks.some(mark => localDateOf(mark.updated_at) === day);
}

const latestDayOf = (sessions: readonly Held[]) =>
  sessions
    .map(({ session_date }) => session_date)
    .sort()
    .at(-1);

/** After a result from a clock that was ahead the next one gets a later day, too: then only this says when it was. */
export function inSessionOfDay(at: ReadingTime, sessions: readonly Held[]): ReadingTime {
  const today = localDateOf(at.now);
  const ofDay = sessions.find(({ session_date }) => session_date === today);
  return { ...at, class_session_id: at.class_session_id ?? ofDay?.class_session_id ?? null };
}

/** The later result gives the level, so a new one is never dated before those that are known. */
export function timeAfterResults(at: ReadingTime, known: readonly string[]): ReadingTime {
  return { ...at, now: known.reduce((now, time) => nextStamp(now, time), at.now) };
}
