import { compareCodeUnits } from '../../../base/compare.ts';
import { dayNumberOf, formatDate, isCalendarDate } from '../../../base/dates.ts';
import { REST_WEEKS } from '../../assessment/big/assessment-windows.ts';
import { latestWaveResult } from '../../assessment/big/wave-results.ts';
import { WAVE_NAMES } from '../../assessment/big/wave-texts.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import type { RealResult } from '../../club/move-up/move-up-advice.ts';
import { SESSIONS_PER_SEASON } from '../../course/calendar/club-cycles.ts';
import type { Wave } from '../../model/club-constants.ts';
import { LEVEL_LABELS } from '../../model/student.ts';
import type { VrnhFormRecord, VrnhFormType } from '../../model/vrnh-form-record.ts';

const HALF_CYCLE_DAYS = 7 * SESSIONS_PER_SEASON;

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

/**
 * Where a new form's suggestions come from unless the assessor chooses otherwise. A big assessment that another of the
 * child's `forms` rests on would tell the clinic that nothing has changed since.
 */
export function vrnhSourceAssessment(
  assessments: readonly Assessment[],
  studentId: string,
  type: VrnhFormType,
  date: string,
  forms: readonly VrnhFormRecord[] = [],
): RealResult | null {
  const used = forms.map(form => form.source_assessment_id);
  // A child who joined between two rounds has learnt by the next: a form filled in late is about the days before.
  const lastDay = dayNumberOf(date) + 7 * REST_WEEKS;
  const ofRound = assessments.filter(
    ({ wave, assessment_id, assessed_on }) =>
      wave?.wave === VRNH_FORM_ROUNDS[type] &&
      !used.includes(assessment_id) &&
      dayNumberOf(assessed_on) <= lastDay,
  );
  const nearest = nearestAssessment(ofRound, studentId, date);
  if (!nearest) return nearestAssessment(assessments, studentId, date);
  // The round comes again every cycle. One that was run twice counts by its later run.
  const ofCycle = ofRound.filter(each => daysBetween(each, nearest.assessed_on) < HALF_CYCLE_DAYS);
  return latestWaveResult(ofCycle, studentId);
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
  return results.sort((a, b) => daysBetween(a, date) - daysBetween(b, date));
}

function daysBetween({ assessed_on }: Assessment, date: string): number {
  return Math.abs(dayNumberOf(assessed_on) - dayNumberOf(date));
}

/** `Baseline big assessment · 7 Mar 2026 · L2 · Words · app` */
export function sourceDescription(result: RealResult): string {
  const { wave, assessed_on, computed_result, source } = result;
  return [
    ...(wave ? [`${WAVE_NAMES[wave.wave]} big assessment`] : []),
    formatDate(assessed_on),
    LEVEL_LABELS[computed_result.assigned_level],
    source === 'PAPER' ? 'paper' : 'app',
  ].join(' · ');
}
