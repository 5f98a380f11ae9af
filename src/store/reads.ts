import type { IDBPObjectStore } from 'idb';
import { clamp } from '../base/clamp.ts';
import { compareCodeUnits } from '../base/compare.ts';
import {
  type ClubSchema,
  type EncryptedRow,
  type StoreName,
  WEEKLY_INDEX,
  WEEKLY_TABLES,
} from './database.ts';
import { openRows } from './opened-rows.ts';
import { decryptRecord } from './record-cipher.ts';
import { RECORD_TABLES, type Records, type TableName, type WeekTable } from './tables.ts';
import type { Vault } from './vault.ts';

export type Filter<T> = { readonly [K in keyof T]?: T[K] };

type RowStore = IDBPObjectStore<ClubSchema, StoreName[], TableName, 'readonly'>;

/** Chromium takes about three times as long for each byte of an answer that is larger than this. */
const BATCH_BYTES = 200_000;
const FIRST_BATCH = 50;
/** It is also slower with several hundred small rows in one answer. */
const MOST_ROWS = 90;
/** The tables whose batches are asked for all at once, and the rows in each. */
const SIDE_BY_SIDE: Readonly<Record<string, number>> = { assessments: 60, classSessions: 4 };
/** Weeks are fetched one by one for the length of a cycle, and whatever lies beyond in one batch. */
const SINGLE_WEEKS = 24;

export async function getRecord<T extends TableName>(
  vault: Vault,
  table: T,
  id: string,
): Promise<Records[T] | undefined> {
  const dek = vault.requireDek();
  const row = await vault.read([table], tx => tx.objectStore(table as TableName).get(id));
  return row && ((await decryptRecord(dek, { table, id }, row.enc)) as Records[T]);
}

/**
 * The records that equal the filter, by id. Entries without a value are ignored; the first one left
 * must be a field that the table is looked up by.
 */
export async function queryRecords<T extends TableName>(
  vault: Vault,
  table: T,
  filter: Filter<Records[T]>,
  predicate: (record: Records[T]) => boolean = () => true,
): Promise<Records[T][]> {
  const wanted = Object.entries(filter).filter(([, value]) => value !== undefined);
  const records = await readRecords(vault, table, (store, use) => readRows(store, wanted, use));
  return records.filter(
    record =>
      wanted.every(([field, value]) => record[field as keyof Records[T]] === value) &&
      predicate(record),
  );
}

/** A club's records of that club week and of all later ones, by id. Earlier rows are not read. */
export async function queryFromWeek<T extends WeekTable>(
  vault: Vault,
  table: T,
  clubId: string,
  firstWeek: number,
): Promise<Records[T][]> {
  const records = await readRecords(vault, table, (store, use) =>
    readWeeks(store, firstWeek, rows => use(rows.filter(row => row.cohort_id === clubId))),
  );
  const idOf = (record: Records[T]) =>
    record[RECORD_TABLES[table].idField as keyof Records[T]] as string;
  return records.sort((a, b) => compareCodeUnits(idOf(a), idOf(b)));
}

type UseRows = (rows: readonly EncryptedRow[]) => void;

/** Decrypts each batch of rows as it arrives, all of them out of one transaction. */
async function readRecords<T extends TableName>(
  vault: Vault,
  table: T,
  read: (store: RowStore, use: UseRows) => Promise<void>,
): Promise<Records[T][]> {
  const dek = vault.requireDek();
  const batches: Promise<unknown[]>[] = [];
  const open: UseRows = rows => {
    const records = openRows(dek, table, rows);
    // Its failure is for the caller, who asks for it once all rows are read.
    records.catch(() => undefined);
    batches.push(records);
  };
  await vault.read([table], tx => read(tx.objectStore(table as TableName), open));
  return (await Promise.all(batches)).flat() as Records[T][];
}

async function readRows(
  store: RowStore,
  wanted: readonly (readonly [string, unknown])[],
  use: UseRows,
): Promise<void> {
  const [first] = wanted;
  const readAll = store.name in SIDE_BY_SIDE ? readSideBySide : readInBatches;
  if (!first) return readAll(store, use);
  const { cohort_id, week_number } = Object.fromEntries(wanted);
  if (WEEKLY_TABLES.includes(store.name) && cohort_id !== undefined && week_number !== undefined) {
    return use(await store.index(WEEKLY_INDEX).getAll([cohort_id, week_number] as IDBValidKey));
  }
  const [field, value] = first;
  const index = store.index(field);
  if (field !== 'cohort_id') return use(await index.getAll(value as IDBValidKey));
  // A device holds one club as a rule, and a whole table is read faster than thousands of look-ups.
  return readAll(store, rows => use(rows.filter(row => row.cohort_id === value)));
}

/** The database fetches the next batch while the rows of this one are in use. */
async function readInBatches(store: RowStore, use: UseRows): Promise<void> {
  let size = FIRST_BATCH;
  let batch = store.getAll(null, size);
  for (;;) {
    const rows = await batch;
    const isLast = rows.length < size;
    if (!isLast) {
      const bytes = rows.reduce((sum, row) => sum + row.enc.length, 0);
      size = clamp(Math.floor((BATCH_BYTES * rows.length) / bytes), 1, MOST_ROWS);
      batch = store.getAll(IDBKeyRange.lowerBound(rows.at(-1)!.id, true), size);
    }
    use(rows);
    if (isLast) return;
  }
}

/**
 * A large club's sessions are so long that Chromium keeps each in a file, and it opens the files of
 * one answer one after the other. Asked for all at once, the batches come side by side. Nor does the
 * database wait then while the page decrypts, as it would between the batches of a year's assessments.
 * For many small rows, reading the keys first takes longer than that saves.
 */
async function readSideBySide(store: RowStore, use: UseRows): Promise<void> {
  const size = SIDE_BY_SIDE[store.name]!;
  const firstIds = (await store.getAllKeys()).filter((_, i) => i % size === 0);
  const batches = firstIds.map(id => store.getAll(IDBKeyRange.lowerBound(id), size));
  await Promise.all(batches.map(batch => batch.then(use)));
}

/** Chromium takes about twice as long for the same rows in one large answer. */
async function readWeeks(store: RowStore, firstWeek: number, use: UseRows): Promise<void> {
  // Few records are older than the club.
  const second = Math.max(firstWeek, 1) + 1;
  const starts = [firstWeek, ...Array.from({ length: SINGLE_WEEKS }, (_, i) => second + i)];
  const ranges = starts.map((week, i) =>
    IDBKeyRange.bound(week, starts[i + 1] ?? Number.POSITIVE_INFINITY, false, true),
  );
  await Promise.all(ranges.map(range => store.index('week_number').getAll(range).then(use)));
}
