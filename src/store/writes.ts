import { isText } from '../base/fields.ts';
import type { Student } from '../rules/model/student.ts';
import { countChanges } from './change-count.ts';
import type { StoreName, WriteTransaction } from './database.ts';
import { ChildGoneError } from './errors.ts';
import { applyPrepared, laterStamps, prepareWrite } from './prepared-writes.ts';
import { getRecord } from './reads.ts';
import type { Records, TableName } from './tables.ts';
import { namesDeletedChild } from './tombstones.ts';
import type { Vault } from './vault.ts';
import type { WriteOp, WriteOptions } from './write-ops.ts';

/** Each record as stored, in the order of the operations; null for a deletion. */
export type Written<Ops extends readonly WriteOp[]> = {
  -readonly [I in keyof Ops]: Ops[I] extends { table: infer T extends TableName; put: unknown }
    ? Records[T]
    : null;
};

/**
 * Stores all records or none. Checks and encryption are over before the transaction opens. Records of
 * a child that was deleted on this device are refused with `ChildGoneError`.
 */
export async function write<const Ops extends readonly WriteOp[]>(
  vault: Vault,
  ops: Ops,
  options: WriteOptions = {},
): Promise<Written<Ops>> {
  // The database refuses a transaction without tables.
  if (ops.length === 0) return [] as unknown as Written<Ops>;
  const changed = await changedChildren(vault, ops, options);
  const written = await writeAlongside(vault, ops, options, [], async () => true, changed);
  return written as Written<Ops>;
}

/** The children whom adults change with this write, by id and as they are stored now. */
async function changedChildren(
  vault: Vault,
  ops: readonly WriteOp[],
  options: WriteOptions,
): Promise<ReadonlyMap<string, Student>> {
  const ids = ops.flatMap(op =>
    op.table === 'students' && 'put' in op && !(op.keepStamp ?? options.keepStamp)
      ? op.put.student_id
      : [],
  );
  // Without an id the write is refused next.
  const stored = await Promise.all(ids.filter(isText).map(id => getRecord(vault, 'students', id)));
  return new Map(stored.flatMap(child => (child ? [[child.student_id, child]] : [])));
}

/**
 * A write with other work in the same transaction. The work comes first; when it answers false,
 * nothing is written and the result is null.
 */
export async function writeAlongside(
  vault: Vault,
  ops: readonly WriteOp[],
  options: WriteOptions,
  otherTables: readonly StoreName[],
  work: (tx: WriteTransaction) => Promise<boolean>,
  changed: ReadonlyMap<string, Student> = new Map(),
): Promise<(object | null)[] | null> {
  const { epoch } = vault;
  const ofChildren = ops.flatMap(op => ('put' in op && 'student_id' in op.put ? [op.put] : []));
  const tables = new Set<StoreName>([...ops.map(op => op.table), ...otherTables, 'meta']);
  const replacedStamps = new Map<string, string>();
  for (;;) {
    const writes = await prepareWrite(vault, ops, options, replacedStamps, changed);
    const outcome = await vault.change(
      [...tables],
      async tx => {
        // Checked inside the transaction, so that no other window can delete the child in between.
        if (ofChildren.length > 0 && (await namesDeletedChild(tx, ofChildren))) {
          throw new ChildGoneError();
        }
        const later = await laterStamps(tx, writes);
        if (later.size > 0) return later;
        if (!(await work(tx))) return 'REFUSED';
        await applyPrepared(tx, writes);
        // A merge may bring nothing but deletions of what was never here.
        await countChanges(tx, Math.max(1, writes.length));
        return 'WRITTEN';
      },
      epoch,
    );
    if (outcome === 'REFUSED') return null;
    if (outcome === 'WRITTEN') {
      vault.tellStored(new Set(ops.map(op => op.table)));
      const deleted = ops.flatMap(op =>
        op.table === 'students' && 'delete' in op ? [op.delete] : [],
      );
      if (deleted.length > 0) vault.tellChildrenDeleted(deleted);
      return writes.map(({ record }) => record);
    }
    // Stamps never go back: write again, with stamps later than those of the stored versions.
    for (const [id, stamp] of outcome) replacedStamps.set(id, stamp);
  }
}
