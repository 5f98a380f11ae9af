/*
 * Runs the lock screen against a real store in the browser, from the list of profiles through the
 * PIN to an unlocked session or a message. Each test starts with Ada as the one adult on the
 * device, then changes the store, the session or the database beneath the screen and checks what
 * an adult would read. Several tests change data after the screen or its list was loaded, since
 * another window can do the same. The update state is shared by the whole module graph and is put
 * back after each test.
 */
import { deleteDB, openDB } from 'idb';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { homeStore } from '../../data/home/home-store.ts';
import { HOME_DB } from '../../data/local-databases.ts';
import { getStore } from '../../store/store.ts';
import { aClub } from '../../testing/club/club.ts';
import { aPayload } from '../../testing/course/home-plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { setUpDevice } from '../../testing/sign-in.ts';
import { FrameBanners } from '../frame/FrameBanners.tsx';
import { lazy, provideRoutes } from '../routing/pages.ts';
import { router } from '../routing/router.ts';
import { resetPinThrottle } from '../session/pin-throttle.ts';
import { session } from '../session/session.ts';
import { updateState } from '../updates/update-offer.ts';
import { LockScreen } from './LockScreen.tsx';
import { readLoginListAhead } from './login-list-ahead.ts';

beforeEach(() => setUpDevice('Ada', 'ADMIN'));

// The screen sets `isNeeded` only when loading the profiles fails and nothing clears it on
// unmounting, so it would carry over into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  updateState.offer = null;
  updateState.isNeeded = false;
});

const addObi = () =>
  getStore().addTeacher({ display_name: 'Obi', seat: null, roles: ['TEACHER'] }, TEST_PIN);

test('the only adult types the PIN at once; the wrong one says how many tries are left', async () => {
  await session.lock();
  mount(<LockScreen />);
  await expect.element(page.getByText('Ada · A1')).toBeVisible();
  await expect.element(page.getByText('Not Ada?')).not.toBeInTheDocument();
  await userEvent.keyboard('000000');
  const message = 'Wrong PIN. 4 tries left before a 30-second wait.';
  await expect.element(page.getByRole('alert')).toHaveTextContent(message);
  await userEvent.keyboard(TEST_PIN);
  await expect.poll(() => session.status).toBe('unlocked');
});

test('a family whose phone holds a club as well finds its practice', async () => {
  await session.lock();
  await homeStore.savePlan('k=…', aPayload(), 'CLASS', new Date().toISOString());
  onTestFinished(() => deleteDB(HOME_DB));
  mount(<LockScreen />);
  const link = page.getByRole('link', { name: 'For parents: Home practice' });
  await expect.element(link).toHaveAttribute('href', '#/home/play');
});

// Obi is added after the early read, so that list holds Ada alone. The "Not Ada?" button needs
// more than one profile and can only come from the second read.
test('names read ahead give the pad at once, and are read again', async () => {
  await readLoginListAhead();
  await addObi();
  await session.lock();
  mount(<LockScreen />);
  // Looks once, without waiting: the pad has to be there in the first drawing, before the list
  // could be loaded again.
  expect(page.getByRole('button', { name: '1' }).query()).toBeEnabled();
  await page.getByRole('button', { name: 'Not Ada?' }).click();
  await expect.element(page.getByRole('button', { name: 'Obi' })).toBeVisible();
});

test('the page behind it loads while a PIN is checked, and not while it is typed', async () => {
  const load = vi.fn(async () => () => <p>Today</p>);
  provideRoutes(new Map([[router.path, lazy(load)]]));
  onTestFinished(() => provideRoutes(new Map()));
  await session.lock();
  mount(<LockScreen />);
  await expect.element(page.getByText('Ada · A1')).toBeVisible();
  await userEvent.keyboard('00000');
  await expect.element(page.getByText('5 of 6 digits entered')).toBeInTheDocument();
  expect(load).not.toHaveBeenCalled();
  // The sixth digit completes the PIN and calls `unlock`, which asks for the page a frame and a
  // timeout later, hence the polling. The PIN is wrong, and the page loads all the same.
  await userEvent.keyboard('0');
  await expect.poll(() => load).toHaveBeenCalledOnce();
});

