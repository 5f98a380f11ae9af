import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { type CohortState, LIST_NAMES } from '../../rules/sync/cohort-state.ts';
import { isCanonicallyEqual } from '../../rules/sync/merge/canonical-json.ts';
import { editOf } from '../../rules/sync/merge/child-edits.ts';
import { type ConflictChoices, partsInConflict } from '../../rules/sync/merge/conflicts.ts';
import { replaceChildren } from '../../rules/sync/merge/derived-children.ts';
import {
  type Merged,
  type MergePreview,
  type MergeResult,
  mergeBundle,
} from '../../rules/sync/merge/merge-bundle.ts';
import { type SettledMerge, settleMerge } from '../../rules/sync/merge/settle-merge.ts';
import { withNamedLock } from '../../store/named-lock.ts';
import { getStore, type Store } from '../../store/store.ts';
import type { SyncPlan } from '../../store/sync-plan.ts';
import { buildSyncPlan } from './build-sync-plan.ts';
import { loadCohortState, readStoredState } from './cohort-state.ts';

const MAX_ATTEMPTS = 8;

/** What merging the bundle would do. Nothing is written. */
export async function previewMerge(
  club: Cohort | null,
  bundle: SyncBundle,
  store: Store = getStore(),
  isFollowing = false,
): Promise<MergePreview> {
  const local = await loadCohortState(club, store);
  const result = mergeBundle(local, bundle, isFollowing);
  const counted = result.ok && bundle.kind === 'FULL' ? withoutRecounted(result, local) : result;
  return { bundle, local, result: counted, isFollowing };
}

/**
 * Weeks absent are counted again from the sessions, which a full bundle brings. Children who differ in these alone
 * would be called updated at every import of the same file.
 */
function withoutRecounted(merged: Merged, local: CohortState): Merged {
  const held = new Map(local.students.map(child => [child.student_id, child]));
  const recounted = merged.nextState.students.filter(child => {
    const before = held.get(child.student_id);
    if (!before || before.consecutive_absences === child.consecutive_absences) return false;
    const { consecutive_absences } = before;
    return isCanonicallyEqual({ ...child, consecutive_absences }, before);
  });
  const updated = merged.report.updated - recounted.length;
  return { ...merged, report: { ...merged.report, updated } };
}

/**
 * For a phone that takes in a children's list. Where another device has changed a child after a second one,
 * such as a new laptop after the old one, a phone that never touched the child has nothing to decide.
 */
export async function previewList(
  club: Cohort | null,
  bundle: SyncBundle,
  store: Store = getStore(),
): Promise<MergePreview> {
  const preview = await previewMerge(club, bundle, store, true);
  const { result } = preview;
  if (!result.ok) return preview;
  const ownId = await store.deviceId();
  const conflicts = result.report.conflicts.filter(
    conflict =>
      conflict.kind !== 'STUDENT_FIELDS' ||
      conflict.kept === 'LOCAL' ||
      partsInConflict(conflict).some(
        part => editOf(conflict.local, part).updated_by_device === ownId,
      ),
  );
  return { ...preview, result: { ...result, report: { ...result.report, conflicts } } };
}

/**
 * Stores the merge in one transaction and gives what was written. It is worked out again on the
 * records as they are now: adults and phones go on writing while a preview is read.
 */
export async function applyMerge(
  preview: MergePreview,
  choices: ConflictChoices = new Map(),
  store: Store = getStore(),
): Promise<SyncPlan> {
  const { bundle } = preview;
  const { report } = requireMerged(preview.result);
  if (report.added + report.updated === 0) {
    // Writing nothing can undo nothing, so a bundle seen before is spared the second reading.
    const plan = await planMerge(preview, choices, store.nowIso());
    if (Object.values(plan).every(entries => entries.length === 0)) return plan;
  }
  return changeWholeClub(
    () => localClubId(preview, store),
    local => {
      const result = mergeBundle(local, bundle, preview.isFollowing);
      return planMerge({ ...preview, local, result }, choices, store.nowIso());
    },
    store,
  );
}

/** Stores the plan in one transaction, made anew whenever another window has changed a record meanwhile. */
function changeWholeClub(
  findClub: () => Promise<string>,
  planFor: (local: CohortState) => Promise<SyncPlan>,
  store: Store,
): Promise<SyncPlan> {
  // Such a plan can change a record and leave its stamp, which the store's check would not notice.
  return withNamedLock('quorvel:merge', async () => {
    for (let attempt = 0; attempt < MAX_ATTEMPTS; attempt += 1) {
      const clubId = await findClub();
      const plan = await planFor(await readStoredState(clubId, LIST_NAMES, store));
      if ((await store.applySyncPlan(clubId, plan)) === 'APPLIED') return plan;
    }
    throw new Error('Records keep changing in another window. Nothing was changed. Try again.');
  });
}

/** Everything that the merge has to write, if the stored club is still its `local`. */
export async function planMerge(
  { local, bundle, result, isFollowing }: MergePreview,
  choices: ConflictChoices,
  now: string,
): Promise<SyncPlan> {
  const settled = settleMerge(local, bundle, requireMerged(result), choices, now, isFollowing);
  return buildSyncPlan(local, await withMasteryWatch(settled, now));
}

function requireMerged(result: MergeResult): Merged {
  if (!result.ok) throw new Error(`Cannot merge: ${result.error}`);
  return result;
}

/** A device that had no club at the preview may have got one since. */
async function localClubId({ local, bundle }: MergePreview, store: Store): Promise<string> {
  const club = local.cohort ?? (await store.cohorts.list())[0];
  return (club ?? bundle).cohort_id;
}

/** The children keep their stamps, as with all that a device works out by itself. */
async function withMasteryWatch(
  { state, ...settled }: SettledMerge,
  now: string,
): Promise<SettledMerge> {
  // It brings the course's word lists with it.
  const { masteryWatchPuts } = await import('../../rules/assessment/sounds/mastery-watch.ts');
  const { cohort, students: children, quiz_attempts } = state;
  const watched = masteryWatchPuts(cohort, children, quiz_attempts, localDate(new Date(now)), now);
  const students = replaceChildren(children, watched);
  return { state: { ...state, students }, ...settled };
}
