import { openDB } from 'idb';
import { databaseExists } from '../store/small-database.ts';
import { HOME_DB } from './local-databases.ts';
import { replaceRoute } from './router.ts';

const CLUB_DB = 'quorvel';
const LONGEST_MOVE_MS = 1000;

/** A family's phone opens the family view: it holds a family's code and no club. */
export async function openFamilyViewOnFamilyDevice(): Promise<void> {
  if (!['', '#', '#/'].includes(location.hash)) return;
  try {
    // One after the other: looking for a database that is missing takes longest, and clubs have none.
    if ((await countRows(CLUB_DB, ['cohorts', 'teachers'])) > 0) return;
    if ((await countRows(HOME_DB, ['codes', 'plans'])) > 0) await moveToFamilyView();
  } catch {
    // The start page then finds out by itself what this device holds.
  }
}

/** Rows of some tables; a database or table that is missing has none, and none is created. */
async function countRows(name: string, tables: readonly string[]): Promise<number> {
  if (!(await databaseExists(name))) return 0;
  const database = await openDB(name);
  const present = tables.filter(table => database.objectStoreNames.contains(table));
  const counts = await Promise.all(present.map(table => database.count(table)));
  database.close();
  return counts.reduce((sum, count) => sum + count, 0);
}

async function moveToFamilyView(): Promise<void> {
  const moved = new Promise(resolve => {
    window.addEventListener('hashchange', resolve, { once: true });
    setTimeout(resolve, LONGEST_MOVE_MS);
  });
  replaceRoute('/home/play');
  await moved;
}
