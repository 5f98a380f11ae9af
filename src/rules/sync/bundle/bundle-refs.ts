import { LIST_NAMES, recordId } from '../cohort-state.ts';
import type { SyncBundle } from './sync-bundle.ts';

/** One thing that a bundle carried: a record, or a tombstone with its `deleted_at`. */
export interface BundleRef {
  readonly id: string;
  readonly updated_at: string;
}

const ref = (id: string, updated_at: string): BundleRef => ({ id, updated_at });

/** Of all that the bundle carried, also of results without their marks. */
export function bundleRefs(bundle: SyncBundle): BundleRef[] {
  const { cohort, tombstones, session_tombstones = [] } = bundle;
  return [
    ...tombstones.map(child => ref(child.student_id, child.deleted_at)),
    ...session_tombstones.map(session => ref(session.class_session_id, session.deleted_at)),
    ...(cohort ? [ref(cohort.cohort_id, cohort.updated_at)] : []),
    ...LIST_NAMES.flatMap(list =>
      (bundle[list] ?? []).map(record => ref(recordId(list, record), record.updated_at)),
    ),
  ];
}
