import { withField } from '../../../base/fields.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { isToldLater } from '../../model/paper-days.ts';
import { countsAsHeld, heldDays } from '../../model/used-session.ts';
import { hasRunOnItsDay } from '../run/rehearsal.ts';

/*
 * To name the next lesson, a helper's phone works out what was taught on a day that was only checked in. It may not have
 * heard of all days before: its plan gives way to any other, and stays on the phone until an adult changes it, or the club
 * has met again by a plan.
 */

/** Older than any other plan. */
const OWN_PLAN_AT = '2000-01-01T00:00:00.000Z';
/** Sent along, it still gives way to the plan of another device that has worked one out, and has heard of more. */
const SENT_PLAN_AT = '2000-01-01T00:00:00.001Z';

export function asPhonesPlan(session: ClassSession): ClassSession {
  return { ...session, plan_at: OWN_PLAN_AT };
}

const isPhonesPlan = ({ plan_at }: ClassSession) => plan_at === OWN_PLAN_AT;

/** For a session that a helper's phone makes itself, without the laptop. */
export function withLastDayHeardOf(
  session: ClassSession,
  sessions: readonly ClassSession[],
): ClassSession {
  const days = heldDays(sessions).map(({ session_date }) => session_date);
  const heard_until = days
    .filter(day => day < session.session_date)
    .sort()
    .at(-1);
  return heard_until ? { ...session, heard_until } : session;
}

/**
 * The sessions from which the phone's lessons for such a day followed. Where another device has a session of that day, the
 * class may have gone by its papers.
 */
export function sessionsHeardOf(
  { class_session_id: id, session_date: date, heard_until, on_laptop }: ClassSession,
  sessions: readonly ClassSession[],
): readonly ClassSession[] {
  const isOther = (day: ClassSession) => day.session_date === date && day.class_session_id !== id;
  // Of two phones the one that came first may have told later: its day then has no lessons from which to go on.
  const isTold = sessions.some(day => day.session_date === heard_until && day.club_plan);
  if (!heard_until || !isTold || on_laptop || sessions.some(isOther)) return sessions;
  return sessions.filter(day => day.session_date <= heard_until || day.session_date >= date);
}

/**
 * For other devices, which work such a day out for themselves. Days before a planned one they leave alone, and would teach
 * a class that was away since its lesson once more: there the phone's plan goes along.
 */
export function withoutPhonesPlans(
  sessions: readonly ClassSession[],
  today: string,
): ClassSession[] {
  const isOver = (day: ClassSession) => day.session_date < today || day.ended_at;
  const planned = sessions.filter(
    day => day.club_plan && !isPhonesPlan(day) && isOver(day) && countsAsHeld(day),
  );
  return sessions.map(day => {
    if (!isPhonesPlan(day)) return day;
    const isFollowed = planned.some(({ session_date }) => session_date > day.session_date);
    return isFollowed ? { ...day, plan_at: SENT_PLAN_AT } : withoutPlan(day);
  });
}

/**
 * A phone that lacks the laptop's session of a day makes one of its own, and works out lessons for it, or gets them with
 * "End session". Where the club was taught by the plan of the other one, those lessons would count as taught as well.
 */
export function withoutSecondPlans<Lists extends { class_sessions: readonly ClassSession[] }>(
  lists: Lists,
  others: Lists,
): Lists {
  const taught = [...lists.class_sessions, ...others.class_sessions].filter(
    day => day.club_plan && !isWorkedOut(day) && (day.ended_at || hasBeenHeld(day)),
  );
  const isTaughtInOther = ({ session_date, class_session_id }: ClassSession) =>
    taught.some(
      other => other.session_date === session_date && other.class_session_id !== class_session_id,
    );
  // A register typed in later tells of papers, which the laptop's plan follows.
  const isPhonesOwn = (session: ClassSession) => isWorkedOut(session) && !isToldLater(session);
  const class_sessions = lists.class_sessions.map(session =>
    isPhonesOwn(session) && isTaughtInOther(session)
      ? withField(withoutPlan(session), 'ended_at', undefined)
      : session,
  );
  return { ...lists, class_sessions };
}

/** No laptop was there on the day, and nobody has planned it or run it. */
function isWorkedOut(session: ClassSession): boolean {
  const { club_plan, planned_at, on_laptop } = session;
  return !!club_plan && !planned_at && !on_laptop && !hasRunOnItsDay(session);
}

const hasBeenHeld = (day: ClassSession) => isCheckedIn(day) || hasRunOnItsDay(day);

function withoutPlan(session: ClassSession): ClassSession {
  return withField(withField(session, 'club_plan', undefined), 'plan_at', undefined);
}
