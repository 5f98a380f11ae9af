import { localDate, nowIso } from '../../../base/dates.ts';
import { newId } from '../../../base/ids.ts';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { nextWaveFromHistory } from '../../../rules/assessment/big/form-rotation.ts';
import type { WaveBundle } from '../../../rules/assessment/big/wave-bundle.ts';
import {
  isResumableWave,
  latestOpenWaveRecord,
  newWaveRecord,
} from '../../../rules/assessment/big/wave-record.ts';
import {
  type Assessment,
  previousRealAssessment,
  type RunContext,
} from '../../../rules/assessment/placement/assessment-record.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import {
  WAVE_FORMS,
  WAVES,
  type Wave,
  type WaveForm as WaveFormId,
} from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';
import { CHILD_GONE } from '../../../store/errors.ts';
import { getStore } from '../../../store/store.ts';
import { assessmentsOfChild, catchUpWithResult } from '../finish-run.ts';
import type { AssessmentStart } from '../open-assessment.ts';
import { assessmentSaves } from '../save-queue.ts';

/** Everything a big assessment starts or goes on with. */
export interface BigStart extends AssessmentStart {
  placement: PlacementBundle;
  forms: WaveBundle;
  context: RunContext;
  isFirstPlacement: boolean;
}

export type OpenedBigRun = { ok: true; start: BigStart } | { ok: false; problem: string };

const failed = (problem: string): OpenedBigRun => ({ ok: false, problem });

/** Opens the assessment of the address, goes on with the child's open one, or prepares a new one. */
export async function openBigRun(params: URLSearchParams): Promise<OpenedBigRun> {
  const { cohort, teacher } = session;
  if (!placementBundle.ok || !cohort || !teacher) {
    return failed('There is no club on this device yet.');
  }
  if (!waveBundle.ok) return failed('The big assessment forms did not load. Update the app.');
  const id = params.get('id');
  const named = id ? await assessmentSaves.load(id) : undefined;
  if (id && !isBigAssessment(named)) return failed('This big assessment is not on this device.');

  const child = await getStore().students.get(named?.student_id ?? params.get('student') ?? '');
  if (!child) return failed(CHILD_GONE);
  const assessments = await assessmentsOfChild(child);

  const unsaved = assessmentSaves
    .unsaved()
    .filter(record => record.student_id === child.student_id);
  const open = named ?? (await openRecordOf([...assessments, ...unsaved]));
  const record = open ?? (await newRecord(child.student_id, assessments, params));
  if (record.status === 'IN_PROGRESS' && !isResumableWave(record)) {
    return failed('This assessment was started on another device. Finish it there.');
  }

  const start = {
    placement: placementBundle.bundle,
    forms: waveBundle.bundle,
    record,
    isStored: open !== undefined,
    context: {
      current: child,
      previousSession: previousRealAssessment(assessments, child.student_id, record.assessment_id),
      config: cohort.config,
    },
  };
  if (record.status !== 'COMPLETED') {
    const isFirstPlacement = child.current_group === null;
    return { ok: true, start: { ...start, child, isFirstPlacement, saveError: null } };
  }
  const caughtUp = await catchUpWithResult(child, assessments, record);
  const isFirstPlacement = caughtUp.child.group_assigned_at === record.completed_at;
  return { ok: true, start: { ...start, ...caughtUp, isFirstPlacement } };
}

/** Abandoned ones have nothing to show. One that runs on another device is told from its form. */
function isBigAssessment(record: Assessment | undefined): boolean {
  if (!record) return false;
  const { status, form_id, wave } = record;
  const isOpen = status === 'IN_PROGRESS' && WAVE_FORMS.some(form => form === form_id);
  return isOpen || wave !== undefined || status === 'ABORTED_NO_ASSENT';
}

async function openRecordOf(assessments: readonly Assessment[]): Promise<Assessment | undefined> {
  const open = latestOpenWaveRecord(assessments);
  return open ? ((await assessmentSaves.load(open.assessment_id)) ?? open) : undefined;
}

async function newRecord(
  student_id: string,
  assessments: readonly Assessment[],
  params: URLSearchParams,
): Promise<Assessment> {
  const next = nextWaveFromHistory(assessments);
  const { device_id } = await getStore().getDevice();
  const now = nowIso();
  return newWaveRecord({
    assessment_id: newId(),
    cohort: session.cohort!,
    device_id,
    class_session_id: params.get('class_session'),
    student_id,
    teacher: session.teacher!,
    wave: oneOf<Wave>(WAVES, params.get('wave')) ?? next.wave,
    form_id: oneOf<WaveFormId>(WAVE_FORMS, params.get('form')) ?? next.form_id,
    today: localDate(new Date(now)),
    now,
  });
}

function oneOf<Value extends string>(
  values: readonly Value[],
  text: string | null,
): Value | undefined {
  return values.find(value => value === text);
}
