import { withField } from '../../../base/fields.ts';
import { isCheckedIn } from '../../model/check-in.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { countsAsHeld } from '../../model/used-session.ts';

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
 * A phone that lacks the laptop's session of a day makes one of its own, and may work out lessons for it. Where the club was
 * taught by the plan of the other one, those lessons would count as taught as well.
 */
export function withoutSecondPlans<Lists extends { class_sessions: readonly ClassSession[] }>(
  lists: Lists,
  others: Lists,
): Lists {
  const known = [...lists.class_sessions, ...others.class_sessions];
  const class_sessions = lists.class_sessions.map(session => {
    const isTaughtIn = (other: ClassSession) =>
      other.session_date === session.session_date &&
      other.class_session_id !== session.class_session_id &&
      Boolean(other.club_plan) &&
      (other.ended_at || other.timeline_run || isCheckedIn(other)) &&
      (!isWorkedOut(other) || other.created_at < session.created_at);
    return isWorkedOut(session) && known.some(isTaughtIn) ? withoutPlan(session) : session;
  });
  return { ...lists, class_sessions };
}

/** Nobody has planned such a day, run it or ended it. */
function isWorkedOut({ club_plan, planned_at, timeline_run, ended_at }: ClassSession): boolean {
  return !!club_plan && !planned_at && !timeline_run && !ended_at;
}

function withoutPlan(session: ClassSession): ClassSession {
  return withField(withField(session, 'club_plan', undefined), 'plan_at', undefined);
}
