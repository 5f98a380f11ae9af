import type { SessionTombstone as SessionDeletion } from '../rules/club/sessions/session-deletion.ts';
import type { Student } from '../rules/model/student.ts';
import { isCanonicallyEqual } from '../rules/sync/merge/canonical-json.ts';
import { hasNewRecords, type SearchedTable, searchChildTables } from './child-records.ts';
import type { WriteTransaction } from './database.ts';
import { ChildGoneError } from './errors.ts';
import { changeMetaList } from './meta-lists.ts';
import { getRecord } from './reads.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES, type TableName } from './tables.ts';
import {
  type ChildTombstone,
  readTombstones,
  SESSION_TOMBSTONES,
  TOMBSTONES,
} from './tombstones.ts';
import type { Vault } from './vault.ts';
import type { PutOp, WriteOp } from './write-ops.ts';
import { writeAlongside } from './writes.ts';

/** What a merge found that this device must store. */
export interface SyncPlan {
  /** Records that keep the stamps they carry. */
  readonly keep: readonly Planned<PutOp>[];
  /** Records that count as this device's change now. */
  readonly fresh: readonly Planned<PutOp>[];
  readonly deletes: readonly Planned<{ readonly table: TableName; readonly id: string }>[];
  readonly tombstones: readonly Pick<ChildTombstone, 'student_id' | 'deleted_at'>[];
  readonly session_tombstones?: readonly SessionDeletion[];
}

/**
 * An entry can say which version it was planned on: the `updated_at` that the stored record had,
 * or null when there was none. It can also give that whole version, since what the application works
 * out by itself changes a record and leaves its stamp.
 */
type Planned<Entry> = Entry & {
  readonly planned_on?: string | null;
  readonly planned_version?: object;
  /** The child as the merge had it, where an adult has decided otherwise. */
  readonly merged_child?: Student | undefined;
};

/**
 * Stores a merge as a whole. "CHANGED" means that a record is no longer the one the plan was made
 * on, or that its child was deleted here: nothing is written, and the merge has to be worked out
 * again.
 */
export function applySyncPlan(
  vault: Vault,
  clubId: string,
  plan: SyncPlan,
): Promise<'APPLIED' | 'CHANGED'> {
  const ops: WriteOp[] = [
    ...plan.keep.map(op => ({ ...op, keepStamp: true, derived: true })),
    ...plan.fresh.map(op => ({ ...op, keepStamp: false })),
    ...plan.deletes.map(({ table, id }) => ({ table, delete: id })),
  ];
  return vault.inTurn(async () => {
    if (!(await areVersionsAsPlanned(vault, plan))) return 'CHANGED';
    const searched = await searchForDeleted(vault, clubId, plan);
    const written = await writeAlongside(
      vault,
      [...ops, ...searched.flatMap(({ deletions }) => deletions)],
      {},
      [...RECORD_TABLE_NAMES, 'meta'],
      async tx => {
        if (!(await isAsPlanned(tx, plan)) || (await hasNewRecords(tx, searched))) return false;
        await addTombstones(tx, TOMBSTONES, 'student_id', clubId, plan.tombstones);
        const sessions = plan.session_tombstones ?? [];
        await addTombstones(tx, SESSION_TOMBSTONES, 'class_session_id', clubId, sessions);
        return true;
      },
      new Map(
        plan.fresh.flatMap(({ merged_child: child }) => (child ? [[child.student_id, child]] : [])),
      ),
    ).catch(error => {
      if (error instanceof ChildGoneError) return null;
      throw error;
    });
    return written ? 'APPLIED' : 'CHANGED';
  });
}

/** What a window stored, since the plan was made, of children whose deletion it brings. */
async function searchForDeleted(
  vault: Vault,
  clubId: string,
  { tombstones }: SyncPlan,
): Promise<SearchedTable[]> {
  const gone = new Set(tombstones.map(({ student_id }) => student_id));
  for (const { cohort_id, student_id } of await readTombstones(vault)) {
    if (cohort_id === clubId) gone.delete(student_id);
  }
  if (gone.size === 0) return [];
  return searchChildTables(
    vault,
    ({ cohort_id, student_id }) => cohort_id === clubId && gone.has(student_id),
  );
}

/** Needs no transaction: whoever changes a record under its old stamp does so in turn. */
async function areVersionsAsPlanned(vault: Vault, { keep, fresh }: SyncPlan): Promise<boolean> {
  const planned = [...keep, ...fresh].filter(({ planned_version }) => planned_version);
  const stored = await Promise.all(planned.map(op => getRecord(vault, op.table, idOf(op))));
  return planned.every(({ planned_version }, i) => isCanonicallyEqual(planned_version, stored[i]));
}

async function isAsPlanned(tx: WriteTransaction, plan: SyncPlan): Promise<boolean> {
  const entries = [
    ...plan.keep.map(op => ({ ...op, id: idOf(op) })),
    ...plan.fresh.map(op => ({ ...op, id: idOf(op) })),
    ...plan.deletes,
  ];
  const planned = entries.filter(({ planned_on }) => planned_on !== undefined);
  const stored = await Promise.all(planned.map(({ table, id }) => tx.objectStore(table).get(id)));
  return planned.every(({ planned_on }, i) => (stored[i]?.updated_at ?? null) === planned_on);
}

function idOf({ table, put }: PutOp): string {
  return put[RECORD_TABLES[table].idField as never];
}

/** Adds what other devices deleted; a bundle need not carry it again. */
function addTombstones<IdField extends 'student_id' | 'class_session_id'>(
  tx: WriteTransaction,
  key: string,
  idField: IdField,
  cohort_id: string,
  incoming: readonly (Readonly<Record<IdField, string>> & { readonly deleted_at: string })[],
): Promise<void> {
  return changeMetaList<Record<IdField | 'cohort_id', string>>(tx, key, list => {
    const known = new Set(list.filter(t => t.cohort_id === cohort_id).map(t => t[idField]));
    const added = incoming.filter(tombstone => !known.has(tombstone[idField]));
    if (added.length === 0) return list;
    return [
      ...list,
      ...added.map(tombstone => ({ ...tombstone, cohort_id, exported: 1 })),
    ] as never;
  });
}
