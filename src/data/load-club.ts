import { getStore, type Store } from '../store/store.ts';
import type { Records, TableName } from '../store/tables.ts';

export type ClubTable = Exclude<TableName, 'cohorts'>;

/** A club's records under the names of their tables. */
export type ClubTables<T extends ClubTable> = { [Table in T]: Records[Table][] };

/** Reads the named tables of a club side by side, each in one transaction. */
export async function loadClub<const T extends ClubTable>(
  clubId: string,
  tables: readonly T[],
  store: Store = getStore(),
): Promise<ClubTables<T>> {
  const read = async (table: ClubTable) => [
    table,
    await store.queryRecords(table, { cohort_id: clubId }),
  ];
  return Object.fromEntries(await Promise.all(tables.map(read)));
}
