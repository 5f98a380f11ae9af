import { compareCodeUnits } from '../../../base/compare.ts';
import {
  dateOfDay,
  dayNumberOf,
  formatDate,
  isCalendarDate,
  localDateOf,
} from '../../../base/dates.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { checkedInDays } from '../../club/sessions/club-days.ts';
import { byChildName } from '../../model/child-names.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { sessionsInOrder } from '../../model/session-order.ts';
import type { Student } from '../../model/student.ts';
import {
  VRNH_FORM_TYPES,
  type VrnhFormRecord,
  type VrnhFormType,
} from '../../model/vrnh-form-record.ts';

export const VRNH_FORM_TYPE_LABELS: Readonly<Record<VrnhFormType, string>> = {
  INITIAL: 'Initial assessment',
  PROGRESS: 'Progress assessment',
  FINAL: 'Final assessment',
};

export const VRNH_FORM_TYPE_SHORT: Readonly<Record<VrnhFormType, string>> = {
  INITIAL: 'Initial',
  PROGRESS: '3-month',
  FINAL: '6-month',
};

/** Weeks after a child was added. */
export const VRNH_DUE_WEEKS: Readonly<Record<VrnhFormType, number>> = {
  INITIAL: 0,
  PROGRESS: 13,
  FINAL: 26,
};

const DAYS_EITHER_SIDE = 14;

export interface VrnhFormDue {
  form_type: VrnhFormType;
  has_draft: boolean;
}

/**
 * `forms` are those of one child. `firstClubDay` finds the club's first day from a date on, if it is known. The
 * first form is due once more around the child's: children may be put in weeks before it, when nobody has read
 * anything that could go into a form. A later one that fell into the holidays is due when they are over.
 */
export function vrnhFormDueOn(
  enrolledOn: string,
  day: string,
  forms: readonly VrnhFormRecord[],
  firstClubDay: (from: string) => string | undefined = () => undefined,
): VrnhFormDue | null {
  const today = dayNumberOf(day);
  const enrolled = dayNumberOf(enrolledOn);
  const isNear = (one: number, other: number) => Math.abs(one - other) <= DAYS_EITHER_SIDE;
  const isInTime = (type: VrnhFormType) => {
    const due = enrolled + 7 * VRNH_DUE_WEEKS[type];
    if (isNear(today, due)) return true;
    const isFirst = type === 'INITIAL';
    const found = firstClubDay(dateOfDay(isFirst ? due : due - DAYS_EITHER_SIDE));
    const clubDay = found && dayNumberOf(found);
    return !!clubDay && isNear(today, clubDay) && (isFirst || !isNear(clubDay, due));
  };
  const latest = latestVrnhForms(forms);
  const form_type = VRNH_FORM_TYPES.find(
    type => latest[type]?.status !== 'FINAL' && isInTime(type),
  );
  return form_type ? { form_type, has_draft: latest[form_type] !== null } : null;
}

export function vrnhFormDueFor(
  child: Student,
  forms: readonly VrnhFormRecord[],
  day: string,
  sessions: readonly ClassSession[] = [],
): VrnhFormDue | null {
  return vrnhFormsDue([child], forms, day, sessions)[0]?.due ?? null;
}

/** The children with a form due, by name; `forms` and `sessions` are the club's. */
export function vrnhFormsDue(
  children: readonly Student[],
  forms: readonly VrnhFormRecord[],
  day: string,
  sessions: readonly ClassSession[] = [],
): { student: Student; due: VrnhFormDue }[] {
  const formsOf = groupedBy(forms, form => form.student_id);
  const clubDays = sessionsInOrder(checkedInDays(sessions)).filter(
    ({ session_date }) => session_date <= day,
  );
  return children
    .flatMap(student => {
      const enrolledOn = localDateOf(student.created_at);
      if (!student.active || !enrolledOn) return [];
      const own = formsOf.get(student.student_id) ?? [];
      const due = vrnhFormDueOn(enrolledOn, day, own, from => firstClubDayFrom(from, clubDays));
      return due ? [{ student, due }] : [];
    })
    .sort((a, b) => byChildName(a.student, b.student));
}

/** A device may have only the last sessions: then nothing tells it. */
function firstClubDayFrom(date: string, clubDays: readonly ClassSession[]): string | undefined {
  const index = clubDays.findIndex(({ session_date }) => session_date >= date);
  const first = clubDays[index];
  return index > 0 || first?.week_number === 1 ? first?.session_date : undefined;
}

export function vrnhFormDueText({ form_type, has_draft }: VrnhFormDue): string {
  return `${VRNH_FORM_TYPE_SHORT[form_type]} assessment due${has_draft ? ' (draft started)' : ''}`;
}

export type FormsByTimePoint = Record<VrnhFormType, VrnhFormRecord | null>;

/** The one form of each time point that counts. */
export function latestVrnhForms(forms: readonly VrnhFormRecord[]): FormsByTimePoint {
  const chosen = (type: VrnhFormType) => vrnhFormsOf(type, forms)[0] ?? null;
  return { INITIAL: chosen('INITIAL'), PROGRESS: chosen('PROGRESS'), FINAL: chosen('FINAL') };
}

/** Two devices may each have made a form: a finished one counts before a draft, then the newer. */
export function vrnhFormsOf(
  type: VrnhFormType,
  forms: readonly VrnhFormRecord[],
): VrnhFormRecord[] {
  const rank = ({ status }: VrnhFormRecord) => (status === 'FINAL' ? 0 : 1);
  return forms
    .filter(form => form.form_type === type)
    .sort((a, b) => rank(a) - rank(b) || compareCodeUnits(b.updated_at, a.updated_at));
}

/** The time points at which the child has another form than this one. */
export function takenTimePoints(
  { vrnh_form_id }: VrnhFormRecord,
  forms: readonly VrnhFormRecord[],
): VrnhFormType[] {
  const others = forms.filter(form => form.vrnh_form_id !== vrnh_form_id);
  return VRNH_FORM_TYPES.filter(type => others.some(form => form.form_type === type));
}

/** The time point to offer first for a new form. */
export function defaultVrnhFormType(
  due: VrnhFormDue | null,
  forms: readonly VrnhFormRecord[],
): VrnhFormType {
  const chosen = latestVrnhForms(forms);
  const unfinished = VRNH_FORM_TYPES.find(type => chosen[type]?.status !== 'FINAL');
  return due?.form_type ?? unfinished ?? 'INITIAL';
}

/** A draft may be saved with its date cleared. */
export function vrnhDateText({ assessed_on }: VrnhFormRecord): string {
  return isCalendarDate(assessed_on) ? formatDate(assessed_on) : 'no date';
}
