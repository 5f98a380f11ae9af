import { openDB } from 'idb';
import { expect, test, vi } from 'vitest';
import { aClub } from '../testing/club/club.ts';
import { memoryStore, TEST_PIN } from '../testing/memory-store.ts';
import { aStoryPack } from '../testing/stories/stories.ts';
import { STORE_NAMES } from './database.ts';
import { Store } from './store.ts';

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
  const damaged = { ...(await store.dumpAllTables()), students: [{ no: 'id' }] };
  await expect(store.restoreAllTables(damaged)).rejects.toThrow();
  await store.unlock(teacher_id, TEST_PIN);
  expect(await store.cohorts.list()).toEqual([club]);
});

test('story packs of an older version move to their own tables', async () => {
  const name = 'version-5';
  const old = await openDB(name, 5, {
    upgrade: database => {
      const added = ['auditLog', 'storyMeta', 'storyImages', 'teams'];
      for (const table of STORE_NAMES.filter(table => !added.includes(table))) {
        database.createObjectStore(table, { keyPath: table === 'meta' ? 'key' : 'id' });
      }
      database.createObjectStore('auditLog', { keyPath: 'seq', autoIncrement: true });
    },
  });
  const images = { 'a.png': 'data:image/png;base64,QUJD', 'b.png': 'https://example.org/b.png' };
  await old.put('meta', { key: 'storypack:market', value: { pack: { title: 'Market' }, images } });
  await old.put('meta', { key: 'storypack:damaged', value: { pack: {} } });
  await old.put('meta', { key: 'device_id', value: 'device-1' });
  old.close();

  const store = new Store({ name });
  expect(await store.deviceId()).toBe('device-1');
  expect(await store.listStoryMeta()).toEqual([
    { story_id: 'market', pack: { title: 'Market' }, imported_at: '', bytes: 21 },
  ]);
  const [picture, ...others] = await store.listStoryImages('market');
  expect(others).toEqual([]);
  expect(picture).toMatchObject({ name: 'a.png', blob: { type: 'image/png', size: 3 } });
  expect((await store.dumpAllTables()).meta).toHaveLength(1);
});

test('a story pack replaces all pictures of the one before it', async () => {
  const { store } = await memoryStore();
  store.lock();
  const meta = { story_id: 'market', pack: aStoryPack(), imported_at: '', bytes: 2 };
  const picture = (name: string) => ({ story_id: 'market', name, blob: new Blob([name]) });
  await store.putStoryPack({ ...meta, story_id: 'market-2' }, []);
  await store.putStoryPack(meta, [picture('a'), picture('b')]);
  await store.putStoryPack(meta, [picture('c')]);
  expect((await store.listStoryImages('market')).map(image => image.name)).toEqual(['c']);
  await store.setStoryReadable('market', { B1: 'L03' }, 1);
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
  expect(await asked.storageEstimate()).toEqual({ usage: 5, quota: 0 });
});
