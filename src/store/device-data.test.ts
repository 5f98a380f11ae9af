/*
 * Exercises what the store does beyond single records: wiping and restoring a device, opening a
 * database of an older version, keeping story packs, and asking the browser about its storage.
 * Older databases are built with openOld, closed, and then opened by name through a Store, which
 * upgrades them. Cache and storage services are passed in as small objects, so the tests decide
 * what the browser answers.
 */
import { openDB } from 'idb';
import { expect, test, vi } from 'vitest';
import { aClub } from '../testing/club/club.ts';
import { memoryStore, TEST_PIN } from '../testing/memory-store.ts';
import { aStoryPack } from '../testing/stories/stories.ts';
import { Store } from './store.ts';
import { RECORD_TABLE_NAMES } from './tables.ts';

test('erasing the device also removes its downloaded content, and nothing else', async () => {
  const names = new Set(['qv-data-stories', 'qv-app-12']);
  const caches = {
    keys: async () => [...names],
    delete: async (name: string) => names.delete(name),
  } as unknown as CacheStorage;
  const store = new Store({ name: 'with-caches', caches });
  await store.setCloudState('upload', 1);
  await store.wipeDevice();
  expect(await store.getCloudState('upload')).toBeNull();
  expect([...names]).toEqual(['qv-app-12']);
});

test('a dump that cannot be stored leaves the device as it was', async () => {
  const { store } = await memoryStore();
  const { teacher_id } = store.currentTeacher()!;
  const club = await store.cohorts.put(aClub());
  // The row lacks its key, so IndexedDB refuses it at a point where the old database has already
  // been replaced. The earlier data must then be put back from the copy made before.
  const damaged = { ...(await store.dumpAllTables()), students: [{ no: 'id' }] };
  await expect(store.restoreAllTables(damaged)).rejects.toThrow();
  // Replacing the database locks the store; that the old PIN opens it shows that the teacher's row
  // came back too.
  await store.unlock(teacher_id, TEST_PIN);
  expect(await store.cohorts.list()).toEqual([club]);
});

// As devices in use have them: a table that is new today stands in neither list.
const TABLES_OF_VERSION_5 = [
  ...['cohorts', 'students', 'assessments', 'classSessions', 'vrnhForms', 'irrRuns'],
  ...['quizAttempts', 'bankBooks', 'bookLoans', 'diagnostics', 'nextStepPlans'],
  ...['liveObservations', 'homeLinks', 'homeSyncReports'],
  ...['teachers', 'device', 'meta', 'auditLog'],
];
const TABLES_OF_VERSION_8 = [...TABLES_OF_VERSION_5, 'storyMeta', 'storyImages', 'teams'];

function openOld(name: string, version: number, tables: readonly string[]) {
  return openDB(name, version, {
    upgrade: database => {
      for (const table of tables) {
        // For the other tables id will do as key path, because these tests put old rows into meta
        // alone.
        database.createObjectStore(table, { keyPath: table === 'meta' ? 'key' : 'id' });
      }
    },
  });
}

test.each([
  [5, TABLES_OF_VERSION_5],
  [8, TABLES_OF_VERSION_8],
])('a device of version %i gets every table that was added since', async (version, tables) => {
  const name = `tables-of-${version}`;
  // An open connection of the old version would hold up the upgrade.
  (await openOld(name, version, tables)).close();
  const dump = await new Store({ name }).dumpAllTables();
  expect(Object.keys(dump)).toEqual(expect.arrayContaining([...RECORD_TABLE_NAMES]));
});

test('story packs of an older version move to their own tables', async () => {
  const name = 'version-5';
  const old = await openOld(name, 5, TABLES_OF_VERSION_5);
  // The first picture carries its data, four base64 characters for three bytes; the second is just
  // an address and gets no row among the pictures.
  const images = { 'a.png': 'data:image/png;base64,QUJD', 'b.png': 'https://example.org/b.png' };
  await old.put('meta', { key: 'storypack:market', value: { pack: { title: 'Market' }, images } });
  await old.put('meta', { key: 'storypack:damaged', value: { pack: {} } });
  await old.put('meta', { key: 'device_id', value: 'device-1' });
  old.close();

  const store = new Store({ name });
  expect(await store.deviceId()).toBe('device-1');
  // The damaged pack gives no story. The 21 bytes match the 18 characters of the pack as JSON plus
  // the 3 of the picture.
  expect(await store.listStoryMeta()).toEqual([
    { story_id: 'market', pack: { title: 'Market' }, imported_at: '', bytes: 21 },
  ]);
  const [picture, ...others] = await store.listStoryImages('market');
  expect(others).toEqual([]);
  expect(picture).toMatchObject({ name: 'a.png', blob: { type: 'image/png', size: 3 } });
  // device_id remains; both story rows have left meta, the damaged one too.
  expect((await store.dumpAllTables()).meta).toHaveLength(1);
});

test('a story pack replaces all pictures of the one before it', async () => {
  const { store } = await memoryStore();
  // Story packs must work without a PIN, so the rest of the test runs locked.
  store.lock();
  const meta = { story_id: 'market', pack: aStoryPack(), imported_at: '', bytes: 2 };
  const picture = (name: string) => ({ story_id: 'market', name, blob: new Blob([name]) });
  await store.putStoryPack({ ...meta, story_id: 'market-2' }, []);
  await store.putStoryPack(meta, [picture('a'), picture('b')]);
  await store.putStoryPack(meta, [picture('c')]);
  expect((await store.listStoryImages('market')).map(image => image.name)).toEqual(['c']);
  await store.setStoryReadable('market', { B1: 'L03' }, 1);
  // An unknown story is passed over without an error and gets no row, as the last list shows.
  await store.setStoryReadable('unknown', { B1: 'L03' }, 1);
  expect(await store.getStoryMeta('market')).toEqual({
    ...meta,
    readable_after: { B1: 'L03' },
    readable_version: 1,
  });
  await store.deleteStoryPack('market');
  expect((await store.listStoryMeta()).map(story => story.story_id)).toEqual(['market-2']);
  expect(await store.getStoryImage('market', 'c')).toBeNull();
});

test('a browser that cannot be asked about its storage answers with null', async () => {
  const silent = new Store({ name: 'storage', storage: null });
  expect([await silent.requestPersist(), await silent.isPersisted()]).toEqual([null, null]);
  expect(await silent.storageEstimate()).toBeNull();
  const estimate = vi.fn(async () => ({ usage: 5 }));
  const asked = new Store({ name: 'storage', storage: { estimate } as unknown as StorageManager });
  // A quota that the browser leaves out counts as 0.
  expect(await asked.storageEstimate()).toEqual({ usage: 5, quota: 0 });
});
