/*
 * Compares the stored club with the merged one, table by table, and collects the differences as a
 * plan without writing anything. `planTable` adds to three shared lists: changed records to keep,
 * records named in `freshIds`, and stored records that the merge no longer has. Tombstones are
 * compared separately, by id.
 */
import type { Stamps } from '../../base/stamps.ts';
import {
  type CohortState,
  LIST_NAMES,
  recordId,
  type SyncedRecord,
} from '../../rules/sync/cohort-state.ts';
import { isCanonicallyEqual } from '../../rules/sync/merge/canonical-json.ts';
import type { SettledMerge } from '../../rules/sync/merge/settle-merge.ts';
import type { SyncPlan } from '../../store/sync-plan.ts';
import type { TableName } from '../../store/tables.ts';
import { TABLE_OF_LIST } from './cohort-state.ts';

type Put = SyncPlan['keep'][number];

/** Results change a child and the board fills a session's queue, and both leave the stamp. */
const CHANGED_UNDER_STAMP: readonly TableName[] = ['students', 'classSessions'];

/**
 * The writes that turn the stored club into the merged one. Each names the version it replaces, so
 * that the store can refuse a plan that another window has overtaken.
 */
export function buildSyncPlan(
  local: CohortState,
  { state, freshIds, mergedChildren = [] }: SettledMerge,
): SyncPlan {
  const keep: Put[] = [];
  const fresh: Put[] = [];
  const deletes: SyncPlan['deletes'][number][] = [];
  const planTable = <T extends Stamps>(
    table: TableName,
    before: readonly T[],
    after: readonly T[],
    idOf: (record: T) => string,
  ) => {
    // Starts with all stored records. Each merged record takes its own out, so what is left at the
    // end has to be deleted.
    const unmatched = new Map(before.map(record => [idOf(record), record]));
    for (const put of after) {
      const id = idOf(put);
      const stored = unmatched.get(id);
      unmatched.delete(id);
      // A record that was not stored has `planned_on` null. For tables whose records change under
      // the same stamp, the stamp cannot show an overtaken plan, so the whole stored version goes
      // along.
      const entry = {
        table,
        put,
        planned_on: stored?.updated_at ?? null,
        ...(CHANGED_UNDER_STAMP.includes(table) && stored && { planned_version: stored }),
      } as unknown as Put;
      // Checked before equality: a fresh record is planned even when it matches the stored one.
      if (freshIds.has(id)) {
        const merged_child = mergedChildren.find(({ student_id }) => student_id === id);
        fresh.push({ ...entry, merged_child });
      } else if (!isCanonicallyEqual(stored, put)) keep.push(entry);
    }
    for (const [id, { updated_at }] of unmatched)
      deletes.push({ table, id, planned_on: updated_at });
  };

  // A device without a club gives an empty list here, so the club is planned as new.
  planTable('cohorts', local.cohort ? [local.cohort] : [], [state.cohort], club => club.cohort_id);
  for (const list of LIST_NAMES) {
    const idOf = (record: SyncedRecord) => recordId(list, record);
    planTable<SyncedRecord>(TABLE_OF_LIST[list], local[list], state[list], idOf);
  }
  return {
    keep,
    fresh,
    deletes,
    tombstones: newEntries(local.tombstones, state.tombstones, 'student_id'),
    session_tombstones: newEntries(
      local.session_tombstones,
      state.session_tombstones,
      'class_session_id',
    ),
  };
}

function newEntries<T>(before: readonly T[], after: readonly T[], idField: keyof T): T[] {
  // An id already known is left out even if its entry differs. With a and b before, and b and c
  // after, only c is new.
  const known = new Set(before.map(entry => entry[idField]));
  return after.filter(entry => !known.has(entry[idField]));
}
