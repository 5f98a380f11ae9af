import { latestPlanFor, type NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { Student } from '../../model/student.ts';
import type { Evidence } from '../children/evidence.ts';
import { type MoveUpAdviceCard, moveUpAdviceCard } from './move-up-advice-card.ts';
import { type MoveUpReviewResult, sendForMoveUpReview } from './move-up-check.ts';
import { type MoveUpState, moveUpState } from './move-up-state.ts';

/** Whether a child may move up, and what is still to do for it. */
export interface MoveUpCase extends MoveUpState {
  card: MoveUpAdviceCard;
  /** Made from a failed made-up word check. */
  plan: NextStepPlan | null;
}

export function moveUpCase(child: Student, evidence: Evidence): MoveUpCase {
  const { assessments, checks, plans } = evidence;
  const state = moveUpState(child, assessments, checks);
  const { diagnostic_id } = state.check;
  return {
    ...state,
    card: moveUpAdviceCard(state),
    plan: diagnostic_id ? latestPlanFor(plans, diagnostic_id) : null,
  };
}

/** Sends the child as it is stored now: it may have changed level since the dialog opened. */
export function sendMoveUp(child: Student, evidence: Evidence): MoveUpReviewResult {
  const { advice, check } = moveUpCase(child, evidence);
  return sendForMoveUpReview(child, advice, check);
}
