import type { ChildPart } from '../rules/sync/merge/child-edits.ts';
import type { Records, TableName, Unstamped } from './tables.ts';

export interface WriteOptions {
  /** The record keeps the stamps it carries, and no bundle has to carry it. */
  readonly keepStamp?: boolean;
  /**
   * Beside `keepStamp`, for records that every device works out alike: a row that still waits for
   * its bundle goes on waiting.
   */
  readonly derived?: boolean;
  /** The part of a child that an adult has decided on, also where it stays as it was. */
  readonly decided?: ChildPart;
}

/** A put may have options of its own; where it has none, those of the whole write hold. */
export type PutOp<T extends TableName = TableName> = {
  [K in T]: { readonly table: K; readonly put: Unstamped<Records[K]> } & WriteOptions;
}[T];

export interface DeleteOp {
  readonly table: TableName;
  readonly delete: string;
}

export type WriteOp = PutOp | DeleteOp;
