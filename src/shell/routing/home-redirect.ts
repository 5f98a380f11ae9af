import { sleep } from '../../base/sleep.ts';
import { HOME_DB } from '../../data/local-databases.ts';
import { openExisting } from '../../store/small-database.ts';
import { replaceRoute } from './router.ts';

const CLUB_DB = 'quorvel';
const LONGEST_MOVE_MS = 1000;
/** Another window may be replacing the database; this one must show something all the same. */
const LONGEST_LOOK_MS = 5000;

/** A family's phone opens the family view: it holds a family's code and no club. */
export async function openFamilyViewOnFamilyDevice(): Promise<void> {
  if (!isBareAddress()) return;
  // When it can't be told, the start page finds out by itself what this device holds.
  const isFamilys = isFamilyDevice().catch(() => false);
  // An answer that comes after the wait still counts, or a slow phone would be left in the club's setup.
  const moved = isFamilys.then(async isSo => {
    if (isSo && isBareAddress()) await moveToFamilyView();
  });
  await Promise.race([moved, sleep(LONGEST_LOOK_MS)]);
}

function isBareAddress(): boolean {
  return ['', '#', '#/'].includes(location.hash);
}

/** One after the other: looking for a database that is missing takes longest, and clubs have none. */
async function isFamilyDevice(): Promise<boolean> {
  if ((await countRows(CLUB_DB, ['cohorts', 'teachers'])) > 0) return false;
  return hasHomePractice();
}

/** Whether a family's link or code was opened on this device. */
export async function hasHomePractice(): Promise<boolean> {
  return (await countRows(HOME_DB, ['codes', 'plans'])) > 0;
}

/** Rows of some tables; a database or table that is missing has none, and none is created. */
async function countRows(name: string, tables: readonly string[]): Promise<number> {
  const database = await openExisting(name);
  if (!database) return 0;
  const present = tables.filter(table => database.objectStoreNames.contains(table));
  const counts = await Promise.all(present.map(table => database.count(table)));
  database.close();
  return counts.reduce((sum, count) => sum + count, 0);
}

async function moveToFamilyView(): Promise<void> {
  const moved = new Promise(resolve => {
    window.addEventListener('hashchange', resolve, { once: true });
  });
  replaceRoute('/home/play');
  await Promise.race([moved, sleep(LONGEST_MOVE_MS)]);
}
