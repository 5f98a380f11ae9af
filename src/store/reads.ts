import type { IDBPObjectStore } from 'idb';
import {
  type ClubSchema,
  type EncryptedRow,
  type StoreName,
  WEEKLY_INDEX,
  WEEKLY_TABLES,
} from './database.ts';
import { decryptRecord } from './record-cipher.ts';
import type { Records, TableName } from './tables.ts';
import type { Vault } from './vault.ts';

export type Filter<T> = { readonly [K in keyof T]?: T[K] };

type RowStore = IDBPObjectStore<ClubSchema, StoreName[], TableName, 'readonly'>;

/** Chromium takes about three times as long for each byte of an answer that is larger than this. */
const BATCH_BYTES = 200_000;
const FIRST_BATCH = 50;

export async function getRecord<T extends TableName>(
  vault: Vault,
  table: T,
  id: string,
): Promise<Records[T] | undefined> {
  const dek = vault.requireDek();
  const row = await vault.read([table], tx => tx.objectStore(table as TableName).get(id));
  return row && ((await decryptRecord(dek, table, row.id, row.enc)) as Records[T]);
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
  const dek = vault.requireDek();
  const wanted = Object.entries(filter).filter(([, value]) => value !== undefined);
  const records: Promise<unknown>[] = [];
  const open = (row: EncryptedRow) => {
    records.push(decryptRecord(dek, table, row.id, row.enc));
  };
  await vault.read([table], tx => eachRow(tx.objectStore(table as TableName), wanted, open));
  return ((await Promise.all(records)) as Records[T][]).filter(
    record =>
      wanted.every(([field, value]) => record[field as keyof Records[T]] === value) &&
      predicate(record),
  );
}

async function eachRow(
  store: RowStore,
  wanted: readonly (readonly [string, unknown])[],
  use: (row: EncryptedRow) => void,
): Promise<void> {
  const [first] = wanted;
  if (!first) return eachRowInBatches(store, use);
  const { cohort_id, week_number } = Object.fromEntries(wanted);
  if (WEEKLY_TABLES.includes(store.name) && cohort_id !== undefined && week_number !== undefined) {
    const rows = await store.index(WEEKLY_INDEX).getAll([cohort_id, week_number] as IDBValidKey);
    return rows.forEach(use);
  }
  const [field, value] = first;
  const index = store.index(field);
  if (field !== 'cohort_id') return (await index.getAll(value as IDBValidKey)).forEach(use);
  // A device holds one club as a rule, and a whole table is read faster than thousands of look-ups.
  return eachRowInBatches(store, row => {
    if (row.cohort_id === value) use(row);
  });
}

/** The database fetches the next batch while the rows of this one are in use. */
async function eachRowInBatches(
  store: RowStore,
  use: (row: EncryptedRow) => void,
): Promise<void> {
  let size = FIRST_BATCH;
  let batch = store.getAll(null, size);
  for (;;) {
    const rows = await batch;
    const isLast = rows.length < size;
    if (!isLast) {
      const bytes = rows.reduce((sum, row) => sum + row.enc.ct.length, 0);
      size = Math.max(1, Math.floor((BATCH_BYTES * rows.length) / bytes));
      batch = store.getAll(IDBKeyRange.lowerBound(rows.at(-1)!.id, true), size);
    }
    rows.forEach(use);
    if (isLast) return;
  }
}
