/*
 * Stores an adult's decision on a next-step plan, whether approved or changed. Both ways stamp it
 * with the store's own time and let the engine judge it; storeDecision then either writes the
 * reviewed plan or throws the refusal as a readable sentence.
 */
import { firstNameOf } from '../../club/rules/first-name.ts';
import type { Student } from '../../club/rules/student.ts';
import { getStore } from '../../store/store.ts';
import {
  approvePlan,
  type NextStepPlan,
  overridePlan,
  type PlanChanges,
  type PlanReview,
} from '../engine/skill/next-step-plans.ts';

/** What an adult may change in a plan. */
export type CardChanges = Required<Pick<PlanChanges, 'classroom_next_step' | 'home_pack_id'>>;

export const NOTE_NEEDED = 'Write a short note on what you changed and why.';

/**
 * The keys are the engine's error codes. The type of storeDecision is built on them, so a new code
 * without a sentence fails the type check.
 */
const REFUSALS = {
  NOT_PENDING: 'This plan was already decided.',
  NOTE_REQUIRED: NOTE_NEEDED,
  BAD_PACK: 'Choose another practice at home.',
} as const;

export function saveApprovedPlan(plan: NextStepPlan, teacherId: string): Promise<NextStepPlan> {
  return storeDecision(approvePlan(plan, teacherId, getStore().nowIso()));
}

export function saveOverriddenPlan(
  plan: NextStepPlan,
  note: string,
  teacherId: string,
  changes: CardChanges,
  child: Pick<Student, 'display_name'>,
): Promise<NextStepPlan> {
  const first_name = firstNameOf(child.display_name);
  const at = getStore().nowIso();
  // The first name comes last in the spread, so nothing in the changes can replace it.
  return storeDecision(overridePlan(plan, note, teacherId, at, { ...changes, first_name }));
}

async function storeDecision(review: PlanReview<keyof typeof REFUSALS>): Promise<NextStepPlan> {
  if (!review.ok) throw new Error(REFUSALS[review.error]);
  return getStore().nextStepPlans.put(review.plan);
}
