/*
 * Turns write operations into encrypted rows and stores them, in two stages. prepareWrite does the
 * checking, stamping and encrypting outside a transaction, since an IndexedDB transaction would
 * end while Web Crypto is at work. Inside the transaction, laterStamps finds stored versions that
 * are not older than the prepared ones, in the form that prepareWrite accepts as `replacedStamps`
 * for another round, and applyPrepared stores the rows. The stamp rule chosen for each operation
 * runs through all of it and decides about stamps and export marks.
 */
import { isText } from '../base/fields.ts';
import { fixedDeviceId, fixedTimeMs } from '../base/ids.ts';
import { nextStamp, type Stamps } from '../base/stamps.ts';
import type { Student } from '../rules/model/student.ts';
import { noteEdits } from '../rules/sync/merge/child-edits.ts';
import type { EncryptedRow, WriteTransaction } from './database.ts';
import { ConsentRequiredError, StoreValidationError } from './errors.ts';
import { unexportedMarks } from './export-marks.ts';
import { encryptRecord } from './record-cipher.ts';
import { RECORD_TABLES, type TableName } from './tables.ts';
import type { Vault } from './vault.ts';
import type { PutOp, WriteOp, WriteOptions } from './write-ops.ts';

/** One operation with nothing left to do but to store it. */
export interface PreparedWrite {
  readonly table: TableName;
  readonly id: string;
  /** Null for a deletion. */
  readonly record: StoredRecord | null;
  readonly row: EncryptedRow | null;
  readonly stamps: StampRule;
}

type StoredRecord = Readonly<Record<string, unknown>> & Stamps;
/**
 * NEW gets a fresh stamp and waits for a bundle. KEPT keeps the stamps it came with and counts as
 * exported. DERIVED does the same, unless the stored version is still waiting.
 */
type StampRule = 'NEW' | 'KEPT' | 'DERIVED';

/** Checks, stamps and encrypts. The first operation that fails decides the error. */
export async function prepareWrite(
  vault: Vault,
  ops: readonly WriteOp[],
  options: WriteOptions = {},
  replacedStamps: ReadonlyMap<string, string> = new Map(),
  changedChildren: ReadonlyMap<string, Student> = new Map(),
): Promise<PreparedWrite[]> {
  const dek = vault.requireDek();
  const now = vault.nowIso();
  const device = fixedDeviceId() ?? (await vault.deviceId());
  // This pass has no awaits, so the operations are checked in order and the first bad one throws
  // before anything is encrypted.
  const writes = ops.map(op => {
    if ('delete' in op) {
      return { table: op.table, id: op.delete, record: null, stamps: 'NEW' as const };
    }
    const { table } = op;
    const given = op.put as unknown as StoredRecord;
    const id = checkId(table, given);
    if (table === 'students') checkConsent(id, given);
    const stamps = stampRule(op, options);
    // Kept stamps must be there already, and the record is stored as given, without noting edits.
    if (stamps !== 'NEW') {
      checkStamps(table, id, given);
      return { table, id, record: given, stamps };
    }
    // The clock may lag behind the version the record came from or the one it replaces, so the
    // stamp is taken past both. With a fixed time it is `now` unchanged.
    const updated_at =
      fixedTimeMs() === null
        ? nextStamp(nextStamp(now, given.updated_at), replacedStamps.get(id))
        : now;
    // Overwrites whatever stamps the record brought along.
    const stamped = { ...given, updated_at, updated_by_device: device };
    const before = changedChildren.get(id);
    // Edits are noted only for ids in `changedChildren`. A `decided` on the operation goes before
    // the one in the options.
    const record = before
      ? noteEdits(before, stamped as unknown as Student, op.decided ?? options.decided)
      : stamped;
    return { table, id, record: record as StoredRecord, stamps };
  });
  // Encrypts side by side; Promise.all keeps the order of the operations.
  return Promise.all(writes.map(async write => ({ ...write, row: await sealRow(dek, write) })));
}

/** Puts and deletes in the order of the operations. */
export async function applyPrepared(
  tx: WriteTransaction,
  writes: readonly PreparedWrite[],
): Promise<void> {
  // Has to be read before the puts, which would change the very marks it looks for.
  const waiting = await waitingIds(tx, writes);
  await Promise.all(
    writes.map(async ({ table, id, row }) => {
      const store = tx.objectStore(table);
      // A derived row is sealed with mark 1. Stored like that over a version that still waits, it
      // would take that change out of the next bundle, so the mark goes back to 0.
      if (row) await store.put(waiting.has(id) ? { ...row, exported: 0 } : row);
      else await store.delete(id);
    }),
  );
}

