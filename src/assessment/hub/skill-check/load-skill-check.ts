import { localDate, nowIso } from '../../../base/dates.ts';
import { newId } from '../../../base/ids.ts';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { loadSkillCheckRecords } from '../../../data/assessment/skill-check-records.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { NextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import {
  parsePurpose,
  parseSubtestList,
  resolvePlannedSubtests,
  skillCheckTrack,
} from '../../../rules/assessment/skill/planned-parts.ts';
import { newSkillCheck, type SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import {
  currentSkillCheckFor,
  nextSkillCheckForm,
  openSkillCheckOn,
} from '../../../rules/assessment/skill/skill-check-choice.ts';
import type { Subtest } from '../../../rules/assessment/skill/skill-enums.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import type { Student } from '../../../rules/model/student.ts';
import { session } from '../../../shell/session/session.ts';
import { NO_CLUB } from '../../../shell/WithClub.tsx';
import { CHILD_GONE } from '../../../store/errors.ts';
import type { Teacher } from '../../../store/profiles.ts';
import { notStarted, type Started } from '../../runs/started.ts';
import { skillCheckSaves } from './skill-check-saves.ts';

/** Everything that the page of one child's skill check starts with. */
export interface SkillCheckStart {
  record: SkillCheck;
  /** A check without a started part is not stored and leaves no trace. */
  isStored: boolean;
  cohort: Cohort;
  child: Student;
  deviceId: string;
  /** Of the whole club: they decide which form is next. */
  checks: SkillCheck[];
  plans: NextStepPlan[];
  assessments: Assessment[];
  /** The class note that asked for the check. */
  noteId: string | null;
  notice: string | null;
}

const OTHER_CHECK_OPEN = 'Another skill check is not finished. Finish or stop it first.';

/** Opens the check of the address, goes on with the child's open one, or prepares a new one. */
export async function loadSkillCheckPage(
  params: URLSearchParams,
): Promise<Started<SkillCheckStart>> {
  const { cohort, teacher } = session;
  if (!cohort || !teacher) return notStarted(NO_CLUB);
  const unsaved = skillCheckSaves.withUnsaved([]);
  const records = await loadSkillCheckRecords(params.get('id') ?? '', params.get('obs'));
  if (!records) return notStarted(CHILD_GONE);
  const { child, deviceId, plans, assessments, note, waiting } = records;
  const { cohort_id, student_id } = child;
  // One that was saved while the records were read may be in neither.
  const savedSince = unsaved.filter(({ id }) => !records.checks.some(check => check.id === id));
  const checks = skillCheckSaves.withUnsaved([...records.checks, ...savedSince]);

  const purpose = parsePurpose(params.get('purpose')) ?? (note ? 'TRIGGERED' : null);
  const requested = parseSubtestList(params.get('prefill'));
  const today = localDate();
  const named = checks.find(
    check => check.id === params.get('diag') && check.student_id === student_id,
  );
  const open = openSkillCheckOn(checks, child, deviceId);
  const isAskedFor = purpose !== null || requested.length > 0;
  const found =
    named ?? open ?? (isAskedFor ? null : currentSkillCheckFor(checks, child, deviceId, today));
  if (found?.status === 'IN_PROGRESS' && found.device_id !== deviceId) {
    return notStarted('This skill check was started on another device. Finish it there.');
  }

  if (found && !skillCheckBank.forms.some(({ form_id }) => form_id === found.form_id)) {
    return notStarted('This skill check was made with a newer app. Update the app to open it.');
  }

  const track = skillCheckTrack(child.current_group, child.current_level);
  const asked = requested.length > 0 ? requested : (note?.trigger.prefill_subtests ?? []);
  // The result settles all notes about the child, so the check looks at what each of them asks for.
  const partsFor = (parts: readonly Subtest[]) => resolvePlannedSubtests(track, 'TRIGGERED', parts);
  const partsOf = (notes: typeof waiting) =>
    notes.flatMap(({ trigger }) => partsFor(trigger.prefill_subtests));
  const planned_subtests = [...partsFor(asked), ...partsOf(waiting)];

  const rest = { cohort, child, deviceId, checks, plans, assessments };
  if (found) {
    const stored = (await skillCheckSaves.load(found.id)) ?? found;
    const isOfNote = !note || note.id === stored.trigger_observation_id;
    // Of the parts for earlier notes an adult may have left some out.
    const later = partsOf(waiting.filter(({ recorded_at }) => recorded_at > stored.updated_at));
    const wanted = alsoPlanning(isOfNote ? later : planned_subtests, stored);
    const record = takenOverBy(wanted, teacher);
    const isOther = purpose !== null && purpose !== record.purpose;
    const noteId = note?.id ?? record.trigger_observation_id ?? null;
    const notice = isOther ? OTHER_CHECK_OPEN : null;
    return { ok: true, start: { ...rest, record, isStored: true, noteId, notice } };
  }
  const record = newSkillCheck({
    id: newId(),
    cohort_id,
    student_id,
    ...(note && { session_id: note.session_id, trigger_observation_id: note.id }),
    week_number: weekNumberOf(today, cohort.start_date),
    assessed_on: today,
    assessor_teacher_id: teacher.teacher_id,
    device_id: deviceId,
    form_id: nextSkillCheckForm(checks, child, deviceId, today),
    purpose: purpose ?? 'ON_DEMAND',
    planned_subtests,
    track,
    at: nowIso(),
  });
  const noteId = note?.id ?? null;
  return { ok: true, start: { ...rest, record, isStored: false, noteId, notice: null } };
}

/** As with a placement, the result names the adult who gave it. */
function takenOverBy(check: SkillCheck, { teacher_id }: Pick<Teacher, 'teacher_id'>): SkillCheck {
  const isOwn = check.status !== 'IN_PROGRESS' || check.assessor_teacher_id === teacher_id;
  return isOwn ? check : { ...check, assessor_teacher_id: teacher_id };
}

/** For an open check that was begun before the notes that ask for these. */
function alsoPlanning(subtests: readonly Subtest[], check: SkillCheck): SkillCheck {
  const { run, purpose, planned_subtests: planned } = check;
  if (!run) return check;
  const all = resolvePlannedSubtests(run.track, purpose, [...planned, ...subtests]);
  return { ...check, planned_subtests: all };
}
