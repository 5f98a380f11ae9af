/*
 * Turns what is typed into the add and edit forms into a child's record. A draft is filled first,
 * then validated, and then becomes a new profile or is applied to an existing child. Names and
 * codes are normalised both when checked and when saved, so the checks hold for the stored value.
 * Saving needs a draft without problems, as it takes the age for a number without looking again.
 */
import { isCalendarDate } from '../../../base/dates.ts';
import { withChanges, withField } from '../../../base/fields.ts';
import { normalizeName } from '../../model/club-config.ts';
import { entryCohortOf } from '../../model/enrollment.ts';
import type { IgboDialect, Student } from '../../model/student.ts';
import { normalizeLearnerCode } from './learner-codes.ts';

export const AGE_MIN = 3;
export const AGE_MAX = 14;
/**
 * Measured after normalising, and the limit itself still fits: 60 characters pass, 61 don't.
 */
export const NAME_MAX = 60;
export const CONSENT_REF_MAX = 40;
export const LEARNER_CODE_MAX = 20;

/**
 * Runs of capitals and digits joined by single dashes: ZLM-001 fits, but ZLM--7 or a dash at
 * either end doesn't. It is tested on the normalised code, so small letters may be typed.
 */
const LEARNER_CODE = /^[A-Z0-9]+(-[A-Z0-9]+)*$/;

/** The values of the add and edit forms, as typed; never stored. */
export interface StudentDraft {
  display_name: string;
  age_years: number | null;
  igbo_dialect_note: IgboDialect | '';
  learner_code: string;
  consent_checked: boolean;
  consent_ref: string;
  consent_date: string;
}

/**
 * A field that is absent has no problem; an empty object means that the draft can be saved.
 */
export type DraftProblems = Partial<Record<keyof StudentDraft, string>>;

export function emptyStudentDraft(learnerCode: string): StudentDraft {
  return {
    display_name: '',
    age_years: null,
    igbo_dialect_note: '',
    learner_code: learnerCode,
    consent_checked: false,
    consent_ref: '',
    consent_date: '',
  };
}

/**
 * Consent number and date stay blank, since the record holds them as one joined text and an edit
 * neither checks nor saves them.
 */
export function draftFromStudent(child: Student): StudentDraft {
  return {
    display_name: child.display_name,
    age_years: child.age_years,
    igbo_dialect_note: child.igbo_dialect_note ?? '',
    learner_code: child.learner_code,
    consent_checked: child.guardian_consent_verified,
    consent_ref: '',
    consent_date: '',
  };
}

/** One message for each field that can't be saved; consent is asked for once, for a new child. */
export function validateStudentDraft(
  draft: StudentDraft,
  context: { otherCodes: readonly string[]; isNew: boolean; today: string },
): DraftProblems {
  // Fields in order hold undefined at first and are filtered out at the end, so callers can go by
  // the keys. Spreading `false` adds nothing, which keeps the consent fields out of an edit.
  const problems: DraftProblems = {
    display_name: nameProblem(draft.display_name),
    age_years: ageProblem(draft.age_years),
    learner_code: codeProblem(draft.learner_code, context.otherCodes),
    ...(context.isNew && {
      consent_checked: draft.consent_checked
        ? undefined
        : 'A parent or guardian must agree before you add a child.',
      consent_ref: consentRefProblem(draft.consent_ref),
      consent_date: consentDateProblem(draft.consent_date, context.today),
    }),
  };
  return Object.fromEntries(Object.entries(problems).filter(([, message]) => message));
}

function nameProblem(typed: string): string | undefined {
  const name = normalizeName(typed);
  if (!name) return "Enter the child's name.";
  return name.length > NAME_MAX ? 'Keep the name under 60 characters.' : undefined;
}

function ageProblem(age: number | null): string | undefined {
  // `Number.isInteger` already refuses null and 7.5; the test for null is there so that the type
  // checker allows the comparisons.
  const fits = Number.isInteger(age) && age !== null && age >= AGE_MIN && age <= AGE_MAX;
  return fits ? undefined : 'Age must be a whole number from 3 to 14.';
}

