/*
 * Chooses between the plan stored in a session and a ready-made one, and says which it was. A
 * stored plan that can't be parsed is passed over without an error.
 */
import { lessonOfPlan } from '../../rules/club/classes/session-lessons.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../rules/course/plan/plan-file.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { getStore, type Store } from '../../store/store.ts';
import { loadStaffMode } from './staff-mode.ts';

/** The session's own plan, always with the calendar's lesson, else the ready-made one. */
export async function loadSessionPlan(
  session: ClassSession | null,
  sessions: readonly ClassSession[],
  config: ClubConfig,
  store: Store = getStore(),
): Promise<{ plan: LessonPlan; stored: boolean }> {
  const parsed = session?.club_plan && parseStoredPlan(session.club_plan, config);
  if (session && parsed?.ok) {
    // `lesson` comes after the spread, so the calendar's lesson replaces the one in the stored
    // plan.
    return { plan: { ...parsed.schedule, lesson: lessonOfPlan(config, session) }, stored: true };
  }
  // The number of adults is needed for a ready-made plan alone, so it is not read before this
  // point.
  const staffMode = await loadStaffMode(sessions, store);
  return { plan: readyMadePlan({ config, sessions }, session, staffMode), stored: false };
}
