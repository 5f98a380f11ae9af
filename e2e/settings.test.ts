/*
 * Goes through the settings that are hard to undo: teachers and their PINs, the check of stored
 * files, and erasing a device. The small functions cover the lock and PIN steps, and the tests
 * follow each change to where it must show: at the next unlock, in the audit log, in the browser's
 * storage or in a second window. Erasing is tested with other windows open, one of them using the
 * recordings.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { goTo, openPage, openTab, openWindow, press, startClub, typePin } from './support/adult.ts';
import { newDevice, newKeepingDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { isKept } from './support/kept.ts';
import { host } from './support/own-host.ts';
import { setUpToJoin } from './support/transfer.ts';

/**
 * A new PIN is typed twice. The wait between makes sure that the second entry goes to the repeat
 * question and not to the first one.
 */
async function choosePin(page: Page, pin: string): Promise<void> {
  await typePin(page, pin);
  await page.getByText('Enter the same PIN again').waitFor();
  await typePin(page, pin);
}

/**
 * Changes the adult by locking and unlocking. Without a pin, typePin falls back to the PIN that
 * startClub set, so 'Ngozi' needs none.
 */
async function takeOver(page: Page, name: string, pin?: string): Promise<void> {
  await press(page, 'Lock');
  await page.getByRole('button', { name }).click();
  await typePin(page, pin);
}

/** These buttons replace each other at one spot, where a quick second click would be dropped. */
const enter = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).press('Enter');

/** The test device has no microphone: this makes the database that a first recording would. */
const keepRecordings = (page: Page) =>
  page.evaluate(
    () =>
      new Promise(made => {
        const request = indexedDB.open('qv-voice', 1);
        request.onupgradeneeded = () =>
          request.result.createObjectStore('clips', { keyPath: 'path' });
        // On a first opening the upgrade step makes the store before success is reported. Closing
        // right away keeps this connection from holding up the later deletion.
        request.onsuccess = () => made(request.result.close());
      }),
  );

test('a second adult is added, unlocks, changes her PIN and is removed', async () => {
  const page = await startClub(await newDevice(), host.address);
  await goTo(page, 'Settings', 'Teachers');
  await press(page, 'Add a teacher');
  await page.getByLabel('Name', { exact: true }).fill('Amaka');
  await page.getByRole('checkbox', { name: /^Admin/ }).check();
  await press(page, 'Next: PIN');
  await choosePin(page, '246810');
  await page.getByText('Amaka can now unlock this device with their PIN.').waitFor();

  await takeOver(page, 'Amaka', '246810');
  await press(page, 'New PIN for Amaka');
  // One wrong entry leaves four tries. The correct PIN must still be accepted after it, and only
  // then is a new one asked for.
  await typePin(page, '000000');
  await page.getByText('Wrong PIN. 4 tries left.').waitFor();
  await typePin(page, '246810');
  await page.getByText('Choose a new 6-digit PIN').waitFor();
  await choosePin(page, '975310');
  await page.getByText('New PIN saved for Amaka.').waitFor();

  // The old PIN must fail now, although it worked a moment ago; the new one unlocks on the same
  // screen.
  await takeOver(page, 'Amaka', '246810');
  await page.getByText('Wrong PIN.').waitFor();
  await typePin(page, '975310');
  await page.getByText('Amaka (you)').waitFor();

  await takeOver(page, 'Ngozi');
  await press(page, 'Delete Amaka');
  await enter(page, 'Delete profile');
  await page.getByText("Amaka's profile was deleted.").waitFor();
  await openTab(page, 'Audit log');
  await page.getByTestId('audit-entry').first().waitFor();
  // The log lists the newest first, so the three deeds appear in reverse order. The wrong PIN
  // entries add nothing to this list.
  expect(await page.getByTestId('audit-entry').locator('strong').allInnerTexts()).toEqual([
    'Deleted a teacher',
    'Set a new PIN',
    'Added a teacher',
  ]);
});

test('a club made in Settings shows its code, and the check finds a file that the browser threw away', async () => {
  const page = await (await newKeepingDevice()).newPage();
  await page.goto(host.address);
  await setUpToJoin(page);
  await goTo(page, 'Settings');
  await page.getByLabel('Club name').fill('Saturday readers');
  await press(page, 'Create club');
  expect(await page.getByTestId('settings-transfer-secret').innerText()).toMatch(/^\w{8}$/);

  await isKept(page);
  await openTab(page, 'Offline & storage');
  await page.getByText('All checks passed.').waitFor();
  // Removes one font file behind the application's back, as a browser short of space might. The
  // first check passed, so the 'Missing 1/2' afterwards comes from this deletion.
  await page.evaluate(async () => {
    const files = await caches.open('qv-files');
    await files.delete((await files.keys()).find(({ url }) => url.includes('Andika-Bold'))!);
  });
  await press(page, 'Run asset check');
  await page.getByText('Something is missing.').waitFor();
  await page.getByText('Missing 1/2').waitFor();
});

test('erasing the laptop while the projector window is open leaves nothing behind', async () => {
  const laptop = await newDevice();
  const page = await startClub(laptop, host.address);
  await addChild(page, 'Adaeze');
  const databases = () =>
    page.evaluate(async () => (await indexedDB.databases()).map(({ name }) => name));
  await keepRecordings(page);
  // Like a projector that has played a sound, this window keeps the recordings open.
  const recorder = await openWindow(laptop, `${host.address}#/settings/recordings`);
  await recorder
    .getByRole('button', { name: /^Record/ })
    .first()
    .waitFor();
  // The window is opened by the page itself under a fixed name. The wait for it has to run
  // alongside, or the popup event could be missed.
  const [projector] = await Promise.all([
    page.waitForEvent('popup'),
    page.evaluate(() => void window.open('#/screen/groups', 'quorvel-big-screen')),
  ]);
  await projector.getByRole('main').waitFor();
  // Proves that the recordings exist before the erasure; without this the check after it could
  // pass for nothing.
  expect(await databases()).toContain('qv-voice');

  await openPage(page, '/settings/offline');
  await press(page, 'Erase all data on this device');
  await page.getByText('1 child profile').waitFor();
  await enter(page, 'Continue');
  await typePin(page);
  await enter(page, 'Yes, erase everything');

  // Both windows must end at the first question of the setup, not just the one where the button
  // was pressed.
  await page.getByLabel('Device name').waitFor();
  await projector.getByLabel('Device name').waitFor();
  // The recordings are gone even though another window was using them, and one database remains.
  expect(await databases()).toEqual(['quorvel']);
  await setUpToJoin(page);
  await goTo(page, 'Settings', 'Audit log');
  // The entry about the erasure outlives it: it is found in the log after the device has been set
  // up again.
  await page.getByTestId('audit-entry').getByText('Erased all data on this device').waitFor();
  await openTab(page, 'Offline & storage');
  await page.getByText('Every record has been exported.').waitFor();
});
