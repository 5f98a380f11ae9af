import { compareCodeUnits } from '../../../base/compare.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { finishedAt } from '../../assessment/placement/latest-results.ts';
import {
  isDecidedPlan,
  type NextStepPlan,
  pendingPlanOf,
} from '../../assessment/skill/next-step-plans.ts';
import { isPlanOpen, openParts } from '../../assessment/skill/open-parts.ts';
import { planDateOf } from '../../assessment/skill/review-sounds.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import type { Student } from '../../model/student.ts';
import { TRACKS, trackOfGroupCode } from '../../model/tracks.ts';
import { isRegroupedAfter } from '../move-up/move-up-advice.ts';

type Practising = Pick<Student, 'student_id' | 'current_group' | 'group_assigned_at'>;

/** The newest plan that waits for review, else the newest by which the child practises. */
export function currentPlanOf(
  child: Practising,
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
 * or when the child leaves its level, unless it was moved down: the gap may be why. Plans whose check isn't among the
 * `checks`, as on a phone, count until then.
 */
export function plansInForce(
  children: readonly Practising[],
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
      .filter(
        plan =>
          isFirst ||
          !isRegroupedAfter(child, planDateOf(plan)) ||
          isBelowTrackOf(
            own.find(({ id }) => id === plan.source_assessment_id),
            child,
          ),
      )
      .filter(plan => isPlanOpen(plan, open, own));
  });
}

/** Whether the child is in a lower track now than when it was checked. */
function isBelowTrackOf(check: SkillCheck | undefined, { current_group }: Practising): boolean {
  const track = trackOfGroupCode(current_group);
  if (!check?.track || !track) return false;
  return TRACKS.indexOf(track) < TRACKS.indexOf(check.track);
}