test('after five wrong PINs the pad rests, also on a screen opened later, until the wait is over', async () => {
  await session.lock();
  const { teacher_id } = (await getStore().listTeachersForLogin())[0]!;
  // The wrong PINs go to the session directly, before a screen exists, so the wait must be kept
  // outside the component.
  for (let i = 0; i < 5; i++) await session.unlock(teacher_id, '000000');
  mount(<LockScreen />);
  const alert = page.getByTestId('pin-wait');
  const message = /^Too many wrong PINs\. Try again in \d+ seconds\.$/;
  await expect.element(alert).toHaveTextContent(message);
  await expect.element(page.getByRole('button', { name: '1' })).toBeDisabled();
  resetPinThrottle();
  await expect.element(alert).not.toBeInTheDocument();
  await expect.element(page.getByRole('button', { name: '1' })).toBeEnabled();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
});

test('a profile deleted in another window says so and shows who is left', async () => {
  const obi = await addObi();
  // With a second Obi, two profiles remain after the deletion and the list is shown. With Ada
  // alone left, the screen could choose her and go straight to her pad.
  await addObi();
  mount(<LockScreen />);
  await page.getByRole('button', { name: 'Obi' }).first().click();
  await getStore().deleteTeacher(obi.teacher_id);
  await session.lock();
  await userEvent.keyboard(TEST_PIN);
  const message = 'This profile is no longer on this device.';
  await expect.element(page.getByRole('alert')).toHaveTextContent(message);
  await expect.element(page.getByRole('button', { name: 'Ada · A1' })).toBeVisible();
});

test('an adult who was added in another window finds the own name here, too', async () => {
  mount(<LockScreen />);
  await expect.element(page.getByText('Ada · A1')).toBeVisible();
  await addObi();
  await session.lock();
  // Stands for coming back to this window, which reads the profiles again. Ada stays chosen
  // because her `teacher_id` is still in the new list.
  window.dispatchEvent(new FocusEvent('focus'));
  await page.getByRole('button', { name: 'Not Ada?' }).click();
  await expect.element(page.getByRole('button', { name: 'Obi' })).toBeVisible();
});

test('an app older than its data says so and offers the update at once', async () => {
  await session.lock();
  const { name, version } = (await indexedDB.databases()).find(({ name }) => name === 'quorvel')!;
  // IndexedDB refuses to open a database at a lower version than the stored one, so raising it by
  // one makes this app too old for its data.
  (await openDB(name!, version! + 1)).close();
  mount(<FrameBanners PhonesBanner={null} />);
  mount(<LockScreen />);
  await expect.element(page.getByRole('alert')).toHaveTextContent(/newer version.*update the app/);
  updateState.offer = { version: '2', bytes: 10 };
  await expect.element(page.getByRole('button', { name: 'Update now' })).toBeVisible();
});

test('data that the browser itself can’t open leads to the last backup', async () => {
  await session.lock();
  // The name `UnknownError` is what leads to the advice to restart; another unrecognised error
  // would give the advice to close other windows. The mock is set after locking, so that locking
  // itself still works.
  vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementation(() => {
    throw new DOMException('Internal error opening backing store.', 'UnknownError');
  });
  mount(<LockScreen />);
  await expect.element(page.getByRole('alert')).toHaveTextContent(/Restart.*last backup/);
});

test.each(['cohorts', 'teachers'] as const)(
  'the right PIN over a damaged row of %s says so and leaves the store locked',
  async table => {
    // Puts a club in place first, so that `cohorts` has a row to damage.
    await getStore().cohorts.put(aClub());
    await damageRow(getStore(), table);
    await session.lock();
    mount(<LockScreen />);
    // The names can still be listed over the damaged row; the error comes only once the PIN is
    // entered.
    await expect.element(page.getByText('Ada · A1')).toBeVisible();
    await userEvent.keyboard(TEST_PIN);
    await expect.element(page.getByRole('alert')).toHaveTextContent(/damaged.*last backup/);
    // A right PIN is not enough: when unlocking fails partway, the store must not be left open.
    expect(getStore().isUnlocked()).toBe(false);
  },
);
