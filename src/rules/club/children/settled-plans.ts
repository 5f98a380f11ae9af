import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { type NextStepPlan, supersedePlans } from '../../assessment/skill/next-step-plans.ts';
import { isPlanOpen, openParts } from '../../assessment/skill/open-parts.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { isRemovedCheck, plansAfterCorrections } from '../move-up/removed-checks.ts';

/**
 * The plans with those replaced on which nobody has to decide any more: of those about the same parts only the last
 * waits for review, and none about what a later check has found right. Two devices may each have made one, and neither
 * could replace the other's. When a check turns out to be another child's, the plan before it waits again.
 */
export function settlePlans(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): readonly NextStepPlan[] {
  const corrected = plansAfterCorrections(plans, checks);
  const checksOf = groupedBy(checks, check => check.student_id);
  const byId = new Map<string, NextStepPlan>();
  for (const [studentId, own] of groupedBy(corrected, plan => plan.student_id)) {
    const settled = settleOwn(own, checksOf.get(studentId) ?? [], studentId);
    for (const plan of settled) byId.set(plan.id, plan);
  }
  return byId.size === 0 ? corrected : corrected.map(plan => byId.get(plan.id) ?? plan);
}

/** The plans of one child that change. */
function settleOwn(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
  studentId: string,
): NextStepPlan[] {
  const open = openParts(checks, studentId);
  const removed = new Set(checks.filter(isRemovedCheck).map(({ id }) => id));
  const counting = inOrder(plans).filter(plan => !removed.has(plan.source_assessment_id));
  const last = counting.at(-1);
  // Nothing came in its place: its check, or that of the plan after it, was taken out. Without such a correction
  // another device has what came.
  const again =
    last?.decision === 'SUPERSEDED' &&
    isCorrectedSince(last, checks) &&
    isPlanOpen(last, open, checks)
      ? [{ ...last, decision: 'PENDING_REVIEW' as const }]
      : [];
  const inForce = [
    ...counting.filter(plan => plan.decision !== 'SUPERSEDED' && isPlanOpen(plan, open, checks)),
    ...again,
  ];
  const answered = plans.filter(
    plan => plan.decision === 'PENDING_REVIEW' && !inForce.includes(plan),
  );
  return [
    ...again,
    ...answered.map(plan => ({ ...plan, decision: 'SUPERSEDED' as const })),
    ...inForce.flatMap((plan, i) => supersedePlans(inForce.slice(0, i), plan, checks)),
  ];
}

function isCorrectedSince(
  { source_assessment_id }: NextStepPlan,
  checks: readonly SkillCheck[],
): boolean {
  const from = checks.find(({ id }) => id === source_assessment_id)?.assessed_on ?? '';
  return checks.some(({ corrected_at, assessed_on }) => corrected_at && assessed_on >= from);
}

/** A correction makes the plan of an earlier check anew: it still comes before that of a later one. */
function inOrder(plans: readonly NextStepPlan[]): NextStepPlan[] {
  const firstOf = new Map<string, string>();
  for (const plan of plans) {
    const first = firstOf.get(plan.source_assessment_id);
    if (!first || madeBy(plan) < first) firstOf.set(plan.source_assessment_id, madeBy(plan));
  }
  const checkedBy = (plan: NextStepPlan) => firstOf.get(plan.source_assessment_id)!;
  return [...plans].sort(
    (a, b) =>
      compareCodeUnits(checkedBy(a), checkedBy(b)) ||
      compareCodeUnits(madeBy(a), madeBy(b)) ||
      compareCodeUnits(a.id, b.id),
  );
}

/** A plan from a clock that runs ahead was made before it was decided on, whatever it says. */
function madeBy({ created_at, decided_at }: NextStepPlan): string {
  return decided_at && decided_at < created_at ? decided_at : created_at;
}
