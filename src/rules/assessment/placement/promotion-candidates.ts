/*
 * Picks the active children to consider for a move up, from the assessment that
 * latestRealByStudent holds for them or from their watch flag, and returns them sorted by learner
 * code.
 */
import { compareCodeUnits } from '../../../base/compare.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';
import { latestRealByStudent } from './latest-results.ts';

export interface PromotionCandidate {
  student_id: string;
  kind: 'ELIGIBLE' | 'WATCH';
  assessment_id: string | null;
}

/** Children to talk about for a move-up, in learner-code order. */
export function promotionCandidates(
  children: readonly Student[],
  assessments: readonly Assessment[],
): PromotionCandidate[] {
  const latest = latestRealByStudent(assessments);
  // The filter makes a new array, so the sort leaves the caller's list in its order.
  return children
    .filter(child => child.active)
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .flatMap(child => {
      const assessment = latest.get(child.student_id);
      const isEligible = assessment?.computed_result?.promotion_eligible === true;
      // Eligibility comes before the flag: a child with both is listed once, as ELIGIBLE. A child
      // without an assessment can get in by the flag alone, and then has a null assessment_id.
      if (!isEligible && !child.active_flags.includes('FLAG_PROMOTION_WATCH')) return [];
      return {
        student_id: child.student_id,
        kind: isEligible ? ('ELIGIBLE' as const) : ('WATCH' as const),
        assessment_id: assessment?.assessment_id ?? null,
      };
    });
}
