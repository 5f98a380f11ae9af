import { dateOfDay, dayNumberOf, localDate, weekdayIndex } from '../../../base/dates.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { mondayOfWeek, RECENT_DAYS, weekNumberOf } from '../../model/club-weeks.ts';
import type { ClubDate } from '../classes/session-lessons.ts';
import { withoutRehearsal } from '../run/rehearsal.ts';

/** The fields that decide which class session is meant. */
export interface SessionDay {
  session_date: string;
  created_at: string;
  ended_at?: string | null;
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

/** The session that a screen shows when none was chosen: the latest up to the date, else the first to come. */
export function currentSession<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
): S | null {
  let past: S | null = null;
  let coming: S | null = null;
  for (const session of sessions) {
    if (session.session_date <= date) {
      if (!past || isLater(session, past)) past = session;
    } else if (!coming || session.session_date < coming.session_date) coming = session;
  }
  return past ?? coming;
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
  let next: S | null = null;
  for (const session of sessions) {
    if (session.ended_at || session.session_date < date) continue;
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

/** The latest session up to the date, leaving out the one that is still to be held. */
export function lastSessionBefore<S extends SessionDay>(
  sessions: readonly S[],
  date: string,
  next: S | null,
): S | null {
  const held = sessions.filter(session => session !== next && session.session_date <= date);
  return currentSession(held, date);
}

/** The next free day on which this club usually meets; Saturday for a club without recent sessions. */
export function suggestedSessionDate(
  sessions: readonly Pick<SessionDay, 'session_date'>[],
  today: string,
  clubStart: string,
): string {
  const todayNumber = dayNumberOf(today);
  const taken = new Set(sessions.map(session => dayNumberOf(session.session_date)));
  const recent = [...taken].filter(day => day < todayNumber && day >= todayNumber - RECENT_DAYS);
  const weekdays = new Set(recent.length > 0 ? recent.map(weekdayIndex) : [SATURDAY]);
  let day = Math.max(todayNumber, dayNumberOf(mondayOfWeek(1, clubStart)));
  while (!weekdays.has(weekdayIndex(day)) || taken.has(day)) day += 1;
  return dateOfDay(day);
}

/** Whether the club meets today and nobody has made the session. */
export function lacksSessionToday(
  sessions: readonly SessionDay[],
  today: string,
  clubStart: string,
): boolean {
  return suggestedSessionDate(sessions, today, clubStart) === today;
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
