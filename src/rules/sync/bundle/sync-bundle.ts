import { type Fields, isFields, isListOf, isOneOf } from '../../../base/fields.ts';
import type { SessionTombstone } from '../../club/sessions/session-deletion.ts';
import type { Cohort } from '../../model/club-config.ts';
import {
  EXTRA_SYNC_TABLES,
  LIST_NAMES,
  type ListName,
  type RecordLists,
  type Tombstone,
} from '../cohort-state.ts';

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
}

/** What each kind carries. A merge takes nothing else from it, whatever it holds. */
export const LISTS_OF_KIND: Readonly<Record<BundleKind, readonly ListName[]>> = {
  ROSTER: ['students', 'class_sessions', 'teams', 'next_step_plans'],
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
  const { kind, cohort, cohort_id, tombstones, session_tombstones = [] } = value;
  const isSoundList = (list: ListName) =>
    value[list] === undefined ? !REQUIRED_LISTS[kind].includes(list) : Array.isArray(value[list]);
  const isSound =
    LIST_NAMES.every(isSoundList) &&
    areTombstones(tombstones, 'student_id') &&
    areTombstones(session_tombstones, 'class_session_id') &&
    (!carriesClub(kind) || (isFields(cohort) && cohort.cohort_id === cohort_id));
  return isSound ? (value as unknown as SyncBundle) : null;
}

function areTombstones(list: unknown, idField: string): boolean {
  return (
    isListOf(list, isFields) &&
    list.every(entry => typeof entry[idField] === 'string' && typeof entry.deleted_at === 'string')
  );
}
