/*
 * A check moves forward by replacing its record: each event yields the next record, the same one
 * when nothing changes, or a message saying why it was refused. Choices about the form, the plan
 * and the open part are settled here, while marks and timing go to `openPartStep`. Unfinished work
 * lives in `run.works` and results in `subtests`; once a part has either a result or a begun work,
 * the form is fixed and the part can't leave the plan. Finishing and giving up both remove `run`,
 * after which only notes can still change a completed check.
 */
import { withField } from '../../../base/fields.ts';
import { addMisread, removeMisread } from './misreads.ts';
import { openPartStep } from './open-part-steps.ts';
import { partItems } from './part-items.ts';
import { partResult } from './part-results.ts';
import { newPartWork, type PartWork } from './part-work.ts';
import { allowedSubtests, plannedParts } from './planned-parts.ts';
import type { SkillCheck, SkillCheckRun } from './skill-check.ts';
import { type SkillCheckBank, type SkillCheckForm, skillCheckFormOf } from './skill-check-bank.ts';
import type { SkillCheckEvent } from './skill-check-events.ts';
import { computeSkillCheck, type ReadingContext } from './skill-check-outcome.ts';
import {
  SKILL_CHECK_FORMS,
  SKILL_CHECK_PARTS,
  type SkillCheckPart,
  type Subtest,
} from './skill-enums.ts';

const WAS_STOPPED = 'This skill check was stopped.';

/** One step of a skill check: the next record, or the refusal in plain words. */
export function skillCheckReducer(
  bank: SkillCheckBank,
  check: SkillCheck,
  event: SkillCheckEvent,
): SkillCheck | string {
  // Notes are handled before the test for an open check, because a completed one takes them too.
  if (event.type === 'ADD_MISREAD' || event.type === 'REMOVE_MISREAD') {
    if (check.status === 'ABANDONED') return WAS_STOPPED;
    return event.type === 'ADD_MISREAD'
      ? addMisread(check, event.misread)
      : removeMisread(check, event);
  }
  const { run } = check;
  if (check.status !== 'IN_PROGRESS' || !run) return 'This skill check is closed.';
  switch (event.type) {
    case 'SET_FORM':
      return setForm(bank, check, run, event.form_id);
    case 'SET_PLANNED':
      return setPlanned(check, run, event.subtests);
    case 'OPEN':
      return openPart(skillCheckFormOf(bank, check.form_id), check, run, event.part);
    default:
      return openPartStep(skillCheckFormOf(bank, check.form_id), check, run, event);
  }
}

/** The parts with a result or with Start pressed. */
export function startedParts(
  { subtests }: Pick<SkillCheck, 'subtests'>,
  { works }: Pick<SkillCheckRun, 'works'>,
): SkillCheckPart[] {
  // A part that was merely opened has a work that isn't `begun`, so it blocks neither a new form
  // nor a new plan.
  return SKILL_CHECK_PARTS.filter(part => partResult(subtests, part) || works[part]?.begun);
}

function setForm(
  bank: SkillCheckBank,
  check: SkillCheck,
  run: SkillCheckRun,
  formId: string,
): SkillCheck | string {
  const form_id = SKILL_CHECK_FORMS.find(id => id === formId);
  if (!form_id) return 'Unknown form.';
  // This must come before the works are rebuilt below: it ensures that no marks or banked time are
  // lost.
  if (startedParts(check, run).length > 0) {
    return 'The form can only change before the first part starts.';
  }
  if (form_id === check.form_id) return check;
  // The forms' passages differ in length, so a part opened already needs room for the new items.
  const form = skillCheckFormOf(bank, form_id);
  const works = keepWorks(run.works, part => freshWork(form, check, part));
  return { ...check, form_id, run: { ...run, works } };
}