/** The stamps, by id, of stored versions that are not older than the ones about to replace them. */
export async function laterStamps(
  tx: WriteTransaction,
  writes: readonly PreparedWrite[],
): Promise<ReadonlyMap<string, string>> {
  const later = new Map<string, string>();
  // With a fixed time, stamps are not moved on, so there is nothing to look for.
  if (fixedTimeMs() !== null) return later;
  for (const [table, rows] of rowsByTable(writes, 'NEW')) {
    const store = tx.objectStore(table);
    // One bound serves the whole table: for rows stamped 08:00 and 08:02, the search takes in
    // everything from 08:00 on.
    const earliest = rows.map(row => row.updated_at).sort()[0];
    // As a rule nothing in the table is that new, and this one look-up is all.
    const recent = await store.index('updated_at').getAllKeys(IDBKeyRange.lowerBound(earliest));
    const recentIds = new Set(recent);
    for (const { id, updated_at } of rows) {
      const stored = recentIds.has(id) ? await store.get(id) : undefined;
      // nextStamp leaves the new stamp alone if the stored one is older; a different result means
      // that the stored version is as new or newer.
      if (stored && nextStamp(updated_at, stored.updated_at) !== updated_at) {
        later.set(id, stored.updated_at);
      }
    }
  }
  return later;
}

/** Derived records whose stored version still waits for a bundle. */
async function waitingIds(
  tx: WriteTransaction,
  writes: readonly PreparedWrite[],
): Promise<ReadonlySet<string>> {
  const waiting = new Set<string>();
  for (const [table, rows] of rowsByTable(writes, 'DERIVED')) {
    const exported = tx.objectStore(table).index('exported');
    const unexported = new Set(await exported.getAllKeys(unexportedMarks()));
    for (const { id } of rows) if (unexported.has(id)) waiting.add(id);
  }
  return waiting;
}

function rowsByTable(
  writes: readonly PreparedWrite[],
  stamps: StampRule,
): ReadonlyMap<TableName, EncryptedRow[]> {
  const byTable = new Map<TableName, EncryptedRow[]>();
  for (const write of writes) {
    // Deletions have no row and drop out here, so neither laterStamps nor waitingIds considers
    // them.
    if (!write.row || write.stamps !== stamps) continue;
    byTable.set(write.table, [...(byTable.get(write.table) ?? []), write.row]);
  }
  return byTable;
}

function stampRule(op: PutOp, options: WriteOptions): StampRule {
  // An explicit false on the operation beats true in the options. `derived` has no effect unless
  // the stamp is kept.
  if (!(op.keepStamp ?? options.keepStamp)) return 'NEW';
  return (op.derived ?? options.derived) ? 'DERIVED' : 'KEPT';
}

function checkId(table: TableName, record: StoredRecord): string {
  const { idField } = RECORD_TABLES[table];
  const id = record[idField];
  if (isText(id)) return id;
  throw new StoreValidationError(`${table}: ${idField} is required.`);
}

/** No child is stored without its guardian's consent, whichever way the record comes. */
function checkConsent(id: string, record: StoredRecord): void {
  const { guardian_consent_verified: isVerified, guardian_consent_ref: ref } = record;
  // Strictly true, with a reference that is more than blanks; a truthy value such as 1 is refused.
  if (isVerified !== true || typeof ref !== 'string' || ref.trim() === '') {
    throw new ConsentRequiredError(id);
  }
}

function checkStamps(table: TableName, id: string, record: StoredRecord): void {
  if (typeof record.updated_at === 'string' && typeof record.updated_by_device === 'string') return;
  throw new StoreValidationError(
    `${table} ${id}: keepStamp needs updated_at and updated_by_device.`,
  );
}

async function sealRow(
  dek: CryptoKey,
  { table, id, record, stamps }: Omit<PreparedWrite, 'row'>,
): Promise<EncryptedRow | null> {
  if (!record) return null;
  const plainCopies: Record<string, unknown> = {};
  // These fields stay readable beside the encrypted record, because IndexedDB can index nothing
  // inside it. A null or missing value is left out, and the row is then absent from that index.
  for (const field of RECORD_TABLES[table].indexes) {
    const value = record[field];
    if (typeof value === 'string' || typeof value === 'number') plainCopies[field] = value;
  }
  // The copies come first, so that none of them can replace the fields below.
  return {
    ...plainCopies,
    id,
    updated_at: record.updated_at,
    exported: stamps === 'NEW' ? 0 : 1,
    enc: await encryptRecord(dek, { table, id }, record),
  };
}
