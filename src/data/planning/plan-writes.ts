import { foldBuddyIntoStory } from '../../rules/course/plan/fold-buddy-reading.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../rules/course/plan/plan-file.ts';
import {
  markBlockDone,
  undoBlockDone,
  undoMarksOfGoneBlocks,
} from '../../rules/course/run/finished-blocks.ts';
import { retargetRun } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { getStore } from '../../store/store.ts';
import { updateSession } from '../club/sessions.ts';

/* The builder's writes. Each changes only its own fields of the session as it is stored by then. */

/** A session that is running moves along with its plan. Null when the session is gone. */
export function storePlan(
  sessionId: string,
  plan: LessonPlan,
  seat: Seat | null,
): Promise<ClassSession | null> {
  return updateSession(sessionId, stored => {
    const now = getStore().nowIso();
    const run = stored.timeline_run;
    return {
      ...undoMarksOfGoneBlocks(stored, plan, now),
      club_plan: plan,
      ...(run && { timeline_run: retargetRun(run, plan, now, seat) }),
    };
  });
}

export function storeBlockDone(
  sessionId: string,
  { id, track }: { id: string; track: string | null },
  isDone: boolean,
  seat: Seat | null,
): Promise<ClassSession | null> {
  return updateSession(sessionId, stored => {
    const now = getStore().nowIso();
    return isDone
      ? markBlockDone(stored, id, track, now, seat)
      : undoBlockDone(stored, id, track, now);
  });
}

/**
 * Takes the reading buddies out of an older plan, so that the big screen runs what the builder
 * shows. A session that has ended keeps its plan as it was taught.
 */
export async function storeFoldedPlan(
  session: ClassSession,
  config: ClubConfig,
  seat: Seat | null,
): Promise<ClassSession> {
  const parsed = parseStoredPlan(session.club_plan, config);
  if (!parsed.ok || session.ended_at) return session;
  const folded = foldBuddyIntoStory(parsed.schedule);
  if (folded === parsed.schedule || !parseStoredPlan(folded, config).ok) return session;
  return (await storePlan(session.class_session_id, folded, seat)) ?? session;
}
