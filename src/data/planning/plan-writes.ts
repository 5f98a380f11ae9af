import { withoutRehearsal } from '../../rules/club/run/rehearsal.ts';
import { withAdultNames } from '../../rules/club/sessions/session-adults.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import {
  markBlockDone,
  undoBlockDone,
  undoMarksOfGoneBlocks,
} from '../../rules/course/run/finished-blocks.ts';
import { retargetRun } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import { getStore } from '../../store/store.ts';
import { updatePlan } from '../club/run-writes.ts';
import { updateSession } from '../club/update-session.ts';

/* The builder's writes. Each changes only its own fields of the session as it is stored by then. */

/** A session that is running moves along with its plan. Null when the session is gone. */
export async function storePlan(
  sessionId: string,
  plan: LessonPlan,
  seat: Seat | null,
  isLaptop = true,
): Promise<ClassSession | null> {
  const store = getStore();
  const teachers = await store.listTeachers().catch(() => store.listTeachersForLogin());
  const change = (stored: ClassSession) => withAdultNames(withPlan(stored, plan, seat), teachers);
  return updatePlan(sessionId, change, isLaptop);
}

function withPlan(stored: ClassSession, plan: LessonPlan, seat: Seat | null): ClassSession {
  const now = getStore().nowIso();
  // Moved along with the plan, it would pass for a run of today.
  const session = withoutRehearsal(stored, new Date());
  const run = session.timeline_run;
  return {
    ...undoMarksOfGoneBlocks(session, plan, now),
    club_plan: plan,
    ...(run && { timeline_run: retargetRun(run, plan, now, seat) }),
  };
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
