import { sum } from '../base/sum.ts';
import type { BundleRef } from '../rules/sync/bundle/bundle-refs.ts';
import {
  type ExportMark,
  HANDED_OVER,
  RESULTS_SAVED_HERE,
  type ReadTransaction,
  SAVED_HERE,
} from './database.ts';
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

/** Which changes to look for. */
export interface WaitingChanges {
  /** Only what changed after that time. */
  readonly since?: string | null;
  /** Only what no other device has any of. */
  readonly isOnlyHere?: boolean;
  /** Also what is in a saved file, as long as nobody has said that the file left this device. */
  readonly withSaved?: boolean;
  /** Nothing but what is in such a file. */
  readonly isSaved?: boolean;
  /** Without the assessments and skill checks under way, which no bundle carries. */
  readonly isFinished?: boolean;
}

const TABLES_OF_RUNS: readonly TableName[] = ['assessments', 'diagnostics'];

/** Marks what a bundle carried. What changed after the bundle was made goes on waiting. */
export function markExported(vault: Vault, refs: readonly BundleRef[]): Promise<void> {
  return mark(vault, refs, 1);
}

/** Marks what a file carries that was saved on this device. */
export function markSaved(vault: Vault, refs: readonly BundleRef[]): Promise<void> {
  return mark(vault, refs, SAVED_HERE);
}

/** The same for records of which the file has the results alone. */
export function markResultsSaved(vault: Vault, refs: readonly BundleRef[]): Promise<void> {
  return mark(vault, refs, RESULTS_SAVED_HERE);
}

/** Marks what another device was handed without having all of it for certain: it still waits for a bundle. */
export function markHandedOver(vault: Vault, refs: readonly BundleRef[]): Promise<void> {
  return mark(vault, refs, HANDED_OVER);
}

function mark(vault: Vault, refs: readonly BundleRef[], exported: ExportMark): Promise<void> {
  const carried = new Map(refs.map(({ id, updated_at }) => [id, updated_at]));
  return vault.change([...RECORD_TABLE_NAMES, 'meta'], async tx => {
    for (const table of RECORD_TABLE_NAMES) {
      const store = tx.objectStore(table);
      for (const id of await store.index('exported').getAllKeys(IDBKeyRange.upperBound(1, true))) {
        const row = carried.has(id) ? await store.get(id) : undefined;
        if (row && row.updated_at === carried.get(id)) {
          await store.put({ ...row, exported: nextMark(row.exported, exported) });
        }
      }
    }
    await changeMetaList<ChildTombstone>(tx, TOMBSTONES, list =>
      markCarried(list, carried, exported, ({ student_id }) => student_id),
    );
    await changeMetaList<SessionTombstone>(tx, SESSION_TOMBSTONES, list =>
      markCarried(list, carried, exported, ({ class_session_id }) => class_session_id),
    );
  });
}

/** In a file here and with its results on another device, a record is in two places. */
function nextMark(before: ExportMark, next: ExportMark): ExportMark {
  if (next === RESULTS_SAVED_HERE && before !== 0) return before;
  const both = [before, next];
  return both.includes(SAVED_HERE) && both.includes(HANDED_OVER) ? 1 : next;
}

function markCarried<T extends ChildTombstone | SessionTombstone>(
  list: readonly T[],
  carried: ReadonlyMap<string, string>,
  exported: ExportMark,
  idOf: (tombstone: T) => string,
): readonly T[] {
  const isCarried = (t: T) => t.exported !== 1 && carried.get(idOf(t)) === t.deleted_at;
  return list.some(isCarried)
    ? list.map(t => (isCarried(t) ? { ...t, exported: nextMark(t.exported, exported) } : t))
    : list;
}

// What exists only on this device. None of this needs a PIN.

export async function listUnexported(
  vault: Vault,
  of: WaitingChanges = {},
): Promise<UnexportedEntry[]> {
  const records = await vault.read(RECORD_TABLE_NAMES, tx =>
    Promise.all(
      RECORD_TABLE_NAMES.map(async table =>
        (await unexportedIds(tx, table, of)).sort().map(id => ({ table, id })),
      ),
    ),
  );
  const { children, sessions } = await unexportedTombstones(vault, of);
  return [
    ...records.flat(),
    ...children.map(({ student_id }) => ({ table: 'tombstones' as const, id: student_id })),
    ...sessions.map(({ class_session_id }) => ({
      table: 'sessionTombstones' as const,
      id: class_session_id,
    })),
  ];
}

