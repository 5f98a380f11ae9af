import { localDate, nowIso } from '../../base/dates.ts';
import { newId } from '../../base/ids.ts';
import { placementBundle } from '../../content/assessment/placement.ts';
import { type AssessedChild, loadAssessedChild } from '../../data/assessment/child-assessments.ts';
import { assessorOn, loadRunDevice } from '../../data/assessment/run-device.ts';
import {
  type Assessment,
  abandonAssessment,
  previousRealAssessment,
  type RunContext,
} from '../../rules/assessment/placement/assessment-record.ts';
import type { PlacementBundle } from '../../rules/assessment/placement/placement-bundle.ts';
import {
  isOvertaken,
  resumeOnDay,
  takenOverBy,
} from '../../rules/assessment/placement/resumed-run.ts';
import { isRegroupedSince, realPlacements } from '../../rules/club/move-up/move-up-advice.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { PlacementFormId } from '../../rules/model/club-constants.ts';
import type { Student } from '../../rules/model/student.ts';
import { session } from '../../shell/session/session.ts';
import { NO_CLUB } from '../../shell/WithClub.tsx';
import { CHILD_GONE } from '../../store/errors.ts';
import type { Teacher } from '../../store/profiles.ts';
import { assessmentSaves } from './assessment-saves.ts';
import { catchUpWithResult } from './finish-run.ts';
import type { AssessmentStart } from './open-assessment.ts';
import { notStarted, type Started } from './started.ts';

/** Everything a placement or a big assessment starts or goes on with. */
export interface RunStart extends AssessmentStart {
  bundle: PlacementBundle;
  context: RunContext;
  isFirstPlacement: boolean;
}

/** What every new record is made of. */
interface NewRecordFields {
  assessment_id: string;
  cohort: Cohort;
  device_id: string;
  class_session_id: string | null;
  student_id: string;
  teacher: Teacher;
  today: string;
  now: string;
}

/** Where the two kinds of assessment differ when they are opened. */
export interface RunKind {
  /** Said when the address names a record that is missing, or that `canShow` refuses. */
  missing: string;
  canShow: (record: Assessment) => boolean;
  /** Of one child's assessments, the one to go on with. */
  latestOpen: (assessments: readonly Assessment[], studentId: string) => Assessment | null;
  isResumable: (record: Assessment) => boolean;
  newRecord: (
    fields: NewRecordFields,
    before: AssessedChild & { deviceForm: PlacementFormId | null },
  ) => Assessment;
}

/** Opens the assessment of the address, goes on with the child's open one, or prepares a new one. */
export async function openRun(params: URLSearchParams, kind: RunKind): Promise<Started<RunStart>> {
  const { cohort, teacher } = session;
  if (!placementBundle.ok || !cohort || !teacher) return notStarted(NO_CLUB);
  const id = params.get('id');
  const named = id ? await assessmentSaves.load(id) : undefined;
  if (id && !(named && kind.canShow(named))) return notStarted(kind.missing);

  const assessed = await loadAssessedChild(named?.student_id ?? params.get('student') ?? '');
  if (!assessed) return notStarted(CHILD_GONE);
  const { assessments, child } = assessed;
  const { student_id } = child;

  const now = nowIso();
  const class_session_id = params.get('class_session');
  const day = { cohort, class_session_id, today: localDate(new Date(now)), now };
  const found = named ?? (await openRecordOf(assessed, kind));
  if (found?.status === 'IN_PROGRESS' && !kind.isResumable(found)) {
    return notStarted('This assessment was started on another device. Finish it there.');
  }
  const assessor = await assessorOn(day, cohort.cohort_id, teacher);
  const record = found
    ? takenOverBy(resumeOnDay(found, day), assessor)
    : await newRecordOf({ ...day, teacher: assessor, student_id }, assessed, kind);

  const context: RunContext = {
    current: child,
    previousSession: previousRealAssessment(assessments, student_id, record.assessment_id),
    config: cohort.config,
  };
  const start = {
    bundle: placementBundle.bundle,
    record,
    context,
    isStored: found !== undefined,
  };
  if (record.status !== 'COMPLETED') {
    const isFirstPlacement = child.current_group === null;
    return { ok: true, start: { ...start, child, isFirstPlacement, saveError: null } };
  }
  const caughtUp = await catchUpWithResult(record, assessed);
  const isFirstPlacement = gaveFirstLevel(record, caughtUp.child, assessments);
  return { ok: true, start: { ...start, ...caughtUp, isFirstPlacement } };
}

/** Also of a child who has moved on since. */
function gaveFirstLevel(
  record: Assessment,
  child: Student,
  assessments: readonly Assessment[],
): boolean {
  if (child.group_assigned_at === record.completed_at) return true;
  const first = realPlacements(child.student_id, assessments).at(-1);
  return isRegroupedSince(child, record) && first?.assessment_id === record.assessment_id;
}

async function openRecordOf(
  { child, assessments }: AssessedChild,
  kind: RunKind,
): Promise<Assessment | undefined> {
  const { student_id } = child;
  const known = assessmentSaves.withUnsaved(assessments);
  const own = known.filter(record => record.student_id === student_id);
  const open = kind.latestOpen(own, student_id);
  if (!open) return undefined;
  if (isOvertaken(open, child)) {
    // It ended when it was left, or it would seem to have taken weeks.
    assessmentSaves.save(abandonAssessment(open, open.updated_at)!);
    return undefined;
  }
  // The queue may have written a newer copy while the child's records were read.
  return (await assessmentSaves.load(open.assessment_id)) ?? open;
}

async function newRecordOf(
  who: Omit<NewRecordFields, 'assessment_id' | 'device_id'>,
  assessed: AssessedChild,
  kind: RunKind,
): Promise<Assessment> {
  const { device_id, last_form_used: deviceForm } = await loadRunDevice();
  return kind.newRecord({ ...who, assessment_id: newId(), device_id }, { ...assessed, deviceForm });
}
