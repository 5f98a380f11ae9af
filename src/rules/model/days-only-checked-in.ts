import { compareCodeUnits } from '../../base/compare.ts';
import { localDate } from '../../base/dates.ts';
import { hasAnybodyCome, type MarkedSession, markedAtMs } from './check-in.ts';
import { daysOfTheseChildren } from './childrens-days.ts';
import type { ClassSession } from './class-session.ts';
import { countsAsHeld, type SessionUse } from './used-session.ts';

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
