import {
  dateOfDay,
  dayNumberOf,
  hasLostTime,
  localDate,
  weekdayIndex,
} from '../../../base/dates.ts';
import { hasBegun } from '../../model/begun.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mondayOfWeek, RECENT_DAYS, weekNumberOf } from '../../model/club-weeks.ts';
import { withoutSecondSessions } from '../../model/used-session.ts';
import type { ClubDate } from '../classes/session-lessons.ts';
import { withoutRehearsal } from '../run/rehearsal.ts';

/** The fields that decide which class session is meant. */
export interface SessionDay {
  session_date: string;
  created_at: string;
  ended_at?: string | null;
  club_plan?: unknown;
  timeline_run?: unknown;
  attendance_records?: ClassSession['attendance_records'];
}

const SATURDAY = 5;

/**
 * Names the link to a session for adults who assess or sort children in the middle of it, or between its check-in
 * and its beginning; null at any other time.
 */
export function wayToRun(
  session: ClassSession,
  now: Date,
  mayBegin: boolean,
): 'Back to Run the session' | 'Run the session' | null {
  if (session.session_date !== localDate(now) || session.ended_at) return null;
  if (withoutRehearsal(session, now).timeline_run) return 'Back to Run the session';
  return mayBegin && isCheckedIn(session) ? 'Run the session' : null;
}

/** Leaves out second sessions of a day. Where another device held it, the laptop's plan is the one left over. */
export function withoutSpares<S extends SessionDay>(sessions: readonly S[]): readonly S[] {
  return withoutSecondSessions(sessions).filter(session => !wasHeldInAnother(session, sessions));
}

function wasHeldInAnother(session: SessionDay, sessions: readonly SessionDay[]): boolean {
  const { session_date, created_at, ended_at, timeline_run } = session;
  if (ended_at || timeline_run || isCheckedIn(session)) return false;
  return sessions.some(
    other =>
      other.session_date === session_date &&
      isCheckedIn(other) &&
      // Whoever makes a session after that end means it: the other was ended too early.
      (other.ended_at ?? '') > created_at,
  );
}

/**
 * The date, unless the clock that gave it is years behind. Then all sessions are still to come, though some ended
 * later than the date: what has ended is past. A day that has only begun is today's: the power went in mid-class.
 */
export function dayBySessions(sessions: readonly SessionDay[], date: string): string {
  if (sessions.some(({ session_date }) => session_date <= date)) return date;
  const hasEndedLater = ({ ended_at }: SessionDay) => (ended_at ?? '').slice(0, date.length) > date;
  if (!hasLostTime(date) && !sessions.some(hasEndedLater)) return date;
  const begun = sessions.filter(session => session.ended_at || isCheckedIn(session));
  return (
    begun
      .map(({ session_date }) => session_date)
      .sort()
      .at(-1) ?? date
  );
}

/** The session that a screen shows when none was chosen: the latest up to the date, else the first to come. */
export function currentSession<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
): S | null {
  let past: S | null = null;
  let coming: S | null = null;
  for (const session of withoutSpares(sessions)) {
    if (session.session_date <= date) {
      if (!past || isLater(session, past)) past = session;
    } else if (!coming || session.session_date < coming.session_date) coming = session;
  }
  if (past) return past;
  const day = dayBySessions(sessions, date);
  return day === date ? coming : (nextOpenSession(sessions, day) ?? currentSession(sessions, day));
}

function isLater(a: SessionDay, b: SessionDay): boolean {
  if (a.session_date !== b.session_date) return a.session_date > b.session_date;
  return a.created_at > b.created_at;
}

/** The first session from the date on that has not ended. */
export function nextOpenSession<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
): S | null {
  const from = dayBySessions(sessions, date);
  let next: S | null = null;
  for (const session of withoutSpares(sessions)) {
    if (session.ended_at || session.session_date < from) continue;
    const isSameDay = next?.session_date === session.session_date;
    if (
      !next ||
      session.session_date < next.session_date ||
      (isSameDay && session.created_at > next.created_at)
    ) {
      next = session;
    }
  }
  return next;
}

