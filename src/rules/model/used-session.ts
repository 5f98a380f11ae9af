import { localDateOf } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { hasAnybodyCome, hasDayFallenOut, isCheckedIn, type MarkedSession } from './check-in.ts';

export interface SessionUse {
  ended_at?: string | null;
  club_plan?: unknown;
  planned_at?: string;
  timeline_run?: unknown;
  on_laptop?: true;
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

/** A child may only have been marked absent before the class: then the day was held in another session. */
function hasHeldClass({ ended_at, timeline_run, ...session }: SessionUse & MarkedSession): boolean {
  return Boolean(ended_at || timeline_run || hasAnybodyCome(session));
}

/**
 * Whether the lessons of a session that a phone made for itself give way to those of another one of the day: the phone may
 * not have heard of the days before. Where it held the day alone, without a plan or the big screen, the class went by the
 * papers of what was planned in the other one.
 */
export function givesWayTo(
  session: SessionUse & MarkedSession,
  other: SessionUse & MarkedSession,
): boolean {
  if (session.on_laptop) return false;
  if (hasHeldClass(other)) return other.on_laptop === true;
  const { planned_at, timeline_run } = session;
  return Boolean(other.club_plan) && !planned_at && !timeline_run && hasHeldClass(session);
}

/** Leaves out what phones made for a day beside the session by which the club went. */
export function withoutSessionsBesideLaptop<S extends SessionUse & MarkedSession>(
  sessions: readonly S[],
): readonly S[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  return sessions.filter(
    day => !days.get(day.session_date)!.some(other => other !== day && givesWayTo(day, other)),
  );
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

/**
 * Those that count as held, each day once. Its marks may be in another session than its plan. Until the laptop's has a plan, a
 * phone's speaks for the day.
 */
export function heldDays<S extends SessionUse & MarkedSession>(sessions: readonly S[]): S[] {
  const days = groupedBy(sessions, ({ session_date }) => session_date);
  return withoutSessionsBesideLaptop(withoutSecondSessions(sessions)).filter(session =>
    wasHeld(session, days.get(session.session_date)!),
  );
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
