import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newDevice } from './support/browser.ts';
import { type Host, startHost } from './support/host.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).tap();

const emptyPad = (page: Page) =>
  page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });

async function tapPin(page: Page, pin: string): Promise<void> {
  await emptyPad(page);
  for (const digit of pin) await tap(page, digit);
}

test('a volunteer sets up a phone by touch; its lock-out holds after a reload and in a second window', async () => {
  const phone = await newDevice({
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
  });
  const page = await phone.newPage();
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
  await tap(page, 'Lock');

  const second = await phone.newPage();
  await second.goto(host.address);
  await page.bringToFront();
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
