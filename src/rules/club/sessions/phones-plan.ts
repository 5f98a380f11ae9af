import { withField } from '../../../base/fields.ts';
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
 * a class that was away since its lesson once more: there the phone's plan goes along, unless they have planned another
 * session of that day.
 */
export function withoutPhonesPlans(
  sessions: readonly ClassSession[],
  today: string,
): ClassSession[] {
  const isOver = (day: ClassSession) => day.session_date < today || day.ended_at;
  const planned = sessions
    .filter(day => day.club_plan && !isPhonesPlan(day) && isOver(day) && countsAsHeld(day))
    .map(({ session_date }) => session_date);
  return sessions.map(session => {
    if (!isPhonesPlan(session)) return session;
    const { session_date: day } = session;
    if (!planned.includes(day) && planned.some(other => other > day)) {
      return { ...session, plan_at: SENT_PLAN_AT };
    }
    return withField(withField(session, 'club_plan', undefined), 'plan_at', undefined);
  });
}
