import { EXTRA_SYNC_TABLES, type ListName, recordId } from '../cohort-state.ts';
import { type BundleKind, carriesClub, type SyncBundle } from './sync-bundle.ts';

/** One thing that a bundle carried: a record, or a tombstone with its `deleted_at`. */
export interface BundleRef {
  readonly id: string;
  readonly updated_at: string;
}

const CHILDREN: readonly ListName[] = ['students', 'teams'];
const RESULTS: readonly ListName[] = [
  'class_sessions',
  'quiz_attempts',
  'bank_books',
  'book_loans',
  ...EXTRA_SYNC_TABLES,
];

/**
 * What counts as sent with each kind. A summary carries assessments without their marks, and a
 * children's list carries sessions only for the phones to work on: both still wait to be sent.
 */
const SENT_LISTS: Readonly<Record<BundleKind, readonly ListName[]>> = {
  ROSTER: CHILDREN,
  RESULTS_SUMMARY: RESULTS,
  FULL: [...CHILDREN, ...RESULTS, 'assessments', 'vrnh_forms', 'irr_runs'],
};

const ref = (id: string, updated_at: string): BundleRef => ({ id, updated_at });

export function bundleRefs(bundle: SyncBundle): BundleRef[] {
  const { kind, cohort, tombstones, session_tombstones = [] } = bundle;
  return [
    ...tombstones.map(child => ref(child.student_id, child.deleted_at)),
    ...session_tombstones.map(session => ref(session.class_session_id, session.deleted_at)),
    ...(cohort && carriesClub(kind) ? [ref(cohort.cohort_id, cohort.updated_at)] : []),
    ...SENT_LISTS[kind].flatMap(list =>
      (bundle[list] ?? []).map(record => ref(recordId(list, record), record.updated_at)),
    ),
  ];
}

/** The assessments whose results are elsewhere with a summary, without their marks. */
export function summarisedRefs({ kind, assessments = [] }: SyncBundle): BundleRef[] {
  if (kind !== 'RESULTS_SUMMARY') return [];
  return assessments.map(record => ref(record.assessment_id, record.updated_at));
}
