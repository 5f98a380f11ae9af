import { withField } from '../../../base/fields.ts';
import type { ClassSession } from '../../model/class-session.ts';

/*
 * To name the next lesson, a helper's phone works out what was taught on a day that was only checked in. It may not have
 * heard of all days before: its plan gives way to any other, and stays on the phone until an adult changes it. Only a
 * backup takes it along.
 */

/** Older than any other plan. */
const OWN_PLAN_AT = '2000-01-01T00:00:00.000Z';

export function asPhonesPlan(session: ClassSession): ClassSession {
  return { ...session, plan_at: OWN_PLAN_AT };
}

export function withoutPhonesPlan(session: ClassSession): ClassSession {
  if (session.plan_at !== OWN_PLAN_AT) return session;
  return withField(withField(session, 'club_plan', undefined), 'plan_at', undefined);
}

/** The backup may be all that is left of the club, and nobody else works out a day once later ones have been planned. */
export function withPhonesPlanDated(session: ClassSession): ClassSession {
  return session.plan_at === OWN_PLAN_AT ? { ...session, plan_at: session.created_at } : session;
}
