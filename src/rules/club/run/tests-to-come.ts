import { hasNoPlacementChecks } from '../../assessment/hub/assessment-blocks.ts';
import { presentIds } from '../../model/attendance-weeks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonFacts } from '../classes/session-lessons.ts';
import { planForTests } from './ready-made-plan.ts';

/** Whether a day still to come before the session has time for tests: only then is it known who needs one after it. */
export function areTestsToCome(
  session: Pick<ClassSession, 'session_date'>,
  facts: LessonFacts,
  today: string,
): boolean {
  return facts.sessions.some(
    day =>
      day.session_date >= today &&
      day.session_date < session.session_date &&
      !day.ended_at &&
      presentIds(day).size === 0 &&
      !hasNoPlacementChecks(planForTests(facts, day)),
  );
}
