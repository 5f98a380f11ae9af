import { compareCodeUnits } from '../../../base/compare.ts';
import type { Assessment } from './assessment-record.ts';

/** Only these count for levels, flags, move-ups and "latest", everywhere. */
export function isRealAssessment(
  assessment: Pick<Assessment, 'status' | 'is_irr_practice'>,
): boolean {
  return assessment.status === 'COMPLETED' && assessment.is_irr_practice !== true;
}

export function finishedAt({
  completed_at,
  entered_at,
}: Pick<Assessment, 'completed_at' | 'entered_at'>): string {
  return completed_at ?? entered_at;
}

type Dated = Pick<Assessment, 'assessment_id' | 'assessed_on' | 'entered_at'> &
  Partial<Pick<Assessment, 'completed_at'>>;

/**
 * Newest first. Of two results of a day the one that ended last is newer, even if it began first. A children's list
 * brings only that time: by any other, a phone would keep another level than the laptop.
 */
export function compareAssessments(a: Dated, b: Dated): number {
  return (
    compareCodeUnits(b.assessed_on, a.assessed_on) ||
    Date.parse(b.completed_at ?? b.entered_at) - Date.parse(a.completed_at ?? a.entered_at) ||
    Date.parse(b.entered_at) - Date.parse(a.entered_at) ||
    compareCodeUnits(b.assessment_id, a.assessment_id)
  );
}

/** Two adults, each with a phone, may place a child on one day: that is no climb, and the later result counts. */
export function lastOfEachDay<Result extends Pick<Assessment, 'assessed_on'>>(
  newestFirst: readonly Result[],
): Result[] {
  return newestFirst.filter(
    ({ assessed_on }, index) => newestFirst[index - 1]?.assessed_on !== assessed_on,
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