function codeProblem(typed: string, otherCodes: readonly string[]): string | undefined {
  const code = normalizeLearnerCode(typed);
  if (!code) return 'Enter a learner code.';
  if (code.length > LEARNER_CODE_MAX || !LEARNER_CODE.test(code)) {
    return 'Use letters, numbers and dashes only, like ZLM-001.';
  }
  // The other codes are normalised too, so `zlm-001` clashes with ZLM-001. `otherCodes` must not
  // contain the code of the child being edited, or that child could not keep it.
  const isTaken = otherCodes.some(other => normalizeLearnerCode(other) === code);
  return isTaken ? 'Another child already has this code.' : undefined;
}

function consentRefProblem(typed: string): string | undefined {
  const ref = normalizeName(typed);
  if (!ref) return 'Enter the number on the signed consent form.';
  return ref.length > CONSENT_REF_MAX ? 'Keep it under 40 characters.' : undefined;
}

function consentDateProblem(date: string, today: string): string | undefined {
  if (!isCalendarDate(date)) return 'Pick the date on the consent form.';
  // Dates written year first sort as text in the order of time, so comparing the strings is
  // enough. Today itself is allowed.
  return date > today ? 'The consent date cannot be in the future.' : undefined;
}

/** The record of a draft in which `validateStudentDraft` found no problem. */
export function newStudentProfile(
  draft: StudentDraft,
  context: { student_id: string; cohort_id: string; now: string; device_id: string },
): Student {
  // A new child starts active, with no group and no assessment. One instant, `now`, gives both
  // timestamps and the entry cohort, so they can't disagree.
  return {
    student_id: context.student_id,
    cohort_id: context.cohort_id,
    learner_code: normalizeLearnerCode(draft.learner_code),
    display_name: normalizeName(draft.display_name),
    age_years: draft.age_years as number,
    guardian_consent_verified: draft.consent_checked,
    guardian_consent_ref: formatConsentRef(draft.consent_ref, draft.consent_date),
    active: true,
    enrollment_status: 'ACTIVE',
    entry_cohort: entryCohortOf({ created_at: context.now }),
    current_level: 'UNASSESSED',
    current_group: null,
    group_assigned_at: null,
    active_flags: [],
    is_table_captain: false,
    last_form_used: null,
    last_assessed_at: null,
    consecutive_absences: 0,
    created_at: context.now,
    updated_at: context.now,
    updated_by_device: context.device_id,
    sync_status: 'LOCAL_ONLY',
    ...dialectOf(draft),
  };
}

/** The very same child when the draft changes nothing: storing it again would undo what others changed. */
export function applyStudentDraft(child: Student, draft: StudentDraft): Student {
  // `withChanges` has to give back `child` itself when all three values are equal, because the
  // promise above rests on that.
  const changed = withChanges(child, {
    display_name: normalizeName(draft.display_name),
    age_years: draft.age_years as number,
    learner_code: normalizeLearnerCode(draft.learner_code),
  });
  const dialect = draft.igbo_dialect_note || undefined;
  // Without a dialect before and after, both sides are undefined and nothing is rebuilt. Clearing
  // a stored one passes undefined on, which takes the key away.
  if (changed.igbo_dialect_note === dialect) return changed;
  return withField(changed, 'igbo_dialect_note', dialect);
}

function dialectOf(draft: StudentDraft): Pick<Student, 'igbo_dialect_note'> {
  // Leaves the key out when no dialect was chosen, so that a new record looks like one whose
  // dialect was cleared later.
  return draft.igbo_dialect_note ? { igbo_dialect_note: draft.igbo_dialect_note } : {};
}

/**
 * Only the form number is tidied: ` F-12 ` with 2026-03-07 gives `F-12 · 2026-03-07`. The date is
 * taken as it stands, so it must have been validated before.
 */
export function formatConsentRef(formNumber: string, date: string): string {
  return `${normalizeName(formNumber)} · ${date}`;
}
