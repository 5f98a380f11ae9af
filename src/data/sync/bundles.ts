import { localDate } from '../../base/dates.ts';
import { groupedBy } from '../../base/grouped-by.ts';
import { isTouchDevice } from '../../base/touch-device.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import {
  buildFullBundle,
  buildResultsBundle,
  buildRosterBundle,
  firstDayOfRemoved,
} from '../../rules/sync/bundle/build-bundles.ts';
import { type BundleRef, bundleRefs, summarisedRefs } from '../../rules/sync/bundle/bundle-refs.ts';
import {
  type BundleKind,
  LISTS_OF_KIND,
  type SyncBundle,
} from '../../rules/sync/bundle/sync-bundle.ts';
import type { CohortState, ListName } from '../../rules/sync/cohort-state.ts';
import { isCanonicallyEqual } from '../../rules/sync/merge/canonical-json.ts';
import { marksOfChild } from '../../rules/sync/merge/child-marks.ts';
import { withoutLookAhead } from '../../rules/sync/merge/merge-session.ts';
import { getStore, type Store } from '../../store/store.ts';
import { withAskedElsewhere } from '../assessment/asked-elsewhere.ts';
import { loadAskingNotes } from '../assessment/asking-notes.ts';
import { loadChecksOfSounds } from '../assessment/skill-records.ts';
import { loadAdvisedChildren } from './advised-children.ts';
import { readStoredState } from './cohort-state.ts';
import { onlyMarkedChildren } from './phones/only-marked.ts';
import { tellBigAssessments } from './tell-big-assessments.ts';

/**
 * Reads only the tables that the kind needs. The week counts for a `RESULTS_SUMMARY` alone. A phone in the laptop's
 * place has all records, too.
 */
export async function buildBundle(
  club: Cohort,
  kind: BundleKind,
  week: number | null = null,
  store: Store = getStore(),
  hasAllRecords = !isTouchDevice(),
): Promise<SyncBundle> {
  const meta = { from_device: await store.deviceId(), created_at: store.nowIso() };
  const stored = await readForKind(club, kind, meta.created_at, store);
  const class_sessions = stored.class_sessions.map(withoutLookAhead);
  const state = { ...stored, cohort: club, class_sessions };
  switch (kind) {
    case 'ROSTER':
      return { ...buildRosterBundle(state, meta), ...(!hasAllRecords && { from_phone: true }) };
    case 'RESULTS_SUMMARY':
      return buildResultsBundle(state, meta, week);
    case 'FULL':
      return buildFullBundle(state, meta);
  }
}

const RESULT_LISTS: readonly ListName[] = [
  'assessments',
  'diagnostics',
  'quiz_attempts',
  'live_observations',
];

/** The children's list is made anew every few seconds, so it is spared the reading of all results. */
async function readForKind(
  { cohort_id, start_date }: Cohort,
  kind: BundleKind,
  created_at: string,
  store: Store,
): Promise<CohortState> {
  const lists = LISTS_OF_KIND[kind];
  if (kind === 'FULL') return readStoredState(cohort_id, lists, store);
  if (kind !== 'ROSTER') {
    const [results, students] = await Promise.all([
      readStoredState(cohort_id, lists, store),
      // Results say only what adults have marked in the children: a damaged one must not keep them here.
      store.students.query({ cohort_id }).catch(() => []),
    ]);
    return { ...results, students };
  }
  await tellBigAssessments(cohort_id, store);
  const read = lists.filter(list => !RESULT_LISTS.includes(list));
  const state = await readStoredState(cohort_id, read, store);
  const ids = state.students.flatMap(child => child.removed_results ?? []);
  const removedFrom = firstDayOfRemoved(created_at);
  const from = weekNumberOf(removedFrom, start_date);
  const today = localDate(new Date(created_at));
  const [stopped, students, quiz_attempts, notes, asking, ofSounds, results, checks] =
    await Promise.all([
      store.assessments.query({ status: 'ABANDONED', cohort_id }),
      loadAdvisedChildren(state, cohort_id, store),
      store.queryFromWeek('quizAttempts', cohort_id, from),
      store.queryFromWeek('liveObservations', cohort_id, from),
      loadAskingNotes(cohort_id, removedFrom, store),
      loadChecksOfSounds(state.next_step_plans, cohort_id, store, today),
      Promise.all(ids.map(id => store.assessments.get(id))),
      Promise.all(ids.map(id => store.diagnostics.get(id))),
    ]);
  const corrected = results.filter(record => record !== undefined);
  const onlyStopped = stopped.filter(({ assessment_id }) => !ids.includes(assessment_id));
  const assessments = [...corrected, ...onlyStopped];
  const diagnostics = [
    ...checks.filter(check => check !== undefined),
    ...ofSounds.filter(({ id }) => !ids.includes(id)),
  ];
  const earlier = asking.filter(({ week_number }) => week_number < from);
  const live_observations = await withAskedElsewhere([...notes, ...earlier], cohort_id, store);
  return { ...state, students, assessments, diagnostics, quiz_attempts, live_observations };
}

/** Once the bundle has left this device. What changed since it was built goes on waiting. */
export function markBundleExported(bundle: SyncBundle, store: Store = getStore()): Promise<void> {
  return afterSending(async () => {
    await store.markExported(bundleRefs(bundle));
    const summarised = await summarisedIn(bundle, store);
    if (summarised.length > 0) await store.markHandedOver(summarised);
  });
}

/** Once the bundle is a file in the downloads: lost with this device, unless somebody copies it. */
export function markBundleSaved(bundle: SyncBundle, store: Store = getStore()): Promise<void> {
  return afterSending(async () => {
    await store.markSaved(bundleRefs(bundle));
    const summarised = await summarisedIn(bundle, store);
    if (summarised.length > 0) await store.markResultsSaved(summarised);
  });
}

/** Once the bundle waits on the laptop, where an adult may still discard it. */
export function markBundleHandedOver(bundle: SyncBundle, store: Store = getStore()): Promise<void> {
  return afterSending(async () =>
    store.markHandedOver([...bundleRefs(bundle), ...(await summarisedIn(bundle, store))]),
  );
}

/** A child in whom more was changed than marked, or marked since the bundle was built, goes on waiting. */
async function summarisedIn(bundle: SyncBundle, store: Store): Promise<BundleRef[]> {
  const marks = groupedBy(bundle.child_marks ?? [], mark => mark.student_id);
  const marked = await onlyMarkedChildren([...marks.keys()], store);
  const children = marked
    .map(({ child }) => child)
    .filter(child => isCanonicallyEqual(marksOfChild(child), marks.get(child.student_id)));
  return [
    ...summarisedRefs(bundle),
    ...children.map(({ student_id: id, updated_at }) => ({ id, updated_at })),
  ];
}

/**
 * Never fails: with full storage a backup file is the way to save the records, and must not look as if it
 * had not been made. What could not be marked goes on waiting.
 */
async function afterSending(mark: () => Promise<void>): Promise<void> {
  try {
    await mark();
  } catch (error) {
    console.error('Could not note what was sent', error);
  }
}
