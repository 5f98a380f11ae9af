import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { type NextStepPlan, supersedePlans } from '../../assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { checksPassedSince } from '../../assessment/skill/skill-check-choice.ts';
import { isRemovedCheck, plansAfterCorrections } from '../../club/move-up/removed-checks.ts';

/**
 * Two devices may each have made a plan for a child, and neither could replace the other's: only the last still
 * waits for review. When its skill check turns out to be another child's, the one before it waits again.
 */
export function settlePlans(
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
): readonly NextStepPlan[] {
  const corrected = plansAfterCorrections(plans, checks);
  const removed = new Set(checks.filter(isRemovedCheck).map(({ id }) => id));
  const passed = checksPassedSince(checks);
  const byChild = [...groupedBy(corrected, plan => plan.student_id).values()];
  const changed = byChild.flatMap(unsorted => {
    const own = inOrder(unsorted);
    const counting = own.filter(plan => !removed.has(plan.source_assessment_id));
    const last = counting.at(-1);
    if (last && passed.has(last.source_assessment_id)) {
      return supersedePlans(own, { id: '', student_id: last.student_id });
    }
    // Nothing came in its place: its check, or that of the plan after it, was taken out.
    if (last?.decision === 'SUPERSEDED') {
      return [{ ...last, decision: 'PENDING_REVIEW' as const }, ...supersedePlans(own, last)];
    }
    const inForce = counting.filter(({ decision }) => decision !== 'SUPERSEDED').at(-1);
    return inForce ? supersedePlans(own, inForce) : [];
  });
  if (changed.length === 0) return corrected;
  const byId = new Map(changed.map(plan => [plan.id, plan]));
  return corrected.map(plan => byId.get(plan.id) ?? plan);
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
