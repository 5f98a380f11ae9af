import { compareCodeUnits } from '../../../base/compare.ts';
import type { HomePackId } from '../../course/cards/home-packs.ts';
import type { GrammarCard, NextStepSuggestion } from './next-step-suggestion.ts';
import type { SkillCheck } from './skill-check.ts';

export const FOCUS_SKILLS = [
  'sounds',
  'blend',
  'read',
  'understand',
  'grammar',
  'on_track',
] as const;
export type FocusSkill = (typeof FOCUS_SKILLS)[number];

export type PlanDecision = 'PENDING_REVIEW' | 'APPROVED' | 'OVERRIDDEN' | 'SUPERSEDED';

export interface TargetedItems {
  phonemes_to_flash: string[];
  words_for_chain: string[];
  grammar_card?: GrammarCard;
}

/** What a child practises next, in class and at home, after a skill check. */
export interface NextStepPlan {
  id: string;
  cohort_id: string;
  student_id: string;
  /** The skill check that it was made from. */
  source_assessment_id: string;
  created_at: string;
  engine_version: string;
  primary_focus_skill: FocusSkill;
  targeted_items: TargetedItems;
  classroom_next_step: string;
  home_pack: { id: HomePackId; minutes: number };
  parent_tip_id: number;
  parent_tip_en: string;
  parent_tip_ig: string;
  tier_suggestion: string;
  decision: PlanDecision;
  decided_by?: string;
  decided_at?: string;
  /** Why an adult changed the plan. */
  override_note?: string;
  updated_at: string;
  updated_by_device: string;
}

const FOCUS_SKILL_LABELS: ReadonlyMap<string, string> = new Map([
  ['sounds', 'Letters and sounds'],
  ['blend', 'Blending (made-up words)'],
  ['read', 'Reading words'],
  ['understand', 'Understanding'],
  ['grammar', 'Grammar'],
  ['on_track', 'On track'],
]);

/** A skill that this version doesn't know is shown as it is stored. */
export function focusSkillLabel(skill: string): string {
  return FOCUS_SKILL_LABELS.get(skill) ?? skill;
}

export const DECISION_LABELS: Readonly<Record<PlanDecision, string>> = {
  PENDING_REVIEW: 'Pending review',
  APPROVED: 'Approved',
  OVERRIDDEN: 'Changed and approved',
  SUPERSEDED: 'Replaced by a newer plan',
};

export const PLAN_CYCLE_STAGES = ['ASSESS', 'PLAN', 'PRACTISE', 'REVIEW', 'ADAPT'] as const;
export type PlanCycleStage = (typeof PLAN_CYCLE_STAGES)[number];

export function planCycleStage(plan: Pick<NextStepPlan, 'decision'> | null): PlanCycleStage {
  if (!plan || plan.decision === 'SUPERSEDED') return 'ASSESS';
  return plan.decision === 'PENDING_REVIEW' ? 'PLAN' : 'PRACTISE';
}

/** Whether an adult has said what the child practises next. */
export function isDecidedPlan({ decision }: Pick<NextStepPlan, 'decision'>): boolean {
  return decision === 'APPROVED' || decision === 'OVERRIDDEN';
}

/** The store sets the stamps. */
export function newNextStepPlan(
  check: SkillCheck,
  { hits: _, ...suggestion }: NextStepSuggestion,
  ids: { id: string; created_at: string },
): NextStepPlan {
  return {
    id: ids.id,
    created_at: ids.created_at,
    cohort_id: check.cohort_id,
    student_id: check.student_id,
    source_assessment_id: check.id,
    ...suggestion,
    decision: 'PENDING_REVIEW',
    updated_at: '',
    updated_by_device: '',
  };
}

/** The child's other plans that still wait for review, now replaced; decided ones stay in force. */
export function supersedePlans(
  plans: readonly NextStepPlan[],
  plan: Pick<NextStepPlan, 'id' | 'student_id'>,
): NextStepPlan[] {
  return plans
    .filter(({ id, student_id }) => student_id === plan.student_id && id !== plan.id)
    .filter(({ decision }) => decision === 'PENDING_REVIEW')
    .sort((a, b) => compareCodeUnits(a.id, b.id))
    .map(other => ({ ...other, decision: 'SUPERSEDED' }));
}

/** The plan made from a skill check. */
export function latestPlanFor(
  plans: readonly NextStepPlan[],
  skillCheckId: string,
): NextStepPlan | null {
  return newestPlan(plans.filter(plan => plan.source_assessment_id === skillCheckId));
}

/** The newest plan that waits for review, else the newest that was accepted. */
export function currentPlanOf(
  plans: readonly NextStepPlan[],
  studentId: string,
): NextStepPlan | null {
  const accepted = plans.filter(plan => plan.student_id === studentId && isDecidedPlan(plan));
  return pendingPlanOf(plans, studentId) ?? newestPlan(accepted);
}

/** The child's plan that waits for review. */
export function pendingPlanOf(
  plans: readonly NextStepPlan[],
  studentId: string,
): NextStepPlan | null {
  return newestPlan(
    plans.filter(
      ({ student_id, decision }) => student_id === studentId && decision === 'PENDING_REVIEW',
    ),
  );
}

function newestPlan(plans: readonly NextStepPlan[]): NextStepPlan | null {
  const newestFirst = [...plans].sort(
    (a, b) => compareCodeUnits(b.created_at, a.created_at) || compareCodeUnits(b.id, a.id),
  );
  return newestFirst[0] ?? null;
}
