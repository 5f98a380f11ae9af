/*
 * Tracks what has not yet left this device in a bundle, by an `exported` number on record rows and
 * tombstones. Whatever has a mark of 0 or less is waiting; markExported sets it to 1 where the
 * stamp still equals the one in the bundle's refs. The functions that list, count and date the
 * waiting entries only read, and they join two sources: the record tables, searched by their
 * `exported` index, and the tombstone lists, filtered in memory.
 */
import { sum } from '../base/sum.ts';
import type { BundleRef } from '../rules/sync/bundle/bundle-refs.ts';
import type { ReadTransaction, WriteTransaction } from './database.ts';
import { changeMetaList } from './meta-lists.ts';
import { RECORD_TABLE_NAMES, type TableName } from './tables.ts';
import {
  type ChildTombstone,
  readSessionTombstones,
  readTombstones,
  SESSION_TOMBSTONES,
  type SessionTombstone,
  TOMBSTONES,
} from './tombstones.ts';
import type { Vault } from './vault.ts';

export interface UnexportedEntry {
  readonly table: TableName | 'tombstones' | 'sessionTombstones';
  readonly id: string;
}

/** Earlier versions stored marks between and beside 0 and 1: those up to 0 wait to be sent. */
const isUnexported = ({ exported }: { readonly exported: number }) => exported <= 0;
/**
 * The bound itself is included: marks of -1 and 0 fall in this range, 0.5 and 1 do not. It has to
 * agree with isUnexported, which applies the same limit to tombstones.
 */
export const unexportedMarks = () => IDBKeyRange.upperBound(0);

/** Marks what a bundle carried. What changed after the bundle was made goes on waiting. */
export function markExported(vault: Vault, refs: readonly BundleRef[]): Promise<void> {
  // Keyed by id alone, so the one map serves the record tables and both tombstone lists. If an id
  // occurs twice, the later ref's stamp counts.
  const carried = new Map(refs.map(({ id, updated_at }) => [id, updated_at]));
  return vault.change([...RECORD_TABLE_NAMES, 'meta'], async tx => {
    for (const table of RECORD_TABLE_NAMES) {
      const store = tx.objectStore(table);
      for (const id of await unexportedIds(tx, table)) {
        const row = carried.has(id) ? await store.get(id) : undefined;
        // A row edited since the bundle was made has another stamp and keeps its mark: carried at
        // 08:00, changed at 08:05, it still waits. The stamp itself is left as it is, because
        // marking is not a change to the record.
        if (row && row.updated_at === carried.get(id)) await store.put({ ...row, exported: 1 });
      }
    }
    await changeMetaList<ChildTombstone>(tx, TOMBSTONES, list =>
      markCarried(list, carried, ({ student_id }) => student_id),
    );
    await changeMetaList<SessionTombstone>(tx, SESSION_TOMBSTONES, list =>
      markCarried(list, carried, ({ class_session_id }) => class_session_id),
    );
  });
}

/**
 * Returns the very same list when nothing in it was carried; changeMetaList compares by identity
 * and then skips the write.
 */
function markCarried<T extends ChildTombstone | SessionTombstone>(
  list: readonly T[],
  carried: ReadonlyMap<string, string>,
  idOf: (tombstone: T) => string,
): readonly T[] {
  // For a tombstone the time of deletion plays the part of the ref's `updated_at`.
  const isCarried = (t: T) => isUnexported(t) && carried.get(idOf(t)) === t.deleted_at;
  return list.some(isCarried) ? list.map(t => (isCarried(t) ? { ...t, exported: 1 } : t)) : list;
}

// What exists only on this device. None of this needs a PIN.

export async function listUnexported(vault: Vault): Promise<UnexportedEntry[]> {
  // The index yields ids by mark first and by id second, so rows marked -1 would come before those
  // marked 0. Sorting puts each table's ids in plain id order.
  const records = await vault.read(RECORD_TABLE_NAMES, tx =>
    Promise.all(
      RECORD_TABLE_NAMES.map(async table =>
        (await unexportedIds(tx, table)).sort().map(id => ({ table, id })),
      ),
    ),
  );
  const { children, sessions } = await unexportedTombstones(vault);
  return [
    ...records.flat(),
    ...children.map(({ student_id }) => ({ table: 'tombstones' as const, id: student_id })),
    ...sessions.map(({ class_session_id }) => ({
      table: 'sessionTombstones' as const,
      id: class_session_id,
    })),
  ];
}

/** Lists no ids: that takes several times as long, and the dashboard waits for it. */
export async function unexportedCount(vault: Vault): Promise<number> {
  const [counts, { children, sessions }] = await Promise.all([
    vault.read(RECORD_TABLE_NAMES, tx =>
      Promise.all(
        RECORD_TABLE_NAMES.map(table =>
          tx.objectStore(table).index('exported').count(unexportedMarks()),
        ),
      ),
    ),
    unexportedTombstones(vault),
  ]);
  return sum(counts) + children.length + sessions.length;
}

export async function oldestUnexportedAt(vault: Vault): Promise<string | null> {
  const times = await vault.read(RECORD_TABLE_NAMES, tx =>
    Promise.all(RECORD_TABLE_NAMES.map(table => oldestUnexported(tx, table))),
  );
  const { children, sessions } = await unexportedTombstones(vault);
  // The stamps are compared as text, which gives the order in time as long as they share one ISO
  // format.
  const all = [...times.flat(), ...[...children, ...sessions].map(({ deleted_at }) => deleted_at)];
  // Null when nothing waits.
  return all.sort()[0] ?? null;
}

/** Goes by keys alone: reading thousands of encrypted rows for one time would hold up the dashboard. */
async function oldestUnexported(tx: ReadTransaction, table: TableName): Promise<string[]> {
  const waiting = new Set(await unexportedIds(tx, table));
  if (waiting.size === 0) return [];
  const store = tx.objectStore(table);
  // Primary keys come in the order of the index, oldest stamp first. With a, b, c in that order
  // and b and c waiting, b is the one row that gets read. The lookup relies on waiting rows having
  // an `updated_at`, or the index would not hold them.
  const idsByTime = await store.index('updated_at').getAllKeys();
  const oldest = await store.get(idsByTime.find(id => waiting.has(id))!);
  return [oldest!.updated_at];
}

function unexportedIds(
  tx: ReadTransaction | WriteTransaction,
  table: TableName,
): Promise<string[]> {
  // On an index, getAllKeys returns the primary keys of the rows, not the marks.
  return tx.objectStore(table).index('exported').getAllKeys(unexportedMarks());
}

async function unexportedTombstones(vault: Vault) {
  const [children, sessions] = await Promise.all([
    readTombstones(vault),
    readSessionTombstones(vault),
  ]);
  return { children: children.filter(isUnexported), sessions: sessions.filter(isUnexported) };
}
