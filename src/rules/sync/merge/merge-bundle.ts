/*
 * Works out what a device would hold after taking in a bundle, without storing anything. It
 * refuses a bundle that cannot apply, merges the deletions of both sides, strips what was deleted
 * from both sets of lists and only then merges the records. This order lets deletions win: a
 * deleted record is gone before any edit is compared. The report and the id lists are derived at
 * the end from the states before and after.
 */
import type { ReplacedWave } from '../../assessment/big/wave-results.ts';
import {
  mergeSessionTombstones,
  tombstonedSessionIds,
} from '../../club/sessions/session-deletion.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import { carriesClub, type SyncBundle } from '../bundle/sync-bundle.ts';
import type { CohortState, RecordLists } from '../cohort-state.ts';
import type { MergeConflict } from './conflicts.ts';
import { mergeTombstones, purgeTombstonedChildren, withoutSessions } from './deletions.ts';
import { mergeCohort } from './merge-cohort.ts';
import { affectedStudentIds, newlyReplacedWaves, unknownStudentIds } from './merge-findings.ts';
import { incomingLists, mergeLists } from './merge-lists.ts';
import { mergeTable } from './merge-table.ts';
import { recountWeeks } from './recount-weeks.ts';

export interface MergeReport {
  /**
   * Includes the club record, as updated does, and not only the records of the lists.
   */
  readonly added: number;
  readonly updated: number;
  readonly conflicts: readonly MergeConflict[];
  /** How many children the merge deletes here. */
  readonly removed: number;
  readonly wave_replaced: readonly ReplacedWave[];
}

export interface Merged {
  readonly ok: true;
  readonly nextState: StateOfClub;
  readonly report: MergeReport;
  /**
   * Sorted, like the three id lists after it.
   */
  readonly affected_student_ids: readonly string[];
  readonly unknown_student_ids: readonly string[];
  readonly removed_student_ids: readonly string[];
  readonly removed_session_ids: readonly string[];
}

export type MergeError = 'NO_COHORT' | 'COHORT_MISMATCH';
export type MergeResult = Merged | { readonly ok: false; readonly error: MergeError };

/** A merge that is worked out but not stored. */
export interface MergePreview {
  readonly bundle: SyncBundle;
  readonly local: CohortState;
  readonly result: MergeResult;
  /** On a phone that takes in the laptop's children's list. */
  readonly isFollowing?: boolean;
}

/**
 * What a device holds after it has taken in the bundle. Deletions win over any edit. `isFollowing` tells that a phone
 * takes in the laptop's children's list.
 */
export function mergeBundle(
  local: CohortState,
  bundle: SyncBundle,
  isFollowing = false,
): MergeResult {
  // A club inside a bundle whose kind does not carry one is ignored.
  const incomingClub = carriesClub(bundle.kind) ? bundle.cohort : undefined;
  if (!local.cohort && !incomingClub) return { ok: false, error: 'NO_COHORT' };
  // A device without a club skips this check and takes the club that the bundle brings.
  if (local.cohort && local.cohort.cohort_id !== bundle.cohort_id) {
    return { ok: false, error: 'COHORT_MISMATCH' };
  }

  const incoming = incomingLists(bundle);
  const tombstones = mergeTombstones(local.tombstones, bundle.tombstones);
  const session_tombstones = mergeSessionTombstones(
    local.session_tombstones,
    bundle.session_tombstones ?? [],
  );
  const goneChildren = new Set(tombstones.map(child => child.student_id));
  const goneSessions = tombstonedSessionIds(session_tombstones, [local, incoming]);
  // The club is merged as a table of at most one record per side under one constant key, which
  // gives it the same added and updated counts as the lists.
  const clubs = mergeTable(
    local.cohort ? [local.cohort] : [],
    incomingClub ? [incomingClub] : [],
    () => bundle.cohort_id,
    mergeCohort,
  );
  // The first check made sure that at least one side has a club, so the table is not empty.
  const cohort = clubs.merged[0]!;
  // Used on both sides alike, since a deleted record left on one of them would come back as an
  // addition. The weeks are recounted with the merged club, so the club has to be merged before
  // the lists.
  const remaining = (lists: RecordLists) =>
    recountWeeks(purgeTombstonedChildren(withoutSessions(lists, goneSessions), tombstones), cohort);
  const here = remaining(local);
  const { merged, changed, added, updated, conflicts } = mergeLists(
    here,
    remaining(incoming),
    isFollowing,
  );

  // Read from local, because here has already lost these children. A deletion of a child that this
  // device did not hold does not count.
  const removed_student_ids = local.students
    .map(child => child.student_id)
    .filter(id => goneChildren.has(id))
    .sort();
  // The affected children are found against local and not here, so that the marks in a session
  // deleted by this merge are noticed too.
  return {
    ok: true,
    nextState: { cohort, tombstones, session_tombstones, ...merged },
    report: {
      added: clubs.added + added,
      updated: clubs.updated + updated,
      conflicts,
      removed: removed_student_ids.length,
      wave_replaced: newlyReplacedWaves(cohort.config, here.assessments, merged.assessments),
    },
    affected_student_ids: affectedStudentIds(local, merged, changed),
    unknown_student_ids: unknownStudentIds(merged),
    removed_student_ids,
    removed_session_ids: local.class_sessions
      .map(session => session.class_session_id)
      .filter(id => goneSessions.has(id))
      .sort(),
  };
}
