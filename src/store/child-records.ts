import type { WriteTransaction } from './database.ts';
import { queryRecords } from './reads.ts';
import { RECORD_TABLES, type Records, type TableName } from './tables.ts';
import type { Vault } from './vault.ts';
import type { DeleteOp } from './write-ops.ts';

/** Every table whose records each belong to one child, beside the children's own. */
export type ChildTable = Exclude<
  { [T in TableName]: 'student_id' extends keyof Records[T] ? T : never }[TableName],
  'students'
>;

/** What goes with a child. As the keys of a record, so that the compiler misses none. */
const GOES_WITH_CHILD: Readonly<Record<ChildTable, true>> = {
  assessments: true,
  vrnhForms: true,
  quizAttempts: true,
  bookLoans: true,
  diagnostics: true,
  nextStepPlans: true,
  liveObservations: true,
  homeLinks: true,
  homeSyncReports: true,
};

export const CHILD_TABLES = Object.keys(GOES_WITH_CHILD) as readonly ChildTable[];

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