function setPlanned(
  check: SkillCheck,
  run: SkillCheckRun,
  subtests: readonly Subtest[],
): SkillCheck | string {
  const allowed = allowedSubtests(run.track, check.purpose);
  if (subtests.some(subtest => !allowed.includes(subtest))) {
    return 'That part is not for this child.';
  }
  // Filtering the allowed list, not the request, puts the plan in a fixed order and removes
  // duplicates.
  const planned_subtests = allowed.filter(subtest => subtests.includes(subtest));
  if (planned_subtests.length === 0) return 'Choose at least one part.';
  const parts = plannedParts(planned_subtests);
  if (startedParts(check, run).some(part => !parts.includes(part))) {
    return 'A part that has started stays in the plan.';
  }
  // A part that was only opened closes with its plan, or it could still be started.
  const works = keepWorks(run.works, (part, work) => (parts.includes(part) ? work : null));
  const current = run.current && parts.includes(run.current) ? run.current : null;
  return { ...check, planned_subtests, run: { ...run, current, works } };
}

function openPart(
  form: SkillCheckForm,
  check: SkillCheck,
  run: SkillCheckRun,
  part: SkillCheckPart,
): SkillCheck | string {
  if (!plannedParts(check.planned_subtests).includes(part)) return 'That part is not planned.';
  if (partResult(check.subtests, part)) return 'That part is finished.';
  // Opening the open part again changes nothing, so it is answered before the timer test and works
  // even while that part runs.
  if (part === run.current) return check;
  if (isTimerRunning(run)) return 'Pause this part first.';
  // Work already there is taken up again, which is how a paused part keeps its marks and seconds.
  const work = run.works[part] ?? freshWork(form, check, part);
  return { ...check, run: { ...run, current: part, works: { ...run.works, [part]: work } } };
}

function isTimerRunning({ current, works }: SkillCheckRun): boolean {
  return current !== null && Boolean(works[current]?.running_since);
}

/**
 * The purpose counts for the length: blending has ten items before a move-up and more otherwise.
 */
function freshWork(form: SkillCheckForm, { purpose }: SkillCheck, part: SkillCheckPart): PartWork {
  return newPartWork(partItems(form, part, purpose).length);
}

/**
 * Builds a new object and leaves `works` as it was. A part for which `keep` returns null is left
 * out.
 */
function keepWorks(
  works: SkillCheckRun['works'],
  keep: (part: SkillCheckPart, work: PartWork) => PartWork | null,
): SkillCheckRun['works'] {
  const kept: SkillCheckRun['works'] = {};
  for (const part of SKILL_CHECK_PARTS) {
    const work = works[part] && keep(part, works[part]);
    if (work) kept[part] = work;
  }
  return kept;
}

/** Completes the check. A completed one is computed again, as after a new note. */
export function finishSkillCheck(
  bank: SkillCheckBank,
  check: SkillCheck,
  context: ReadingContext,
  at: string,
  device: string,
): SkillCheck | string {
  if (check.status === 'ABANDONED') return WAS_STOPPED;
  if (!SKILL_CHECK_PARTS.some(part => partResult(check.subtests, part))) {
    return 'Finish at least one part first.';
  }
  // A paused part doesn't prevent completion; its unfinished work is dropped together with `run`.
  if (check.run && isTimerRunning(check.run)) return 'Pause or finish the open part first.';
  // The track is copied out of `run` before that disappears. On a second completion there is no
  // `run`, so the spread adds nothing and the stored track remains.
  return {
    ...withField(check, 'run', undefined),
    ...(check.run && { track: check.run.track }),
    status: 'COMPLETED',
    computed: computeSkillCheck(skillCheckFormOf(bank, check.form_id), check, context),
    updated_at: at,
    updated_by_device: device,
  };
}

/** Gives the check up; its finished parts stay on record. */
export function stopSkillCheck(check: SkillCheck, at: string, device: string): SkillCheck | string {
  // Unlike finishing, this needs no finished part and no stopped timer.
  if (check.status !== 'IN_PROGRESS') return 'Only a skill check in progress can be stopped.';
  return {
    ...withField(check, 'run', undefined),
    status: 'ABANDONED',
    computed: null,
    updated_at: at,
    updated_by_device: device,
  };
}
