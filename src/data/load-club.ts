import { withoutRemovedNotes } from '../rules/assessment/notes/observations.ts';
import { getStore, type Store } from '../store/store.ts';
import type { Records, TableName, WeekTable } from '../store/tables.ts';

export type ClubTable = Exclude<TableName, 'cohorts'>;

/** A club's records under the names of their tables. */
export type ClubTables<T extends ClubTable> = { [Table in T]: Records[Table][] };

/**
 * Reads the named tables of a club side by side, each in one transaction. Class notes that were taken out are
 * left out.
 */
export async function loadClub<const T extends ClubTable>(
  clubId: string,
  tables: readonly T[],
  store: Store = getStore(),
): Promise<ClubTables<T>> {
  const ofClub = { cohort_id: clubId };
  const read = async (table: ClubTable) => [
    table,
    table === 'liveObservations'
      ? withoutRemovedNotes(await store.queryRecords(table, ofClub))
      : await store.queryRecords(table, ofClub),
  ];
  return Object.fromEntries(await Promise.all(tables.map(read)));
}

/**
 * The classes with their children, of whom the lessons need to know only which classes have any. Where one can't be
 * read, all count as having some.
 */
export async function loadClasses(
  clubId: string,
  store: Store = getStore(),
): Promise<ClubTables<'students' | 'teams'>> {
  const [{ teams }, { students }] = await Promise.all([
    loadClub(clubId, ['teams'], store),
    loadClub(clubId, ['students'], store).catch(() => ({ students: [] })),
  ]);
  return { students, teams };
}

/** As `loadClub`, without the records from before a club week. Without a week all are read. */
export async function loadClubFromWeek<const T extends Exclude<WeekTable, 'liveObservations'>>(
  clubId: string,
  tables: readonly T[],
  firstWeek: number | undefined,
  store: Store = getStore(),
): Promise<ClubTables<T>> {
  if (firstWeek === undefined) return loadClub(clubId, tables, store);
  const read = async (table: WeekTable) => [
    table,
    await store.queryFromWeek(table, clubId, firstWeek),
  ];
  return Object.fromEntries(await Promise.all(tables.map(read)));
}
