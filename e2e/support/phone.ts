import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterEach, beforeEach } from 'vitest';
import { findChromium } from '../../scripts/chromium.mjs';
import { type Host, startHost } from './host.ts';

const PIN = '102938';

let host: Host;
let profile: string;
let phone: BrowserContext;

/** The application on that phone; another page after each `cutThePower`. */
export let page: Page;

beforeEach(async () => {
  host = await startHost();
  profile = mkdtempSync(join(tmpdir(), 'lumbrel-phone-'));
  await switchOn(host.address);
});

afterEach(async () => {
  await phone.close();
  await host.close();
  rmSync(profile, { recursive: true, force: true });
});

async function switchOn(address: string): Promise<void> {
  phone = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
  });
  page = await phone.newPage();
  await page.goto(address);
}

/** The battery is flat: the browser ends in the middle of whatever it does. */
export async function cutThePower(): Promise<void> {
  const address = page.url();
  await page.locator('[data-testid="save-state"][data-state="saved"]').waitFor();
  const isOff = new Promise(resolve => phone.once('close', resolve));
  const inspector = await phone.newCDPSession(page);
  // The answer never comes.
  inspector.send('Browser.crash').catch(() => {});
  await isOff;
  await switchOn(address);
  await typePin();
}

export const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();

async function typePin(): Promise<void> {
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  await page.keyboard.type(PIN);
}

export async function setUpClubWith(child: string): Promise<void> {
  await page.getByLabel('Device name').fill("Ngozi's phone");
  await tap('Next');
  await page.getByLabel('Name', { exact: true }).fill('Ngozi');
  await tap('Next');
  await typePin();
  await page.getByText('Enter the same PIN again').waitFor();
  await typePin();
  await page.getByTestId('persist-result').getByText('protect').first().waitFor();
  await tap('Next');
  await tap('Start a new club');
  await page.getByLabel('Club name').fill('Saturday readers');
  await tap('Create club');
  await tap('Finish setup');
  await openPage('/students/new');
  await page.getByLabel('Name', { exact: true }).fill(child);
  await page.getByLabel('Age').fill('7');
  await page.getByRole('checkbox').check();
  await page.getByLabel('Consent form number').fill('F-1');
  await page.getByLabel('Date on the consent form').fill('2026-01-05');
  await tap('Add child');
  await page.getByText('Child added.').waitFor();
}

export const openPage = (path: string) =>
  page.evaluate(hash => {
    location.hash = hash;
  }, `#${path}`);
