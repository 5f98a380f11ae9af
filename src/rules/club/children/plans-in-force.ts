import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { finishedAt } from '../../assessment/placement/removed-results.ts';
import {
  isDecidedPlan,
  type NextStepPlan,
  pendingPlanOf,
} from '../../assessment/skill/next-step-plans.ts';
import { isPlanOpen, openParts } from '../../assessment/skill/open-parts.ts';
import { planDateOf } from '../../assessment/skill/review-sounds.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { Student } from '../../model/student.ts';
import { isRegroupedAfter } from '../move-up/move-up-advice.ts';

/** The newest plan that waits for review, else the newest by which the child practises. */
export function currentPlanOf(
  child: Pick<Student, 'student_id' | 'group_assigned_at'>,
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
  assessments: readonly Assessment[],
): NextStepPlan | null {
  const accepted = plansInForce([child], plans, checks, assessments).sort(
    (a, b) => compareCodeUnits(b.created_at, a.created_at) || compareCodeUnits(b.id, a.id),
  );
  return pendingPlanOf(plans, child.student_id) ?? accepted[0] ?? null;
}

/**
 * The decided plans by which children still practise. One ends when a later check finds no more gap in what it is about,
 * or when the child leaves its level. Plans whose check isn't among the `checks`, as on a phone, count until then.
 */
export function plansInForce(
  children: readonly Pick<Student, 'student_id' | 'group_assigned_at'>[],
  plans: readonly NextStepPlan[],
  checks: readonly SkillCheck[],
  assessments: readonly Assessment[],
): NextStepPlan[] {
  const plansOf = groupedBy(plans.filter(isDecidedPlan), plan => plan.student_id);
  const checksOf = groupedBy(checks, check => check.student_id);
  // Only a first result gives a level by itself: there was none to leave.
  const firstLevels = new Set(assessments.map(finishedAt));
  return children.flatMap(child => {
    const own = checksOf.get(child.student_id) ?? [];
    const open = openParts(own, child.student_id);
    const isFirst = firstLevels.has(child.group_assigned_at ?? '');
    return (plansOf.get(child.student_id) ?? [])
      .filter(plan => isFirst || !isRegroupedAfter(child, planDateOf(plan)))
      .filter(plan => isPlanOpen(plan, open, own));
  });
}
