import { compareCodeUnits } from '../../../base/compare.ts';
import { isOneOf } from '../../../base/fields.ts';
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from './assessment-record.ts';

export interface PromotionCandidate {
  student_id: string;
  kind: 'ELIGIBLE' | 'WATCH';
  assessment_id: string | null;
}

export interface LevelCounts {
  /** Every counted result has a level. */
  passed: boolean;
  total: number;
  by_level: Record<PlacementLevel, number>;
  unleveled: { student_id: string; assessment_id: string }[];
}

/** Only these count for levels, flags, move-ups and "latest", everywhere. */
export function isRealAssessment(
  assessment: Pick<Assessment, 'status' | 'is_irr_practice'>,
): boolean {
  return assessment.status === 'COMPLETED' && assessment.is_irr_practice !== true;
}

type Dated = Pick<Assessment, 'assessment_id' | 'assessed_on' | 'entered_at'>;

/** Newest first. */
export function compareAssessments(a: Dated, b: Dated): number {
  return (
    compareCodeUnits(b.assessed_on, a.assessed_on) ||
    Date.parse(b.entered_at) - Date.parse(a.entered_at) ||
    compareCodeUnits(b.assessment_id, a.assessment_id)
  );
}

export function latestRealByStudent(assessments: readonly Assessment[]): Map<string, Assessment> {
  const latest = new Map<string, Assessment>();
  for (const assessment of assessments) {
    if (!isRealAssessment(assessment)) continue;
    const known = latest.get(assessment.student_id);
    if (!known || compareAssessments(assessment, known) < 0) {
      latest.set(assessment.student_id, assessment);
    }
  }
  return latest;
}

/** Children to talk about for a move-up, in learner-code order. */
export function promotionCandidates(
  children: readonly Student[],
  assessments: readonly Assessment[],
): PromotionCandidate[] {
  const latest = latestRealByStudent(assessments);
  return children
    .filter(child => child.active)
    .sort((a, b) => compareCodeUnits(a.learner_code, b.learner_code))
    .flatMap(child => {
      const assessment = latest.get(child.student_id);
      const isEligible = assessment?.computed_result?.promotion_eligible === true;
      if (!isEligible && !child.active_flags.includes('FLAG_PROMOTION_WATCH')) return [];
      return {
        student_id: child.student_id,
        kind: isEligible ? ('ELIGIBLE' as const) : ('WATCH' as const),
        assessment_id: assessment?.assessment_id ?? null,
      };
    });
}

export function levelCounts(assessments: readonly Assessment[]): LevelCounts {
  const latest = [...latestRealByStudent(assessments).values()];
  const by_level = Object.fromEntries(PLACEMENT_LEVELS.map(level => [level, 0])) as Record<
    PlacementLevel,
    number
  >;
  const unleveled: LevelCounts['unleveled'] = [];
  for (const { computed_result, student_id, assessment_id } of latest) {
    const level = computed_result?.assigned_level;
    if (isPlacementLevel(level)) by_level[level]++;
    else unleveled.push({ student_id, assessment_id });
  }
  return { passed: unleveled.length === 0, total: latest.length, by_level, unleveled };
}

export function isPlacementLevel(value: unknown): value is PlacementLevel {
  return isOneOf(PLACEMENT_LEVELS, value);
}
