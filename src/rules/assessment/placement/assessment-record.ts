import { type ClubConfig, type Cohort, normalizeName } from '../../model/club-config.ts';
import type { L1Flag, PlacementFormId, PlacementStep, Seat } from '../../model/club-constants.ts';
import { weekNumberOf } from '../../model/club-weeks.ts';
import { bandOf, type GroupCode } from '../../model/levels.ts';
import type { Student } from '../../model/student.ts';
import { GROUP_CODE_OF_TRACK, type Track } from '../../model/tracks.ts';
import type { WaveResult, WaveRunState } from '../big/wave-state.ts';
import { assessmentTagCounts, emptyTagCounts, type TagCounts } from '../marks/scoring.ts';
import { computePlacementResult } from './compute-result.ts';
import { isRealAssessment, latestRealByStudent } from './latest-results.ts';
import type { AssessmentFormId, PlacementBundle } from './placement-bundle.ts';
import type { PlacementResult } from './placement-result.ts';
import { formOf, newRunState } from './placement-run.ts';
import type { PlacementRunState, RunSubtasks, SectionTimestamps } from './placement-state.ts';

const SECONDS_PER_DAY = 86_400;

/** A placement or big assessment of one child (table `assessments`). */
export interface Assessment {
  assessment_id: string;
  cohort_id: string;
  device_id: string;
  class_session_id: string | null;
  student_id: string;
  assessor_teacher_id: string;
  assessor_seat: Seat | null;
  form_id: AssessmentFormId;
  /** Scoring practice never counts for a child. */
  is_irr_practice: boolean;
  verbal_assent_granted: boolean;
  source: 'APP' | 'PAPER';
  assessed_on: string;
  week_number: number;
  entered_at: string;
  status: 'IN_PROGRESS' | 'COMPLETED' | 'ABORTED_NO_ASSENT' | 'ABANDONED';
  path: PlacementStep[];
  started_at: string;
  completed_at: string | null;
  duration_sec: number | null;
  section_timestamps: SectionTimestamps;
  subtasks: RunSubtasks;
  tag_counts: TagCounts;
  /** False on copies from a results summary, which travel without their marks. */
  has_marks: boolean;
  computed_result: PlacementResult | null;
  sync_status: 'LOCAL_ONLY';
  /** Only while a placement is open on the device that runs it. */
  machine_state?: PlacementRunState;
  /** Only while a big assessment is open on the device that runs it. */
  wave_machine_state?: WaveRunState;
  wave?: WaveResult;
  form_override_reason?: string;
  paper_route_overrides?: { expected: PlacementStep; entered: PlacementStep }[];
  updated_at: string;
  updated_by_device: string;
}

export interface NewAssessmentInput {
  assessment_id: string;
  cohort: Pick<Cohort, 'cohort_id' | 'start_date'>;
  device_id: string;
  class_session_id: string | null;
  student_id: string;
  teacher: { teacher_id: string; seat: Seat | null };
  form_id: AssessmentFormId;
  today: string;
  now: string;
}

/** What finishing a run needs to know about the child and the club. */
export interface RunContext {
  current: Student;
  previousSession: Assessment | null;
  config: ClubConfig;
}

export function newAssessmentRecord(input: NewAssessmentInput): Assessment {
  const { cohort, teacher, today, now, device_id } = input;
  return {
    assessment_id: input.assessment_id,
    cohort_id: cohort.cohort_id,
    device_id,
    class_session_id: input.class_session_id,
    student_id: input.student_id,
    assessor_teacher_id: teacher.teacher_id,
    assessor_seat: teacher.seat,
    form_id: input.form_id,
    is_irr_practice: false,
    verbal_assent_granted: false,
    source: 'APP',
    assessed_on: today,
    week_number: weekNumberOf(today, cohort.start_date),
    entered_at: now,
    status: 'IN_PROGRESS',
    path: ['S0'],
    started_at: now,
    completed_at: null,
    duration_sec: null,
    section_timestamps: {},
    subtasks: {},
    tag_counts: emptyTagCounts(),
    has_marks: true,
    computed_result: null,
    sync_status: 'LOCAL_ONLY',
    updated_at: now,
    updated_by_device: device_id,
  };
}

export function newPlacementRecord(input: NewAssessmentInput): Assessment {
  return { ...newAssessmentRecord(input), machine_state: newRunState(input.form_id, input.now) };
}

export function isFormOverride(chosen: PlacementFormId, suggested: PlacementFormId): boolean {
  return chosen !== suggested;
}

/** Null once the child has agreed to read, or when another form lacks its reason. */
export function switchPlacementForm(
  record: Assessment,
  chosen: PlacementFormId,
  suggested: PlacementFormId,
  reason: string,
): Assessment | null {
  if (record.status !== 'IN_PROGRESS' || record.machine_state?.state !== 'S0') return null;
  const { form_override_reason: _, ...rest } = record;
  const switched = {
    ...rest,
    form_id: chosen,
    machine_state: newRunState(chosen, record.machine_state.state_started_at),
  };
  if (!isFormOverride(chosen, suggested)) return switched;
  const form_override_reason = normalizeName(reason);
  return form_override_reason ? { ...switched, form_override_reason } : null;
}

