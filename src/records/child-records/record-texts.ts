/*
 * Turns the fields of a child's records into headings, sentences and label-value pairs for the
 * sheet. The functions are independent of each other, keep no state and leave their input as it
 * was. Codes go through lookup tables typed over the full set of values, so a new status or
 * decision without words fails the type check. Optional parts are left out whole, with their
 * separators, instead of being printed empty.
 */
import { formatDate, localDateOf } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { heldWaveLabel } from '../../rules/assessment/big/assessment-windows.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { formLabel } from '../../rules/assessment/placement/placement-cards.ts';
import { type EnrollmentStatus, ERROR_TAGS } from '../../rules/model/club-constants.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import { groupNameOf } from '../../rules/model/levels.ts';
import { publicNameOf } from '../../rules/model/public-name.ts';
import { DIALECT_LABELS, LEVEL_LABELS, type Student } from '../../rules/model/student.ts';
import type { VrnhFormRecord } from '../../rules/model/vrnh-form-record.ts';
import {
  type AttendanceEntry,
  type DatedDecision,
  presentAbsentCounts,
} from '../../rules/records/child-records-file.ts';
import { groupNowLabel, TAG_MEANINGS } from '../../rules/records/report/report-texts.ts';
import { VRNH_ITEMS, VRNH_SECTIONS, vrnhItemLabel } from '../../rules/records/vrnh/form-layout.ts';
import { VRNH_FORM_TYPE_SHORT, vrnhDateText } from '../../rules/records/vrnh/time-points.ts';

// A child's records in words that a parent can read.

type Term = [label: string, value: string];

/**
 * Keyed by the status that enrollmentOf works out from the child, not by a field read directly.
 */
const STILL_COMING: Readonly<Record<EnrollmentStatus, string>> = {
  ACTIVE: 'Yes',
  PAUSED: 'No (paused)',
  ALUMNI: 'No (alumni)',
};

const STATUS_WORDS: Readonly<Record<Assessment['status'], string>> = {
  COMPLETED: 'Finished',
  ABORTED_NO_ASSENT: 'Child did not agree',
  ABANDONED: 'Stopped before the end',
  IN_PROGRESS: 'Not finished yet',
};

const DECISION_WORDS: Readonly<Record<DatedDecision['decision'], string>> = {
  APPROVED: 'Moved up',
  REJECTED: 'Stays in the same level for now',
  REASSESS: 'To be assessed again',
};

export function aboutTerms(child: Student): Term[] {
  // A child without a dialect note reads “Not recorded”, so a missing value can't be taken for a
  // dialect. The date added has a fallback too: if localDateOf gives nothing, the first ten
  // characters are used, so 2026-03-28T12:00:00.000Z gives 2026-03-28.
  const dialect = child.igbo_dialect_note;
  return [
    ['Name', publicNameOf(child)],
    ['Code', child.learner_code],
    ['Age', String(child.age_years)],
    ['Igbo dialect', dialect ? DIALECT_LABELS[dialect] : 'Not recorded'],
    ['Consent form', child.guardian_consent_ref],
    ['Level', groupNowLabel(child.current_group)],
    ['Reading level', LEVEL_LABELS[child.current_level]],
    ['Still coming', STILL_COMING[enrollmentOf(child)]],
    ['Added', formatDate(localDateOf(child.created_at) ?? child.created_at.slice(0, 10))],
  ];
}

export function assessmentHeading(record: Assessment): string {
  // Taken out first so that the check on it narrows its type; the spread further down then hands
  // heldWaveLabel a record whose wave is surely set. Without a wave the heading ends at the
  // status. A form with no label shows its bare id.
  const { wave } = record;
  return [
    formatDate(record.assessed_on),
    formLabel(record.form_id) ?? record.form_id,
    record.source === 'PAPER' ? 'paper' : 'app',
    STATUS_WORDS[record.status],
    ...(wave ? [heldWaveLabel({ ...record, wave })] : []),
  ].join(' · ');
}

/** What a family asks about the lines of its assessments. */
export function assessmentNotes(assessments: readonly Assessment[]): string[] {
  // One assessment with a computed result is enough, and the note appears once however many there
  // are.
  const hasProfile = assessments.some(({ computed_result }) => computed_result);
  // Starts from ERROR_TAGS and not from the results, which gives a fixed order and names each tag
  // once. Counts of 1 and 3 for the same tag in two assessments still make one entry.
  const marks = ERROR_TAGS.filter(tag =>
    assessments.some(({ tag_counts }) => tag_counts[tag] > 0),
  ).map(tag => `${tag} means “${TAG_MEANINGS[tag]}”`);
  // Gives none, one or two notes, with the profile note first.
  return [
    ...(hasProfile ? ['A profile says what to practise: a teaching aid, not a label.'] : []),
    ...(marks.length > 0 ? [`Marks: ${marks.join(', ')}.`] : []),
  ];
}

export function attendanceLine(entries: readonly AttendanceEntry[]): string {
  const { present, absent } = presentAbsentCounts(entries);
  return `Came ${countText(present, 'time')}, absent ${countText(absent, 'time')}.`;
}

export function cameText({ status, read_to_three }: AttendanceEntry): string {
  // Any status other than P reads as “No”, and read_to_three is then not looked at.
  if (status !== 'P') return 'No';
  return read_to_three ? 'Yes · brought the little book back, read to 3 people' : 'Yes';
}

/**
 * A full line reads “28 Mar 2026: Moved up (to Intermediate). Note: Reads well.” With no group and
 * no reason it stops after the decision's words, without a full stop.
 */
export function decisionLine({ session_date, decision, to_group, reason }: DatedDecision): string {
  const where = to_group ? ` (to ${groupNameOf(to_group).full})` : '';
  const note = reason ? `. Note: ${reason}` : '';
  return `${formatDate(session_date)}: ${DECISION_WORDS[decision]}${where}${note}`;
}

export function formHeading(form: VrnhFormRecord): string {
  const state = form.status === 'FINAL' ? 'final' : 'draft';
  return `${VRNH_FORM_TYPE_SHORT[form.form_type]} · ${vrnhDateText(form)} · ${state}`;
}

/**
 * Items come first in the form's order, then the notes by part. A missing answer becomes an empty
 * string so that the one filter at the end removes missing and empty values alike.
 */
export function formTerms({ answers, observations }: VrnhFormRecord): Term[] {
  return [
    ...VRNH_ITEMS.map((item): Term => [vrnhItemLabel(item), answers[item.no] ?? '']),
    ...VRNH_SECTIONS.map(({ no }): Term => [`Notes, part ${no}`, observations[no] ?? '']),
  ].filter(([, value]) => value !== '');
}
