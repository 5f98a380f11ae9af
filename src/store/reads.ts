import type { IDBPObjectStore } from 'idb';
import {
  type ClubSchema,
  type EncryptedRow,
  type StoreName,
  WEEKLY_INDEX,
  WEEKLY_TABLES,
} from './database.ts';
import { decryptRecord, decryptRows } from './record-cipher.ts';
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
  const dek = vault.requireDek();
  const wanted = Object.entries(filter).filter(([, value]) => value !== undefined);
  const batches: Promise<unknown[]>[] = [];
  const open = (rows: readonly EncryptedRow[]) => {
    const records = decryptRows(dek, table, rows);
    // Its failure is for the caller, who asks for it once all rows are read.
    records.catch(() => undefined);
    batches.push(records);
  };
  await vault.read([table], tx => readRows(tx.objectStore(table as TableName), wanted, open));
  return ((await Promise.all(batches)).flat() as Records[T][]).filter(
    record =>
      wanted.every(([field, value]) => record[field as keyof Records[T]] === value) &&
      predicate(record),
  );
}

type UseRows = (rows: readonly EncryptedRow[]) => void;

async function readRows(
  store: RowStore,
  wanted: readonly (readonly [string, unknown])[],
  use: UseRows,
): Promise<void> {
  const [first] = wanted;
  if (!first) return readInBatches(store, use);
  const { cohort_id, week_number } = Object.fromEntries(wanted);
  if (WEEKLY_TABLES.includes(store.name) && cohort_id !== undefined && week_number !== undefined) {
    return use(await store.index(WEEKLY_INDEX).getAll([cohort_id, week_number] as IDBValidKey));
  }
  const [field, value] = first;
  const index = store.index(field);
  if (field !== 'cohort_id') return use(await index.getAll(value as IDBValidKey));
  // A device holds one club as a rule, and a whole table is read faster than thousands of look-ups.
  return readInBatches(store, rows => use(rows.filter(row => row.cohort_id === value)));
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
      size = Math.max(1, Math.floor((BATCH_BYTES * rows.length) / bytes));
      batch = store.getAll(IDBKeyRange.lowerBound(rows.at(-1)!.id, true), size);
    }
    use(rows);
    if (isLast) return;
  }
}
