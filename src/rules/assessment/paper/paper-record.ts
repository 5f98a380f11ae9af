import { applyWaveToRecord, newWaveRecord } from '../big/wave-record.ts';
import type { WaveRunContent } from '../big/wave-state.ts';
import {
  type Assessment,
  applyRunToRecord,
  type NewAssessmentInput,
  newPlacementRecord,
  type RunContext,
} from '../placement/assessment-record.ts';
import { compareAssessments, latestRealByStudent } from '../placement/latest-results.ts';
import type { PlacementBundle } from '../placement/placement-bundle.ts';
import type { RouteOverride } from './off-route.ts';
import type { PaperProgress } from './paper-progress.ts';
import type { WavePaperProgress } from './wave-paper-progress.ts';

/** What both kinds of sheets need for their record. */
export interface PaperRecordInput
  extends Pick<
    NewAssessmentInput,
    'assessment_id' | 'cohort' | 'student_id' | 'device_id' | 'teacher'
  > {
  /** The date on the paper. */
  assessed_on: string;
  /** When typing began. */
  entered_at: string;
  now: string;
  ctx: RunContext;
}

/** The assessment that a placement sheet gives; null while parts are still to come. */
export function buildPaperRecord(
  input: PaperRecordInput & { progress: PaperProgress; bundle: PlacementBundle },
): Assessment | null {
  const { progress, bundle, ctx, now } = input;
  const { machine, overrides } = progress;
  if (machine.status === 'IN_PROGRESS') return null;
  const record = newPlacementRecord({ ...newRecordInput(input), form_id: machine.form_id });
  return asPaper(applyRunToRecord(record, machine, bundle, ctx, now), overrides);
}

/** The assessment that a big-assessment sheet gives; null while sections are still to come. */
export function buildWavePaperRecord(
  input: PaperRecordInput & { progress: WavePaperProgress; content: WaveRunContent },
): Assessment | null {
  const { progress, content, ctx, now } = input;
  const { state, overrides } = progress;
  if (state.phase !== 'DONE' && state.phase !== 'ABORTED_NO_ASSENT') return null;
  const { wave, form_id } = state;
  const record = newWaveRecord({ ...newRecordInput(input), wave, form_id });
  return asPaper(applyWaveToRecord(record, state, content, ctx, now), overrides);
}

/**
 * The child's newest real assessment that is older than the sheet: a sheet found weeks later is
 * still judged by what was known on its day. A sheet that was typed in before is not its own past:
 * its errors would count twice.
 */
export function previousRealBefore(
  assessments: readonly Assessment[],
  student_id: string,
  ref: Pick<Assessment, 'assessment_id' | 'assessed_on' | 'entered_at' | 'form_id'>,
): Assessment | null {
  const isSameSheet = ({ assessed_on, form_id }: Assessment) =>
    assessed_on === ref.assessed_on && form_id === ref.form_id;
  const older = assessments.filter(
    assessment =>
      assessment.student_id === student_id &&
      compareAssessments(ref, assessment) < 0 &&
      !isSameSheet(assessment),
  );
  return latestRealByStudent(older).get(student_id) ?? null;
}

function newRecordInput(input: PaperRecordInput): Omit<NewAssessmentInput, 'form_id'> {
  const { assessment_id, cohort, student_id, device_id, teacher, assessed_on, entered_at } = input;
  return {
    assessment_id,
    cohort,
    student_id,
    device_id,
    teacher,
    class_session_id: null,
    today: assessed_on,
    now: entered_at,
  };
}

/** The time spent typing is no duration of the assessment. */
function asPaper(record: Assessment, overrides: readonly RouteOverride[]): Assessment {
  return {
    ...record,
    source: 'PAPER',
    duration_sec: null,
    ...(overrides.length > 0 && { paper_route_overrides: [...overrides] }),
  };
}
