/*
 * Picks the usable records out of a bundle and merges them with the local ones, one table per
 * list. Two versions of a record are settled by the list’s own rule, or by pickNewer where it has
 * none. The rules for children and assessments also note conflicts in a shared array, which is
 * complete only when all tables have been merged.
 */
import { isFields, isText } from '../../../base/fields.ts';
import { LISTS_OF_KIND, type SyncBundle } from '../bundle/sync-bundle.ts';
import {
  LIST_NAMES,
  type ListName,
  makeLists,
  type RecordLists,
  recordId,
  type SyncedRecord,
  type SyncedRecords,
} from '../cohort-state.ts';
import { type MergeConflict, marksConflicts, studentConflicts } from './conflicts.ts';
import { mergeForm } from './merge-form.ts';
import { mergePractice } from './merge-practice.ts';
import { mergeSession } from './merge-session.ts';
import { type MergeRule, mergeTable } from './merge-table.ts';
import { pickNewer } from './pick-newer.ts';
import { pickStudent } from './pick-student.ts';
import { mergePlan, mergeTeam, pickAssessment } from './record-rules.ts';

export interface MergedLists {
  readonly merged: RecordLists;
  /** The records that were added or updated. */
  readonly changed: RecordLists;
  /**
   * Summed over the lists only; mergeBundle adds the club record.
   */
  readonly added: number;
  readonly updated: number;
  readonly conflicts: readonly MergeConflict[];
}

/** The lists of the bundle's kind. Entries that are no records of its club are passed over. */
export function incomingLists(bundle: SyncBundle): RecordLists {
  return makeLists(list => {
    // A list that the kind does not include is dropped even if the bundle holds it, and one that
    // is absent counts as empty.
    const entries = LISTS_OF_KIND[bundle.kind].includes(list) ? (bundle[list] ?? []) : [];
    // The isFields check has to come first: an entry may be null or a number, and the checks after
    // it read its fields.
    return entries.filter(
      entry =>
        isFields(entry) && isText(recordId(list, entry)) && entry.cohort_id === bundle.cohort_id,
    );
  });
}

export function mergeLists(
  local: RecordLists,
  incoming: RecordLists,
  isFollowing: boolean,
): MergedLists {
  const conflicts: MergeConflict[] = [];
  // Wraps a rule so that its conflicts are noted while it runs. The rule’s result passes through
  // unchanged, and conflictsOf sees it as well and can tell which side was kept.
  const notingConflicts =
    <T>(rule: MergeRule<T>, conflictsOf: (mine: T, theirs: T, result: T) => MergeConflict[]) =>
    (mine: T, theirs: T) => {
      const result = rule(mine, theirs);
      conflicts.push(...conflictsOf(mine, theirs, result));
      return result;
    };
  const ownRules: { readonly [List in ListName]?: MergeRule<SyncedRecords[List]> } = {
    students: notingConflicts(
      (mine, theirs) => pickStudent(mine, theirs, isFollowing),
      studentConflicts,
    ),
    assessments: notingConflicts(pickAssessment, marksConflicts),
    class_sessions: mergeSession,
    teams: mergeTeam,
    next_step_plans: mergePlan,
    vrnh_forms: mergeForm,
    irr_runs: mergePractice,
  };

  // Worked out once and read for the merged lists, the changed ones and the totals; running the
  // rules again would note each conflict twice.
  const tables = new Map(
    LIST_NAMES.map(list => {
      // The cast is needed because the type checker cannot tie a rule’s record type to the list of
      // the current round. It holds as long as ownRules gives each list a rule for its own
      // records.
      const rule = (ownRules[list] ?? pickNewer) as MergeRule<SyncedRecord>;
      const keyOf = (record: SyncedRecord) => recordId(list, record);
      return [list, mergeTable<SyncedRecord>(local[list], incoming[list], keyOf, rule)];
    }),
  );
  const total = (count: 'added' | 'updated') =>
    [...tables.values()].reduce((sum, table) => sum + table[count], 0);
  return {
    merged: makeLists(list => tables.get(list)!.merged),
    changed: makeLists(list => tables.get(list)!.changed),
    added: total('added'),
    updated: total('updated'),
    conflicts,
  };
}
