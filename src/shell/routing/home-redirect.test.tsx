/*
 * Runs the start-up redirect against a real IndexedDB database that holds one family code, varying
 * the address, the club's data and the speed of the answer.
 */
import { deleteDB, openDB } from 'idb';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HOME_DB } from '../../data/local-databases.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { session } from '../session/session.ts';
import { openFamilyViewOnFamilyDevice } from './home-redirect.ts';

beforeEach(async () => {
  const home = await openDB(HOME_DB, 1, {
    upgrade: database => {
      database.createObjectStore('codes', { autoIncrement: true });
    },
  });
  await home.add('codes', { code: 'a family code' });
  // An open connection would hold up the `deleteDB` after the test.
  home.close();
});
afterEach(async () => {
  vi.useRealTimers();
  location.hash = '';
  await deleteDB(HOME_DB);
});

async function openAt(hash: string): Promise<string> {
  location.hash = hash;
  await openFamilyViewOnFamilyDevice();
  return location.hash;
}

test("a family's phone opens the family view, unless an address or a club says otherwise", async () => {
  await session.wipe();
  // This address names a page, so the function returns before it looks at any database.
  expect(await openAt('#/dashboard')).toBe('#/dashboard');
  expect(await openAt('')).toBe('#/home/play');
  await signInAs('TEACHER');
  expect(await openAt('')).toBe('');
});

test('a phone that answers only after the longest wait still gets there', async () => {
  await session.wipe();
  location.hash = '';
  // Only `setTimeout` is faked, so running all timers ends the 5000 ms wait at once while the
  // database still answers in its own time.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const opened = openFamilyViewOnFamilyDevice();
  vi.runAllTimers();
  vi.useRealTimers();
  await opened;
  // The wait has won the race, so the address is still bare; the lookup goes on and moves it
  // later.
  expect(location.hash).toBe('');
  await expect.poll(() => location.hash).toBe('#/home/play');
});
