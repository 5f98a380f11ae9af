import { compareCodeUnits } from '../../base/compare.ts';
import { localDate, localDateOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import {
  hasAnybodyCome,
  hasDayFallenOut,
  isCheckedIn,
  type MarkedSession,
  markedAtMs,
} from './check-in.ts';
import { daysOfTheseChildren } from './childrens-days.ts';
import type { ClassSession } from './class-session.ts';

interface SessionUse {
  ended_at?: string | null;
  club_plan?: unknown;
  planned_at?: string;
  timeline_run?: unknown;
}

/** Whether anybody has planned the session, run it or ended it. */
export function isUsed({ ended_at, club_plan, timeline_run }: SessionUse): boolean {
  return Boolean(ended_at || club_plan || timeline_run);
}

/** Leaves out what a device without the laptop's list made once more for a day on which another session was used. */
export function withoutSecondSessions<S extends SessionUse & { readonly session_date: string }>(
  sessions: readonly S[],
): readonly S[] {
  const usedDays = new Set(sessions.filter(isUsed).map(({ session_date }) => session_date));
  return sessions.filter(session => isUsed(session) || !usedDays.has(session.session_date));
}

/**
 * On a day that fell out nobody was taught, though its session stays in the list. The big screen may have been started
 * for children who then didn't come.
 */
export function countsAsHeld(session: SessionUse & MarkedSession): boolean {
  return wasHeld(session, [session]);
}

/** Whether the club has met, or taught what was planned, on any day before this one. */
export function wasAnyHeldBefore(
  sessions: readonly (SessionUse & MarkedSession & { readonly session_date: string })[],
  date: string,
): boolean {
  return sessions.some(day => day.session_date < date && countsAsHeld(day));
}

/** Those that count as held, each day once. Its marks may be in another session than its plan. */
export function heldDays<S extends SessionUse & MarkedSession>(sessions: readonly S[]): S[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  return withoutSecondSessions(sessions).filter(session =>
    wasHeld(session, days.get(session.session_date)!),
  );
}

/**
 * Whether a day was taught from paper, and its plan only worked out once who came was typed in. Nobody has followed that
 * plan, so it can still be moved.
 */
export function isTypedInLater(session: SessionUse & MarkedSession): boolean {
  const { session_date: day, club_plan, planned_at, timeline_run, ended_at } = session;
  if (!club_plan || planned_at || timeline_run || !hasAnybodyCome(session)) return false;
  const dayEnd = Date.parse(`${day}T23:59:59.999`);
  if (ended_at && Date.parse(ended_at) <= dayEnd) return false;
  return session.attendance_records!.every(
    mark => mark.status === 'A' || markedAtMs(mark, session) > dayEnd,
  );
}

/** Whether the club has met again since who came was typed in: the lessons of then followed from this day's. */
function wasFollowed<S extends MarkedSession & { readonly session_date: string }>(
  session: S,
  held: readonly S[],
): boolean {
  const came = (session.attendance_records ?? []).filter(({ status }) => status === 'P');
  const times = came.map(mark => markedAtMs(mark, session));
  const typedIn = localDate(new Date(Math.min(...times)));
  return held.some(({ session_date }) => session_date > typedIn);
}

/**
 * The past days that were only checked in, oldest first. Their ready-made plans were taught, as if "End session" had been
 * pressed that evening. Days before a planned one are left alone: its lessons followed from what was known then. Other
 * children's day since, on another weekday, didn't follow from it.
 */
export function daysOnlyCheckedIn<
  S extends SessionUse & MarkedSession & Pick<ClassSession, 'session_date' | 'week_number'>,
>(sessions: readonly S[], today: string): S[] {
  const past = sessions.filter(({ session_date }) => session_date < today);
  const unplanned = past.filter(
    session => !session.club_plan && !session.ended_at && hasAnybodyCome(session),
  );
  // As a rule there are none, and to ask a year of marks when each was made takes long.
  if (unplanned.length === 0) return [];
  const held = past.filter(session => session.club_plan && countsAsHeld(session));
  const planned = held
    .filter(session => !isTypedInLater(session) || wasFollowed(session, held))
    .sort((a, b) => compareCodeUnits(b.session_date, a.session_date));
  const isBeforePlanned = (session: S) =>
    session.session_date <= (daysOfTheseChildren(session, planned)[0]?.session_date ?? '');
  return unplanned
    .filter(session => !isBeforePlanned(session))
    .sort((a, b) => compareCodeUnits(a.session_date, b.session_date));
}

function wasHeld(session: SessionUse & MarkedSession, ofDay: readonly MarkedSession[]): boolean {
  return !hasDayFallenOut(ofDay) && (isUsed(session) || isCheckedIn(session));
}

/**
 * The time from which a change came too late for a session. "End session" may be pressed days later, or under a clock
 * that starts years ago.
 */
export function endOf(session: { session_date: string; ended_at?: string | undefined }): string {
  const { session_date, ended_at } = session;
  if (ended_at && localDateOf(ended_at) === session_date) return ended_at;
  return new Date(`${session_date}T23:59:59.999`).toISOString();
}
