import type { WriteTransaction } from './database.ts';
import { queryRecords } from './reads.ts';
import { RECORD_TABLES, type Records, type TableName } from './tables.ts';
import type { Vault } from './vault.ts';
import type { DeleteOp } from './write-ops.ts';

/** Everything that belongs to one child beside its own record. */
export const CHILD_TABLES = [
  'assessments',
  'vrnhForms',
  'quizAttempts',
  'bookLoans',
  'diagnostics',
  'nextStepPlans',
  'liveObservations',
  'homeLinks',
  'homeSyncReports',
] as const satisfies readonly TableName[];

type ChildTable = (typeof CHILD_TABLES)[number];

/** One table as it was searched for the records of children who are about to be deleted. */
export interface SearchedTable {
  readonly table: ChildTable;
  /** Every record that was looked at, whoever's it is. */
  readonly ids: ReadonlySet<string>;
  readonly deletions: readonly DeleteOp[];
}

export function searchChildTables(
  vault: Vault,
  isToGo: (record: Records[ChildTable]) => boolean,
): Promise<SearchedTable[]> {
  return Promise.all(
    CHILD_TABLES.map(async table => {
      const { idField } = RECORD_TABLES[table];
      const idOf = (record: Records[ChildTable]) => record[idField as never] as string;
      const records: Records[ChildTable][] = await queryRecords(vault, table, {});
      return {
        table,
        ids: new Set(records.map(idOf)),
        deletions: records.filter(isToGo).map(record => ({ table, delete: idOf(record) })),
      };
    }),
  );
}

/** Whether another window has stored a record since the search: it may belong to such a child. */
export async function hasNewRecords(
  tx: WriteTransaction,
  searched: readonly SearchedTable[],
): Promise<boolean> {
  const stored = await Promise.all(searched.map(({ table }) => tx.objectStore(table).getAllKeys()));
  return searched.some(({ ids }, i) => stored[i]!.some(id => !ids.has(id)));
}
