import { type Filter, getRecord, queryRecords } from './reads.ts';
import type { Records, TableName, Unstamped } from './tables.ts';
import type { Vault } from './vault.ts';
import type { PutOp, WriteOptions } from './write-ops.ts';
import { write } from './writes.ts';

/** One table of club records, as screens see it: whole records in, whole records out. */
export class RecordTable<T extends TableName> {
  readonly #vault: Vault;
  readonly #name: T;

  constructor(vault: Vault, name: T) {
    this.#vault = vault;
    this.#name = name;
  }

  get(id: string): Promise<Records[T] | undefined> {
    return getRecord(this.#vault, this.#name, id);
  }

  list(): Promise<Records[T][]> {
    return this.query({});
  }

  /** The filter's first field must be one that the table is looked up by, such as `cohort_id`. */
  query(
    filter: Filter<Records[T]>,
    predicate?: (record: Records[T]) => boolean,
  ): Promise<Records[T][]> {
    return queryRecords(this.#vault, this.#name, filter, predicate);
  }

  /** Gives the record as stored, with its new stamps. */
  async put(record: Unstamped<Records[T]>, options?: WriteOptions): Promise<Records[T]> {
    const [stored] = await this.putMany([record], options);
    return stored!;
  }

  /** Stores all records or none. */
  async putMany(
    records: readonly Unstamped<Records[T]>[],
    options?: WriteOptions,
  ): Promise<Records[T][]> {
    if (records.length === 0) return [];
    const ops = records.map(put => ({ table: this.#name, put }) as unknown as PutOp);
    return (await write(this.#vault, ops, options)) as unknown as Records[T][];
  }

  /** Leaves no tombstone: children and class sessions have deletions of their own. */
  async delete(id: string): Promise<void> {
    await write(this.#vault, [{ table: this.#name, delete: id }]);
  }
}
