import {
  type MoveUpAdviceCard,
  moveUpAdviceCard,
} from '../../assessment/engine/skill/move-up-advice-card.ts';
import { latestPlanFor, type NextStepPlan } from '../../assessment/engine/skill/next-step-plans.ts';
import { type MoveUpSendStep, moveUpSendState } from '../rules/children/next-action.ts';
import type { Student } from '../rules/children/student.ts';
import { type MoveUpAdvice, moveUpAdvice } from '../rules/move-up/move-up-advice.ts';
import {
  type MoveUpCheck,
  type MoveUpReviewResult,
  moveUpCheckState,
  sendForMoveUpReview,
} from '../rules/move-up/move-up-check.ts';
import type { Evidence } from './roster-records.ts';

/** Later than any check: without a result to rest on, no check counts. */
const NEVER = '9999-12-31';

/** Whether a child may move up, and what is still to do for it. */
export interface MoveUpCase {
  advice: MoveUpAdvice;
  check: MoveUpCheck;
  card: MoveUpAdviceCard;
  step: MoveUpSendStep | null;
  /** Made from a failed made-up word check. */
  plan: NextStepPlan | null;
}

export function moveUpCase(child: Student, evidence: Evidence): MoveUpCase {
  const { assessments, checks, plans } = evidence;
  const advice = moveUpAdvice(child, assessments);
  const basis = assessments.find(({ assessment_id }) => assessment_id === advice.assessment_id);
  const check = moveUpCheckState(checks, child.student_id, basis?.assessed_on ?? NEVER);
  return {
    advice,
    check,
    card: moveUpAdviceCard(advice, check),
    step: moveUpSendState(advice, check, child),
    plan: check.diagnostic_id ? latestPlanFor(plans, check.diagnostic_id) : null,
  };
}

/** Sends the child as it is stored now: it may have changed level since the dialog opened. */
export function sendMoveUp(child: Student, evidence: Evidence): MoveUpReviewResult {
  const { advice, check } = moveUpCase(child, evidence);
  return sendForMoveUpReview(child, advice, check);
}
