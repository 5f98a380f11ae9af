/*
 * Counts how many enabled blocks of a session's stored plan are done for one class, and shortens
 * that to a mark. `sessionBlockCounts` returns a function that parses the plan, takes the class's
 * parts of it and asks `isRowDone` about each. Its result can go straight into `blocksMark`, which
 * takes null as well.
 */
import { type ClassPart, classParts } from '../../course/plan/classes/class-parts.ts';
import type { PlanClass } from '../../course/plan/classes/plan-classes.ts';
import type { LessonPlan } from '../../course/plan/lesson-plan.ts';
import { parseStoredPlan } from '../../course/plan/plan-file.ts';
import { doneKeyOfRow, isBlockDoneForClass } from '../../course/run/finished-blocks.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { LessonFacts } from './session-lessons.ts';

export interface BlockCount {
  done: number;
  total: number;
}

export type BlockCountOf = (session: ClassSession, cls: PlanClass) => BlockCount | null;

/** The counts alone: they need neither lessons nor times, and the plan is read once for all classes. */
export function sessionBlockCounts({ config }: Pick<LessonFacts, 'config'>): BlockCountOf {
  // The key is the session object, not its id: a changed copy is parsed anew, but a session
  // altered in place would keep its old plan.
  const plans = new Map<ClassSession, LessonPlan | null>();
  const readPlan = ({ club_plan }: ClassSession) => {
    const parsed = club_plan && parseStoredPlan(club_plan, config);
    return parsed?.ok ? parsed.schedule : null;
  };
  return (session, cls) => {
    // Null is a stored answer too, so `has` decides: an absent or unreadable plan is not tried
    // again for the next class.
    const plan = plans.has(session) ? plans.get(session)! : readPlan(session);
    plans.set(session, plan);
    if (!plan) return null;
    const parts = classParts(plan, cls, config).filter(({ enabled }) => enabled);
    const done = parts.filter(part => isRowDone(session, plan, part, cls));
    return { done: done.length, total: parts.length };
  };
}

export function isRowDone(
  session: ClassSession,
  plan: LessonPlan,
  row: ClassPart,
  { key, level }: PlanClass,
): boolean {
  const { id, track } = doneKeyOfRow(plan.blocks, row, key);
  return isBlockDoneForClass(session, id, track, level);
}

export const ALL_BLOCKS_DONE = '✓';

/** `3/7`, or a tick when every block is done. Where nobody ticked any off, they may all have been taught. */
export function blocksMark(plan: BlockCount | null): string | null {
  // This also covers a plan with no enabled blocks: 0 of 0 gives null, not a tick.
  if (!plan?.done) return null;
  return plan.done === plan.total ? ALL_BLOCKS_DONE : `${plan.done}/${plan.total}`;
}
