import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf, formatDate, isCalendarDate } from '../../../base/dates.ts';
import { latestWaveResult } from '../../assessment/big/wave-results.ts';
import { WAVE_LABELS } from '../../assessment/big/wave-texts.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import type { RealResult } from '../../club/move-up/move-up-advice.ts';
import type { Wave } from '../../model/club-constants.ts';
import { LEVEL_LABELS } from '../../model/student.ts';
import type { VrnhFormType } from '../../model/vrnh-form-record.ts';

/** The big assessment that belongs to each time point. */
export const VRNH_FORM_ROUNDS: Readonly<Record<VrnhFormType, Wave>> = {
  INITIAL: 'BASELINE',
  PROGRESS: 'MIDLINE',
  FINAL: 'ENDLINE',
};

/** Scoring practice has a result too, but it is never the child's. */
export function hasComputedResult(assessment: Assessment): assessment is RealResult {
  return isRealAssessment(assessment) && assessment.computed_result !== null;
}

/** Where a new form's suggestions come from unless the assessor chooses otherwise. */
export function vrnhSourceAssessment(
  assessments: readonly Assessment[],
  studentId: string,
  type: VrnhFormType,
  date: string,
): RealResult | null {
  return (
    latestWaveResult(assessments, studentId, VRNH_FORM_ROUNDS[type]) ??
    nearestAssessment(assessments, studentId, date)
  );
}

/** Of two that are equally near, the later. */
export function nearestAssessment(
  assessments: readonly Assessment[],
  studentId: string,
  date: string,
): RealResult | null {
  const latestFirst = assessments
    .filter(assessment => assessment.student_id === studentId)
    .sort(
      (a, b) =>
        compareCodeUnits(b.assessed_on, a.assessed_on) ||
        compareCodeUnits(b.completed_at ?? '', a.completed_at ?? ''),
    );
  return resultsNearestFirst(latestFirst, date)[0] ?? null;
}

/** Equally near ones keep their order, and so do all while there is no date. */
export function resultsNearestFirst(
  assessments: readonly Assessment[],
  date: string,
): RealResult[] {
  const results = assessments.filter(hasComputedResult);
  if (!isCalendarDate(date)) return results;
  const daysAway = (result: RealResult) =>
    Math.abs(dayNumberOf(result.assessed_on) - dayNumberOf(date));
  return results.sort((a, b) => daysAway(a) - daysAway(b));
}

/** `Baseline big assessment · 7 Mar 2026 · L2 · Words · app` */
export function sourceDescription(result: RealResult): string {
  const { wave, assessed_on, computed_result, source } = result;
  return [
    ...(wave ? [`${WAVE_LABELS[wave.wave].split(' ')[0]} big assessment`] : []),
    formatDate(assessed_on),
    LEVEL_LABELS[computed_result.assigned_level],
    source === 'PAPER' ? 'paper' : 'app',
  ].join(' · ');
}
