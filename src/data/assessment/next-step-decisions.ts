/*
 * Loads a child's plans and stores an adult's decision on one of them. Both savers fix the time
 * first, then pass a rule from plan-decisions to storeDecision, which runs it on the plan as
 * stored and returns the decided one. The plan they are given serves just for its id, so a stale
 * copy on the screen can't overwrite a newer decision. Refusals and a missing plan reach the
 * caller as errors whose message is one of the texts below.
 */
import { nowIso } from '../../base/dates.ts';
import type { NextStepPlan } from '../../rules/assessment/skill/next-step-plans.ts';
import {
  approvePlan,
  overridePlan,
  type PlanChanges,
  type PlanReview,
} from '../../rules/assessment/skill/plan-decisions.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import type { Student } from '../../rules/model/student.ts';
import { changeRecord } from '../../store/change-record.ts';
import { getStore } from '../../store/store.ts';

/** What an adult may change in a plan. */
export type CardChanges = Required<Pick<PlanChanges, 'classroom_next_step' | 'home_pack_id'>>;

export const NOTE_NEEDED = 'Write a short note on what you changed and why.';

/**
 * Keyed by the error codes of the rules. storeDecision takes its error type from these keys, so a
 * code without a text here would not compile.
 */
const REFUSALS = {
  NOT_PENDING: 'This plan was already decided.',
  NOTE_REQUIRED: NOTE_NEEDED,
  BAD_PACK: 'Choose another practice at home.',
} as const;

const PLAN_GONE = 'This plan is not on this device.';

/** All plans of the child as they are stored now. */
export function loadPlansOf({
  cohort_id,
  student_id,
}: Pick<Student, 'cohort_id' | 'student_id'>): Promise<NextStepPlan[]> {
  return getStore().nextStepPlans.query({ cohort_id, student_id });
}

export async function saveApprovedPlan(
  plan: NextStepPlan,
  teacherId: string,
): Promise<NextStepPlan> {
  const at = nowIso();
  return storeDecision(plan, stored => approvePlan(stored, teacherId, at));
}

export async function saveOverriddenPlan(
  plan: NextStepPlan,
  note: string,
  teacherId: string,
  changes: CardChanges,
  child: Pick<Student, 'display_name'>,
): Promise<NextStepPlan> {
  const first_name = firstNameOf(child);
  const at = nowIso();
  return storeDecision(plan, stored =>
    overridePlan(stored, note, teacherId, at, { ...changes, first_name }),
  );
}

/** Decides on the plan as it is stored now: another window may have been first. */
async function storeDecision(
  { id }: NextStepPlan,
  decide: (stored: NextStepPlan) => PlanReview<keyof typeof REFUSALS>,
): Promise<NextStepPlan> {
  // The rule runs inside the change, on the stored record. A refusal has to throw, since the
  // callback has no plan to hand back then.
  const decided = await changeRecord(getStore(), 'nextStepPlans', id, stored => {
    const review = decide(stored);
    if (!review.ok) throw new Error(REFUSALS[review.error]);
    return review.plan;
  });
  if (!decided) throw new Error(PLAN_GONE);
  return decided;
}
