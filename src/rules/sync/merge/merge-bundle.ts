import type { ReplacedWave } from '../../assessment/big/wave-results.ts';
import {
  mergeSessionTombstones,
  tombstonedSessionIds,
} from '../../club/sessions/session-deletion.ts';
import type { StateOfClub } from '../bundle/build-bundles.ts';
import { carriesClub, type SyncBundle } from '../bundle/sync-bundle.ts';
import type { CohortState, RecordLists } from '../cohort-state.ts';
import type { MergeConflict, StudentConflict } from './conflicts.ts';
import { heardMoves, unheardMoves } from './decided-moves.ts';
import { mergeTombstones, purgeTombstonedChildren, withoutSessions } from './deletions.ts';
import { withKnownRounds } from './known-rounds.ts';
import { markedChildren } from './marked-children.ts';
import { mergeCohort } from './merge-cohort.ts';
import { affectedStudentIds, newlyReplacedWaves, unknownStudentIds } from './merge-findings.ts';
import { incomingLists, mergeLists } from './merge-lists.ts';
import { mergeTable } from './merge-table.ts';
import { recountWeeks } from './recount-weeks.ts';
import { childrenToGoBy, withRefusals } from './refused-moves.ts';
import { withReplacedPlans } from './replaced-plans.ts';
import { codeConflicts } from './shared-codes.ts';

export interface MergeReport {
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
  /** For these the version counts that the merge did not keep. Nobody is asked. */
  readonly unheard_moves: readonly StudentConflict[];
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
  /** There a phone's list adds classes and takes no child out of one. */
  readonly isLaptop?: boolean;
  /** On a phone that takes in the laptop's children's list. */
  readonly isFollowing?: boolean;
  /** This device made it. */
  readonly isOwn?: boolean;
}

/** What a device holds after it has taken in the bundle. Deletions win over any edit. */
export function mergeBundle(
  local: CohortState,
  bundle: SyncBundle,
  isFollowing = false,
): MergeResult {
  const incomingClub = carriesClub(bundle.kind) ? bundle.cohort : undefined;
  if (!local.cohort && !incomingClub) return { ok: false, error: 'NO_COHORT' };
  if (local.cohort && local.cohort.cohort_id !== bundle.cohort_id) {
    return { ok: false, error: 'COHORT_MISMATCH' };
  }

  const incoming = withReplacedPlans(incomingLists(bundle), bundle, local);
  const tombstones = mergeTombstones(local.tombstones, bundle.tombstones);
  const session_tombstones = mergeSessionTombstones(
    local.session_tombstones,
    bundle.session_tombstones ?? [],
  );
  const goneChildren = new Set(tombstones.map(child => child.student_id));
  const goneSessions = tombstonedSessionIds(session_tombstones, [local, incoming]);
  const purge = (lists: RecordLists, { class_sessions: others }: RecordLists) =>
    purgeTombstonedChildren(withoutSessions(lists, session_tombstones, others), tombstones);
  const remaining = purge(local, incoming);

  const clubs = mergeTable(
    local.cohort ? [local.cohort] : [],
    incomingClub ? [incomingClub] : [],
    () => bundle.cohort_id,
    mergeCohort,
  );
  const cohort = clubs.merged[0]!;
  const counted = recountWeeks(remaining, cohort, incoming.class_sessions);
  const received = recountWeeks(purge(incoming, local), cohort, remaining.class_sessions);
  const here = withKnownRounds(counted, received.assessments, cohort.config);
  const there = withKnownRounds(received, counted.assessments, cohort.config);
  const heard = childrenToGoBy(bundle.kind, there, isFollowing);
  const { merged, changed, added, updated, conflicts } = mergeLists(
    withRefusals(here, there.class_sessions, cohort.start_date, heard),
    withRefusals(there, here.class_sessions, cohort.start_date, isFollowing ? [] : here.students),
  );

  const unheard_moves = unheardMoves(conflicts, merged.class_sessions);
  const settled = [...unheard_moves, ...heardMoves(conflicts, merged.class_sessions)];
  const asked = conflicts.filter(conflict => !settled.some(move => move === conflict));
  const isList = bundle.kind === 'ROSTER';
  const codes = codeConflicts(cohort, remaining.students, merged.students, isList);

  const removed_student_ids = local.students
    .map(child => child.student_id)
    .filter(id => goneChildren.has(id))
    .sort();
  const nextState = { cohort, tombstones, session_tombstones, ...merged };
  return {
    ok: true,
    nextState,
    report: {
      added: clubs.added + added,
      updated: clubs.updated + updated + markedChildren(nextState, bundle.child_marks).length,
      conflicts: [...asked, ...codes],
      removed: removed_student_ids.length,
      wave_replaced: newlyReplacedWaves(cohort.config, remaining.assessments, merged.assessments),
    },
    unheard_moves,
    affected_student_ids: affectedStudentIds(remaining, changed),
    unknown_student_ids: unknownStudentIds(merged),
    removed_student_ids,
    removed_session_ids: local.class_sessions
      .map(session => session.class_session_id)
      .filter(id => goneSessions.has(id))
      .sort(),
  };
}