/**
 * The latest session up to the date, leaving out the day that is still to be held: two devices may each have
 * made one for it.
 */
export function lastSessionBefore<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
  next: S | null,
): S | null {
  const held = withoutSpares(sessions).filter(
    ({ session_date, ended_at }) =>
      session_date <= date && (ended_at || session_date !== next?.session_date),
  );
  return currentSession(held, date);
}

/**
 * The last day that was held and is over, also where "End session" was forgotten. A planned one may be still to come:
 * the clock may be ahead.
 */
export function lastDayOver(sessions: readonly ClassSession[], now: string): string | undefined {
  const today = localDate(new Date(now));
  return sessions
    .filter(day => day.session_date < today && hasBegun(day))
    .map(({ session_date }) => session_date)
    .sort()
    .at(-1);
}

/** The next free day on which this club usually meets; Saturday for a club without recent sessions. */
export function suggestedSessionDate(
  sessions: readonly SessionDay[],
  today: string,
  clubStart: string,
): string {
  const todayNumber = dayNumberOf(dayBySessions(sessions, today));
  const taken = new Set(sessions.map(session => dayNumberOf(session.session_date)));
  const recent = [...taken].filter(day => day < todayNumber && day >= todayNumber - RECENT_DAYS);
  const held = daysHeld(sessions).filter(day => day <= todayNumber);
  const usual = recent.filter(day => !isMakeUpDay(day, held, todayNumber));
  const weekdays = new Set(
    recent.length > 0 ? (usual.length > 0 ? usual : recent).map(weekdayIndex) : [SATURDAY],
  );
  let day = Math.max(todayNumber, dayNumberOf(mondayOfWeek(1, clubStart)));
  while (!weekdays.has(weekdayIndex(day)) || taken.has(day)) day += 1;
  return dateOfDay(day);
}

const mondayOf = (day: number) => day - weekdayIndex(day);

/** A Saturday that was rained off keeps its session, though the club met on another day of that week. */
function daysHeld(sessions: readonly SessionDay[]): number[] {
  const dayOf = ({ session_date }: SessionDay) => dayNumberOf(session_date);
  const marked = sessions.filter(isCheckedIn).map(dayOf);
  const weeks = new Set(marked.map(mondayOf));
  const others = sessions.map(dayOf).filter(day => !weeks.has(mondayOf(day)));
  return [...new Set([...marked, ...others])];
}

/**
 * Whether a day was the only one of its week, and the first on its weekday for long, in a club that has another one. A
 * week later it may have moved for good, unless it has met since.
 */
function isMakeUpDay(day: number, held: readonly number[], today: number): boolean {
  const lately = held.filter(other => other !== day && other >= day - 2 * RECENT_DAYS);
  const weekdays = lately.map(weekdayIndex);
  return (
    lately.every(
      other => weekdayIndex(other) !== weekdayIndex(day) && mondayOf(other) !== mondayOf(day),
    ) &&
    weekdays.length > new Set(weekdays).size &&
    (today < day + 7 || lately.some(other => other > day))
  );
}

/** The next session, or the day that a new one would be suggested for. */
export function nextClubDay(
  sessions: readonly ClassSession[],
  today: string,
  clubStart: string,
): ClubDate {
  const next = nextOpenSession(sessions, today);
  if (next) return next;
  const session_date = suggestedSessionDate(sessions, today, clubStart);
  return { session_date, week_number: weekNumberOf(session_date, clubStart) };
}

export type PlanStatus = 'ENDED' | 'PLANNED' | 'NOT_PLANNED';

export function planStatusOf(session: Pick<ClassSession, 'ended_at' | 'club_plan'>): PlanStatus {
  if (session.ended_at) return 'ENDED';
  return session.club_plan ? 'PLANNED' : 'NOT_PLANNED';
}

/** The session held on a date; of several the one that was created first. */
export function todaysSession<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
): S | null {
  let found: S | null = null;
  for (const session of sessions) {
    if (session.session_date !== date) continue;
    if (!found || session.created_at < found.created_at) found = session;
  }
  return found;
}
