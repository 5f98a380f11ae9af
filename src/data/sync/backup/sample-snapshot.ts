import type { IDBPDatabase } from 'idb';
import type { DeviceDump } from '../../../store/device-data.ts';
import { SmallDatabase } from '../../../store/small-database.ts';
import { getStore, type Store } from '../../../store/store.ts';
import { SAMPLE_SNAPSHOT_DB } from '../../local-databases.ts';

/** A demo device as it once was, its records still encrypted. Erasing the device leaves it. */
interface SampleSnapshot {
  id: 'current';
  saved_at: string;
  tables: DeviceDump;
}

interface SnapshotSchema {
  snapshot: { key: string; value: SampleSnapshot };
}

/** Null also when it cannot be read. */
export async function snapshotSavedAt(): Promise<string | null> {
  const snapshot = await readSnapshot().catch(() => undefined);
  return snapshot?.saved_at ?? null;
}

export async function saveSampleSnapshot(store: Store = getStore()): Promise<string> {
  const tables = await store.dumpAllTables();
  const saved_at = store.nowIso();
  await withSnapshots(db => db.put('snapshot', { id: 'current', saved_at, tables }));
  return saved_at;
}

/** Puts the snapshot in the place of everything on this device; false when none was saved. */
export async function restoreSampleSnapshot(store: Store): Promise<boolean> {
  const snapshot = await readSnapshot();
  if (!snapshot) return false;
  await store.restoreAllTables(snapshot.tables);
  return true;
}

export function forgetSampleSnapshot(): Promise<void> {
  return withSnapshots(db => db.clear('snapshot'));
}

function readSnapshot(): Promise<SampleSnapshot | undefined> {
  return withSnapshots(db => db.get('snapshot', 'current'));
}

async function withSnapshots<T>(
  work: (db: IDBPDatabase<SnapshotSchema>) => Promise<T>,
): Promise<T> {
  const database = new SmallDatabase<SnapshotSchema>({
    name: SAMPLE_SNAPSHOT_DB,
    version: 1,
    upgrade: db => {
      db.createObjectStore('snapshot', { keyPath: 'id' });
    },
  });
  try {
    return await database.change(work);
  } finally {
    database.close();
  }
}
