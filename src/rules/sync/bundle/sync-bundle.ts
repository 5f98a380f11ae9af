import { isCalendarDate } from '../../../base/dates.ts';
import { type Fields, isFields, isListOf, isOneOf, isText } from '../../../base/fields.ts';
import type { TriggeredObservation } from '../../assessment/notes/triggers.ts';
import type { LearntSounds } from '../../assessment/skill/review-sounds.ts';
import type { SessionTombstone } from '../../club/sessions/session-deletion.ts';
import type { Cohort } from '../../model/club-config.ts';
import type { GroupCode } from '../../model/levels.ts';
import {
  EXTRA_SYNC_TABLES,
  LIST_NAMES,
  type ListName,
  type RecordLists,
  type Tombstone,
} from '../cohort-state.ts';
import type { MarkedPart } from '../merge/child-marks.ts';

export const BUNDLE_KINDS = ['ROSTER', 'RESULTS_SUMMARY', 'FULL'] as const;
export type BundleKind = (typeof BUNDLE_KINDS)[number];

export const BUNDLE_KIND_LABELS: Readonly<Record<BundleKind, string>> = {
  ROSTER: "Children's list",
  RESULTS_SUMMARY: 'Results',
  FULL: 'Everything (backup)',
};

/** What a bundle file shows without the transfer code. */
export interface BundleHeader {
  readonly kind: BundleKind;
  readonly cohort_id: string;
  readonly from_device: string;
  readonly created_at: string;
}

/** A snapshot of one club on its way to another device, with the lists of its kind. */
export interface SyncBundle extends BundleHeader, Partial<RecordLists> {
  readonly v: 1;
  /** Not in a `RESULTS_SUMMARY`. */
  readonly cohort?: Cohort;
  readonly tombstones: readonly Tombstone[];
  readonly session_tombstones?: readonly SessionTombstone[];
  /** In a children's list, for those who came on none of its days. Older versions lack it. */
  readonly earlier_attendance?: readonly EarlierAttendance[];
  /** In a children's list, the next-step plans on which nobody has to decide any more. Older versions lack it. */
  readonly replaced_plans?: readonly string[];
  /** In a children's list, for its plans: the checks stay behind. Older versions lack it. */
  readonly learnt_sounds?: readonly LearntSounds[];
  /** In a children's list, the checks that class notes ask for: the notes stay behind. Older versions lack it. */
  readonly asked_checks?: readonly TriggeredObservation[];
  /** In results, what adults have marked in children: their records stay behind. Older versions lack it. */
  readonly child_marks?: readonly ChildMark[];
  /** Set in a phone's children's list: what it holds may not have reached the laptop. Older versions lack it. */
  readonly from_phone?: true;
}

/** What a child's `consecutive_absences` rests on, where the sessions themselves stay behind. */
export interface EarlierAttendance {
  readonly student_id: string;
  /** Missing for a child who never came. */
  readonly came_on?: string;
  /** A day of each week since. */
  readonly away_on: readonly string[];
}

/** Whether a child waits for the lead teacher's yes, or when its family was called about the weeks absent. */
export interface ChildMark {
  readonly student_id: string;
  readonly part: MarkedPart;
  readonly marked_at: string;
  /** In which the child was then. */
  readonly group?: GroupCode;
  /** The child waits no longer: the result that sent it to the lead teacher was another's. */
  readonly is_over?: true;
  /** On which the family was called. Missing where that was a mistake. */
  readonly day?: string;
}

/** What each kind carries. A merge takes nothing else from it, whatever it holds. */
export const LISTS_OF_KIND: Readonly<Record<BundleKind, readonly ListName[]>> = {
  ROSTER: [
    'students',
    'assessments',
    'class_sessions',
    'quiz_attempts',
    'teams',
    'diagnostics',
    'next_step_plans',
    'live_observations',
  ],
  RESULTS_SUMMARY: [
    'assessments',
    'class_sessions',
    'quiz_attempts',
    'bank_books',
    'book_loans',
    ...EXTRA_SYNC_TABLES,
  ],
  FULL: LIST_NAMES,
};

const REQUIRED_LISTS: Readonly<Record<BundleKind, readonly ListName[]>> = {
  ROSTER: ['students'],
  RESULTS_SUMMARY: ['assessments', 'class_sessions'],
  FULL: ['students', 'assessments', 'class_sessions', 'vrnh_forms'],
};

export function carriesClub(kind: BundleKind): boolean {
  return kind !== 'RESULTS_SUMMARY';
}

export function hasBundleHeader(value: Fields): value is Fields & BundleHeader {
  const texts = [value.cohort_id, value.from_device, value.created_at];
  return isOneOf(BUNDLE_KINDS, value.kind) && texts.every(text => typeof text === 'string');
}

/** Checks the frame of a bundle; the records in its lists are not checked one by one. */
export function validateBundle(value: unknown): SyncBundle | null {
  if (!isFields(value) || value.v !== 1 || !hasBundleHeader(value)) return null;
  const {
    kind,
    cohort,
    cohort_id,
    tombstones,
    session_tombstones = [],
    earlier_attendance = [],
    replaced_plans = [],
    learnt_sounds = [],
    asked_checks = [],
    child_marks = [],
  } = value;
  const isSoundList = (list: ListName) =>
    value[list] === undefined ? !REQUIRED_LISTS[kind].includes(list) : Array.isArray(value[list]);
  const isSound =
    LIST_NAMES.every(isSoundList) &&
    areTombstones(tombstones, 'student_id') &&
    areTombstones(session_tombstones, 'class_session_id') &&
    isListOf(earlier_attendance, isEarlierAttendance) &&
    isListOf(replaced_plans, isText) &&
    isListOf(learnt_sounds, areLearntSounds) &&
    isListOf(asked_checks, isAskedCheck) &&
    isListOf(child_marks, isChildMark) &&
    (!carriesClub(kind) || (isFields(cohort) && cohort.cohort_id === cohort_id));
  return isSound ? (value as unknown as SyncBundle) : null;
}

function isEarlierAttendance(value: unknown): value is EarlierAttendance {
  if (!isFields(value) || !isText(value.student_id)) return false;
  const isDay = (day: unknown): day is string => isText(day) && isCalendarDate(day);
  const { came_on, away_on } = value;
  return (came_on === undefined || isDay(came_on)) && isListOf(away_on, isDay);
}

function areLearntSounds(value: unknown): value is LearntSounds {
  return isFields(value) && isText(value.plan_id) && isListOf(value.sounds, isText);
}

function isAskedCheck(value: unknown): value is TriggeredObservation {
  if (!isFields(value) || !isFields(value.trigger)) return false;
  const { id, cohort_id, student_id, session_id, recorded_at, updated_at, trigger } = value;
  return (
    [id, cohort_id, student_id, session_id, recorded_at, updated_at, trigger.type].every(isText) &&
    isListOf(trigger.prefill_subtests, isText)
  );
}

/** Also with a part that only a newer version knows. */
function isChildMark(value: unknown): value is ChildMark {
  if (!isFields(value) || !isText(value.student_id) || !isText(value.part)) return false;
  const { marked_at, group, day } = value;
  return (
    isText(marked_at) &&
    !Number.isNaN(Date.parse(marked_at)) &&
    (group === undefined || isText(group)) &&
    (day === undefined || (isText(day) && isCalendarDate(day)))
  );
}

function areTombstones(list: unknown, idField: string): boolean {
  return (
    isListOf(list, isFields) &&
    list.every(entry => typeof entry[idField] === 'string' && typeof entry.deleted_at === 'string')
  );
}
