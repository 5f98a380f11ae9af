/*
 * Sets up the IndexedDB stores that hold a family's plans, practice days and settings, and brings
 * a phone from version 1 up to version 2. The upgrade creates the stores first and then copies the
 * old rows into those keyed by track. Both steps run in the one versionchange transaction, so a
 * failed copy undoes the new stores too.
 */
import type { DBSchema, IDBPTransaction, StoreNames } from 'idb';
import type { HomePayload, HomePlan } from '../../rules/home/home-payload.ts';
import type { PracticeDay } from '../../rules/home/practice-days.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { SmallDatabase } from '../../store/small-database.ts';

export const WEEKS_KEPT = 8;

export interface StoredDay extends PracticeDay {
  level: Track;
  /** The plan's week when the day began. */
  week: number;
}

export type SettingKey =
  'current_level' | 'install_hint' | 'parent_pin_hash' | 'cap' | 'parent_pin';

export interface HomeSchema extends DBSchema {
  /** Of version 1; only the upgrade reads it. */
  codes: {
    key: number;
    value: { seq?: number; raw: string; payload: HomePayload; scanned_at: string };
  };
  /** Left from version 1; only the upgrade reads it. */
  days: { key: string; value: Omit<StoredDay, 'level'> };
  settings: { key: SettingKey; value: { key: SettingKey; value: unknown } };
  plans: { key: Track; value: HomePlan };
  /**
   * The track leads the key, so two tracks can each hold a row for the same date.
   */
  pdays: { key: [Track, string]; value: StoredDay; indexes: { level: Track } };
}

export function homeDatabase(name: string): SmallDatabase<HomeSchema> {
  return new SmallDatabase<HomeSchema>({
    name,
    version: 2,
    upgrade(database, from, _to, transaction) {
      if (from < 1) {
        database.createObjectStore('codes', { keyPath: 'seq', autoIncrement: true });
        database.createObjectStore('days', { keyPath: 'date' });
        database.createObjectStore('settings', { keyPath: 'key' });
      }
      database.createObjectStore('plans', { keyPath: 'level' });
      database
        .createObjectStore('pdays', { keyPath: ['level', 'date'] })
        .createIndex('level', 'level');
      // A phone that starts from nothing passes through both blocks above and has no rows to copy.
      if (from < 1) return;
      // Nobody awaits this promise: the transaction stays open only while requests are queued on
      // it, so the copying may await nothing but its own requests.
      takeOverCodes(transaction).catch(error => {
        console.error('Could not take over the older codes', error);
        // Half an upgrade would never be finished; this way the old rows stay as they are.
        if (!transaction.error) transaction.abort();
      });
    },
  });
}

/** Version 1 knew one child: the last code scanned becomes the plan, and all days become its days. */
async function takeOverCodes(
  transaction: IDBPTransaction<HomeSchema, StoreNames<HomeSchema>[], 'versionchange'>,
): Promise<void> {
  const codes = await transaction.objectStore('codes').getAll();
  // Rows come back in the order of seq, so the last one is the newest scan.
  const last = codes.at(-1);
  if (!last) return;
  const { raw, payload, scanned_at } = last;
  const level = payload.track;
  const ofChild = codes.filter(
    code => code.payload.track === level && code.payload.ref === payload.ref,
  );
  // A Set keeps the first place of a repeated week: scans of weeks 2, 4 and 2 give [2, 4].
  const weeks = [...new Set(ofChild.map(code => code.payload.week))].slice(-WEEKS_KEPT);
  const days = await transaction.objectStore('days').getAll();
  await Promise.all([
    transaction
      .objectStore('plans')
      .put({ level, kind: 'CHILD', raw, payload, saved_at: scanned_at, weeks }),
    ...days.map(({ date, week, minutes, stages_done }) =>
      transaction.objectStore('pdays').put({ level, date, week, minutes, stages_done }),
    ),
    transaction.objectStore('settings').put({ key: 'current_level', value: level }),
  ]);
}
