/*
 * Checks that asking for a missing database leaves it missing, that an open connection yields to a
 * deletion and reopens on next use, and that a blocked deletion fails after its wait yet completes
 * later. Separate connections within one test play the windows. Each test takes a plan with a new
 * name, so no rows carry over.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { OtherWindowsError } from './errors.ts';
import { databaseExists, deleteDatabase, SmallDatabase } from './small-database.ts';

let count = 0;
const newPlan = () => {
  count += 1;
  return {
    name: `small-${count}`,
    version: 1,
    upgrade: (database: { createObjectStore(name: string, key: object): unknown }) => {
      database.createObjectStore('folder', { keyPath: 'id' });
    },
  };
};

afterEach(() => vi.useRealTimers());

test('asking a database that was never made does not make it', async () => {
  const plan = newPlan();
  const folders = new SmallDatabase(plan);
  const read = () => folders.useExisting(db => db.get('folder', 'x'));
  expect(await read()).toBeUndefined();
  expect(await databaseExists(plan.name)).toBe(false);
  await folders.use(db => db.put('folder', { id: 'x' }));
  expect(await read()).toEqual({ id: 'x' });
  await folders.delete();
  expect(await read()).toBeUndefined();
  expect(await databaseExists(plan.name)).toBe(false);
});

test('a window gives way when another one deletes the database', async () => {
  const plan = newPlan();
  const onReplaced = vi.fn();
  const folders = new SmallDatabase({ ...plan, onReplaced });
  await folders.use(db => db.put('folder', { id: 'x' }));
  await new SmallDatabase(plan).delete();
  expect(onReplaced).toHaveBeenCalledOnce();
  // The closed connection was forgotten, so this opens a new database, whose upgrade makes an
  // empty `folder`.
  expect(await folders.use(db => db.count('folder'))).toBe(0);
});

test('a database is deleted once the last window has let it go', async () => {
  const plan = newPlan();
  // A raw connection without a `versionchange` handler stays open and so blocks the deletion.
  const stubborn = await new Promise<IDBDatabase>(resolve => {
    const request = indexedDB.open(plan.name);
    request.onsuccess = () => resolve(request.result);
  });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const afterwards = vi.fn(async () => undefined);
  const deletion = deleteDatabase(plan.name, afterwards);
  // Attached before the timer fires, so the rejection is never unhandled.
  const answer = expect(deletion).rejects.toThrow(OtherWindowsError);
  // The timer starts only with the `blocked` event; run earlier, `runAllTimers` would find nothing
  // to fire.
  await expect.poll(() => vi.getTimerCount()).toBe(1);
  vi.runAllTimers();
  await answer;
  expect(afterwards).not.toHaveBeenCalled();
  vi.useRealTimers();
  stubborn.close();
  await expect.poll(() => afterwards).toHaveBeenCalledOnce();
});