export async function unexportedCount(vault: Vault, of: WaitingChanges = {}): Promise<number> {
  const [counts, { children, sessions }] = await Promise.all([
    vault.read(RECORD_TABLE_NAMES, tx =>
      Promise.all(RECORD_TABLE_NAMES.map(table => countUnexported(tx, table, of))),
    ),
    unexportedTombstones(vault, of),
  ]);
  return sum(counts) + children.length + sessions.length;
}

/** Lists no ids where it can: that takes several times as long, and the dashboard waits for it. */
async function countUnexported(
  tx: ReadTransaction,
  table: TableName,
  of: WaitingChanges,
): Promise<number> {
  const store = tx.objectStore(table);
  const hasOpenRuns =
    of.isFinished &&
    TABLES_OF_RUNS.includes(table) &&
    (await store.index('status').count('IN_PROGRESS')) > 0;
  if (of.since || hasOpenRuns) return (await unexportedIds(tx, table, of)).length;
  const exported = store.index('exported');
  return sum(await Promise.all(waitingMarks(of).map(marks => exported.count(marks))));
}

export async function oldestUnexportedAt(
  vault: Vault,
  of: WaitingChanges = {},
): Promise<string | null> {
  const times = await vault.read(RECORD_TABLE_NAMES, tx =>
    Promise.all(RECORD_TABLE_NAMES.map(table => oldestUnexported(tx, table, of))),
  );
  const { children, sessions } = await unexportedTombstones(vault, of);
  const all = [...times.flat(), ...[...children, ...sessions].map(({ deleted_at }) => deleted_at)];
  return all.sort()[0] ?? null;
}

/** Goes by keys alone: reading thousands of encrypted rows for one time would hold up the dashboard. */
async function oldestUnexported(
  tx: ReadTransaction,
  table: TableName,
  of: WaitingChanges,
): Promise<string[]> {
  const store = tx.objectStore(table);
  const waiting = new Set(await unexportedIds(tx, table, of));
  if (waiting.size === 0) return [];
  const idsByTime = await store.index('updated_at').getAllKeys();
  const oldest = await store.get(idsByTime.find(id => waiting.has(id))!);
  return [oldest!.updated_at];
}

function waitingMarks({ isOnlyHere, withSaved, isSaved }: WaitingChanges): IDBKeyRange[] {
  if (isSaved) return [RESULTS_SAVED_HERE, SAVED_HERE].map(mark => IDBKeyRange.only(mark));
  const onlyHere = withSaved ? RESULTS_SAVED_HERE : 0;
  return [IDBKeyRange.bound(isOnlyHere ? onlyHere : HANDED_OVER, withSaved ? SAVED_HERE : 0)];
}

async function unexportedIds(
  tx: ReadTransaction,
  table: TableName,
  of: WaitingChanges,
): Promise<string[]> {
  const store = tx.objectStore(table);
  const exported = store.index('exported');
  const found = await Promise.all(waitingMarks(of).map(marks => exported.getAllKeys(marks)));
  let ids = found.flat();
  if (of.isFinished && ids.length > 0 && TABLES_OF_RUNS.includes(table)) {
    const open = new Set(await store.index('status').getAllKeys('IN_PROGRESS'));
    ids = ids.filter(id => !open.has(id));
  }
  if (!of.since || ids.length === 0) return ids;
  const later = await store.index('updated_at').getAllKeys(IDBKeyRange.lowerBound(of.since, true));
  const changed = new Set(later);
  return ids.filter(id => changed.has(id));
}

async function unexportedTombstones(vault: Vault, of: WaitingChanges) {
  const { since } = of;
  const marks = waitingMarks(of);
  const [children, sessions] = await Promise.all([
    readTombstones(vault),
    readSessionTombstones(vault),
  ]);
  const isWaiting = ({ exported, deleted_at }: ChildTombstone | SessionTombstone) =>
    marks.some(range => range.includes(exported)) && (!since || deleted_at > since);
  return {
    children: children.filter(isWaiting),
    sessions: sessions.filter(isWaiting),
  };
}
