import { localDate, nowIso } from '../../../base/dates.ts';
import { newId } from '../../../base/ids.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import {
  type Assessment,
  isResumablePlacement,
  latestResumablePlacement,
  newPlacementRecord,
  previousRealAssessment,
  type RunContext,
} from '../../../rules/assessment/placement/assessment-record.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import { nextPlacementForm } from '../../../rules/assessment/placement/placement-result.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import type { PlacementForm as PlacementFormId } from '../../../rules/model/club-constants.ts';
import type { Student } from '../../../rules/model/student.ts';
import { session } from '../../../shell/session/session.ts';
import { CHILD_GONE } from '../../../store/errors.ts';
import type { Teacher } from '../../../store/profiles.ts';
import { getStore } from '../../../store/store.ts';
import { assessmentsOfChild, catchUpWithResult } from '../finish-run.ts';
import type { AssessmentStart } from '../open-assessment.ts';
import { assessmentSaves } from '../save-queue.ts';

/** Everything a run starts or goes on with. */
export interface PlacementStart extends AssessmentStart {
  bundle: PlacementBundle;
  context: RunContext;
  /** The form that is suggested for this child. */
  autoForm: PlacementFormId;
  isFirstPlacement: boolean;
}

export type OpenedPlacement = { ok: true; start: PlacementStart } | { ok: false; problem: string };

const failed = (problem: string): OpenedPlacement => ({ ok: false, problem });

/** Opens the assessment of the address, goes on with the child's open one, or prepares a new one. */
export async function openPlacement(params: URLSearchParams): Promise<OpenedPlacement> {
  const { cohort, teacher } = session;
  if (!placementBundle.ok || !cohort || !teacher) {
    return failed('There is no club on this device yet.');
  }
  const { bundle } = placementBundle;
  const id = params.get('id');
  const named = id ? await assessmentSaves.load(id) : undefined;
  if (id && !named) return failed('This assessment is not on this device.');

  const child = await getStore().students.get(named?.student_id ?? params.get('student') ?? '');
  if (!child) return failed(CHILD_GONE);
  const assessments = await assessmentsOfChild(child);

  const { record, autoForm, isStored } = named
    ? { record: named, autoForm: 'FORM_A' as const, isStored: true }
    : await openOrNewRecord(child, assessments, { cohort, teacher, params });
  if (record.status === 'IN_PROGRESS' && !isResumablePlacement(record)) {
    return failed('This assessment was started on another device. Finish it there.');
  }

  const context: RunContext = {
    current: child,
    previousSession: previousRealAssessment(assessments, child.student_id, record.assessment_id),
    config: cohort.config,
  };
  const start = { bundle, record, context, autoForm, isStored };
  if (record.status !== 'COMPLETED') {
    const isFirstPlacement = child.current_group === null;
    return { ok: true, start: { ...start, child, isFirstPlacement, saveError: null } };
  }
  const caughtUp = await catchUpWithResult(child, assessments, record);
  const isFirstPlacement = caughtUp.child.group_assigned_at === record.completed_at;
  return { ok: true, start: { ...start, ...caughtUp, isFirstPlacement } };
}

interface NewRunInput {
  cohort: Cohort;
  teacher: Teacher;
  params: URLSearchParams;
}

async function openOrNewRecord(
  child: Student,
  assessments: readonly Assessment[],
  { cohort, teacher, params }: NewRunInput,
) {
  const known = [...assessments, ...assessmentSaves.unsaved()];
  const open = latestResumablePlacement(known, child.student_id);
  if (open) {
    const record = (await assessmentSaves.load(open.assessment_id)) ?? open;
    return { record, autoForm: 'FORM_A' as const, isStored: true };
  }
  const device = await getStore().getDevice();
  const autoForm = nextPlacementForm(child.last_form_used, device.last_form_used);
  const now = nowIso();
  const record = newPlacementRecord({
    assessment_id: newId(),
    cohort,
    device_id: device.device_id,
    class_session_id: params.get('class_session'),
    student_id: child.student_id,
    teacher,
    form_id: autoForm,
    today: localDate(new Date(now)),
    now,
  });
  return { record, autoForm, isStored: false };
}
