/*
 * Sets up a device by touch and then tests the PIN lock across two windows of the same browser
 * context. `setUp` leaves an unlocked page with a new club, on which both tests build. One locks
 * it and uses up the tries in one window, then looks for the wait in both; the other opens the big
 * screen from the unlocked page and repeats that after both were reloaded.
 */
import type { BrowserContext, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';

/**
 * Without `exact` a digit such as "1" would match any button with a 1 in its name. `tap` needs a
 * context with `hasTouch`.
 */
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

const emptyPad = (page: Page) =>
  page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });

/**
 * The pad must be empty first: the PIN is asked for twice in a row, and digits tapped too early
 * would land in the entry before.
 */
async function tapPin(page: Page, pin: string): Promise<void> {
  await emptyPad(page);
  for (const digit of pin) await tap(page, digit);
}

/** Goes through the whole setup by touch. */
async function setUp(device: BrowserContext): Promise<Page> {
  const page = await device.newPage();
  await page.goto(host.address);
  await page.getByLabel('Device name').fill("Ada's phone");
  await tap(page, 'Next');
  await page.getByLabel('Name', { exact: true }).fill('Ada');
  await tap(page, 'Next');
  await tapPin(page, '102938');
  await page.getByText('Enter the same PIN again').waitFor();
  await tapPin(page, '102938');
  await page.getByTestId('persist-result').getByText('protect').first().waitFor();
  await tap(page, 'Next');
  await tap(page, 'Start a new club');
  await page.getByLabel('Club name').fill('Saturday readers');
  await tap(page, 'Create club');
  await page.getByTestId('transfer-secret').waitFor();
  await tap(page, 'Finish setup');
  return page;
}

test('a volunteer sets up a phone by touch; its lock-out holds after a reload and in a second window', async () => {
  const phone = await newDevice({
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
  });
  const page = await setUp(phone);
  await tap(page, 'Lock');

  // The second window is open before the wrong tries begin, so the lock-out has to reach a page
  // that took no part in them.
  const second = await phone.newPage();
  await second.goto(host.address);
  await page.bringToFront();
  // Five wrong PINs of six digits. Each round waits until the pad has emptied itself, or the zeros
  // of two tries would run together.
  for (let tries = 5; tries > 0; tries--) {
    await emptyPad(page);
    await page.keyboard.type('000000');
  }
  await page.getByTestId('pin-wait').waitFor();
  await page.reload();
  await page.getByTestId('pin-wait').waitFor();
  await second.getByTestId('pin-wait').waitFor();
  expect(await second.getByRole('button', { name: '1' }).isDisabled()).toBe(true);
  expect(await page.locator('body').innerText()).not.toContain('Saturday readers');
});

test('the big screen opens without a PIN, also after both windows were loaded anew', async () => {
  const laptop = await newDevice({ hasTouch: true });
  const page = await setUp(laptop);
  await page.goto(`${host.address}#/sessions/new`);
  await tap(page, 'Create session');
  await tap(page, 'Edit session');
  // The wait starts before the tap and is awaited after it, so a window that opens at once isn't
  // missed.
  const opened = laptop.waitForEvent('page');
  await page.getByRole('button', { name: 'Run the session' }).tap();
  const screen = await opened;
  const heading = () => screen.getByRole('heading').first().innerText();
  const isUnlocked = () => expect.poll(heading).not.toContain('locked');
  await isUnlocked();

  await page.reload();
  await screen.reload();
  // The locked state must be seen first; otherwise the last `isUnlocked` could pass on a heading
  // from before the reload.
  await screen.getByText('Zembri Lumbrel is locked').waitFor();
  await tapPin(page, '102938');
  await tap(page, 'Edit session');
  await page.getByRole('button', { name: 'Run the session' }).tap();
  await isUnlocked();
  expect(laptop.pages()).toHaveLength(2);
});
