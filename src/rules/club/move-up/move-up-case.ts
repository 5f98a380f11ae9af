import { latestPlanFor, type NextStepPlan } from '../../assessment/skill/next-step-plans.ts';
import type { ClassSession, PromotionDecision } from '../../model/class-session.ts';
import type { Student } from '../../model/student.ts';
import type { Evidence } from '../children/evidence.ts';
import { assessmentsOfWeek, sessionsOfWeek } from '../sessions/records-of-week.ts';
import { SPLIT_BASE_4_TRACKS } from '../sessions/seat-layouts.ts';
import { type MoveUpAdviceCard, moveUpAdviceCard } from './move-up-advice-card.ts';
import { type MoveUpReviewResult, sendForMoveUpReview } from './move-up-check.ts';
import { type MoveUpState, moveUpState } from './move-up-state.ts';
import { promotionRows, withWatchFlag } from './promotions.ts';

const PLACED_ELSEWHERE =
  'The result is on another device: see there whether the child may move up.';

/** Whether a child may move up, and what is still to do for it. */
export interface MoveUpCase extends MoveUpState {
  card: MoveUpAdviceCard;
  /** Made from a failed made-up word check. */
  plan: NextStepPlan | null;
}

export function moveUpCase(child: Student, evidence: Evidence): MoveUpCase {
  const { assessments, checks, plans } = evidence;
  const state = moveUpState(child, assessments, checks);
  const { advice, check } = state;
  const card = moveUpAdviceCard(advice, check, state);
  const isPlacedElsewhere = advice.reasons.includes('NO_PLACEMENT') && child.last_assessed_at;
  return {
    ...state,
    card: isPlacedElsewhere ? { ...card, detail: PLACED_ELSEWHERE } : card,
    plan: check.diagnostic_id ? latestPlanFor(plans, check.diagnostic_id) : null,
  };
}

/** Sends the child as it is stored now: it may have changed level since the dialog opened. */
export function sendMoveUp(child: Student, evidence: Evidence): MoveUpReviewResult {
  const { advice, check } = moveUpCase(child, evidence);
  return sendForMoveUpReview(child, advice, check);
}

/** The decision of a week that the session review would go on showing if the child were sent now. */
export function decisionBarringSend(
  child: Student,
  assessments: Evidence['assessments'],
  sessions: readonly ClassSession[],
  week: number,
): PromotionDecision | null {
  const [row] = promotionRows(
    [withWatchFlag(child, true)],
    assessmentsOfWeek(assessments, week),
    sessionsOfWeek(sessions, week),
    SPLIT_BASE_4_TRACKS,
  );
  return row?.decision ?? null;
}