export function copyRunToRecord(
  record: Assessment,
  run: PlacementRunState,
  bundle: PlacementBundle,
): Assessment {
  return {
    ...record,
    form_id: run.form_id,
    status: run.status,
    path: [...run.path],
    verbal_assent_granted: run.verbal_assent_granted,
    section_timestamps: run.section_timestamps,
    subtasks: run.subtasks,
    tag_counts: assessmentTagCounts(formOf(bundle, run.form_id), run.subtasks),
  };
}

/** The record after each step of its run; the last step finishes it. */
export function applyRunToRecord(
  record: Assessment,
  run: PlacementRunState,
  bundle: PlacementBundle,
  context: RunContext,
  at: string,
): Assessment {
  const copied = copyRunToRecord(record, run, bundle);
  if (run.status === 'IN_PROGRESS') return { ...copied, machine_state: run };
  const { machine_state: _, ...ended } = copied;
  return finishAssessment(ended, run, bundle, context, at);
}

export function finishAssessment(
  record: Assessment,
  run: PlacementRunState,
  bundle: PlacementBundle,
  context: RunContext,
  at: string,
  l1Flags: readonly L1Flag[] = [],
): Assessment {
  const completed_at = endOfRun(record, at);
  const ended: Assessment = {
    ...record,
    status: run.status,
    completed_at,
    duration_sec: wholeSecondsBetween(record.started_at, completed_at),
    computed_result: null,
  };
  if (run.status === 'ABORTED_NO_ASSENT' || run.assigned_level === null) return ended;
  const input = {
    level: run.assigned_level,
    subtasks: run.subtasks,
    tag_counts: record.tag_counts,
    l1_flags: l1Flags,
    current: context.current,
    previousSession: context.previousSession,
    machineFlags: run.flags,
  };
  return {
    ...ended,
    computed_result: computePlacementResult(input, bundle.scoring_rules, context.config),
  };
}

/** An assessment left before its end never counts. Null when it has ended already. */
export function abandonAssessment(record: Assessment, at: string): Assessment | null {
  if (record.status !== 'IN_PROGRESS') return null;
  const { machine_state: _, wave_machine_state: __, ...rest } = record;
  const completed_at = endOfRun(record, at);
  return {
    ...rest,
    status: 'ABANDONED',
    completed_at,
    duration_sec: wholeSecondsBetween(record.started_at, completed_at),
  };
}

/**
 * A finished assessment in which another child read. From now on it is like one that was left before its end. Null for
 * one that gave no result.
 */
export function removeResult({ wave: _, ...record }: Assessment): Assessment | null {
  if (!isRealAssessment(record) || !record.computed_result) return null;
  return { ...record, status: 'ABANDONED', computed_result: null };
}

/** On the day of its start, which a wrong clock doesn't show. But that still tells how long the run took. */
function endOfRun({ started_at, section_timestamps }: Assessment, at: string): string {
  const [startMs, atMs] = [Date.parse(started_at), Date.parse(at)];
  const begunMs = Date.parse(section_timestamps.S0?.start ?? started_at);
  const isByClockAhead = startMs < begunMs && begunMs <= atMs;
  if (atMs >= startMs && !isByClockAhead) return at;
  return new Date(startMs + Math.max(0, atMs - begunMs)).toISOString();
}

/** A clock set back during the run gives 0, never less. Null for one that was put forward by days or years. */
function wholeSecondsBetween(start: string, end: string): number | null {
  const seconds = Math.max(0, Math.round((Date.parse(end) - Date.parse(start)) / 1000));
  return seconds < SECONDS_PER_DAY ? seconds : null;
}

export function previousRealAssessment(
  records: readonly Assessment[],
  studentId: string,
  withoutId: string,
): Assessment | null {
  const others = records.filter(
    record => record.student_id === studentId && record.assessment_id !== withoutId,
  );
  return latestRealByStudent(others).get(studentId) ?? null;
}

/** Records older than the timed story passed its step without a reading: their level is temporary. */
export function lacksStoryPart(record: Assessment): boolean {
  return record.path.includes('S2A') && !record.subtasks.story_orf;
}

/** A lead places the child on another track. Null without a result or without the reason it needs. */
export function overridePlacementGroup(
  record: Assessment,
  track: Track,
  reason: string,
): Assessment | null {
  if (!record.computed_result) return null;
  const {
    teacher_override_group: earlier,
    teacher_override_reason: _,
    ...result
  } = record.computed_result;
  if (track === bandOf(result)) return earlier ? { ...record, computed_result: result } : record;
  return overrideAssessmentGroup(record, GROUP_CODE_OF_TRACK[track], reason);
}

/** Null without a result or a reason. */
export function overrideAssessmentGroup(
  assessment: Assessment | null | undefined,
  group: GroupCode,
  reason: string,
): Assessment | null {
  const cleanReason = normalizeName(reason);
  if (!assessment?.computed_result || !cleanReason) return null;
  return {
    ...assessment,
    computed_result: {
      ...assessment.computed_result,
      teacher_override_group: group === 'MIXED_BC' ? 'ODUM_B' : group,
      teacher_override_reason: cleanReason,
    },
  };
}

export function effectiveGroup(record: Assessment): GroupCode | null {
  const result = record.computed_result;
  return result ? (result.teacher_override_group ?? result.recommended_group) : null;
}
