import { mkdtempSync, readdirSync, rmSync, statSync, truncateSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { afterEach, beforeEach } from 'vitest';
import { findChromium } from '../../scripts/chromium.mjs';
import { openPage as openPageOf, setUpClub, typePin } from './adult.ts';
import { fillInChild } from './children.ts';
import { host } from './own-host.ts';
import { SLOWEST_STEP_MS } from './patience.ts';
import { readBeforePressing } from './reading-time.ts';

let profile: string;
let phone: BrowserContext;
let begunMs: number;
let passedMs: number;

/** The application on that phone; another page after each `cutThePower`. */
export let page: Page;

beforeEach(async () => {
  profile = mkdtempSync(join(tmpdir(), 'lumbrel-phone-'));
  begunMs = Date.now();
  passedMs = 0;
  await switchOn(host.address);
});

afterEach(async () => {
  await phone.close();
  rmSync(profile, { recursive: true, force: true });
});

async function switchOn(address: string): Promise<void> {
  phone = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    // As on every real phone, where a page that is pulled down loads again.
    args: ['--pull-to-refresh=1'],
    serviceWorkers: 'block',
    viewport: { width: 360, height: 740 },
    hasTouch: true,
    isMobile: true,
  });
  phone.setDefaultTimeout(SLOWEST_STEP_MS);
  await readBeforePressing(phone);
  // Later, an open page would see the clock jump, and lock.
  await phone.clock.install({ time: phoneTime() });
  page = await phone.newPage();
  await page.goto(address);
}

/** From nine in the morning on: whoever runs this late in the evening must not get into the next day. */
const phoneTime = () => new Date(begunMs).setHours(9, 0, 0, 0) + (Date.now() - begunMs) + passedMs;

interface Point {
  x: number;
  y: number;
}

export const untilStored = () =>
  page.getByTestId('save-state').getByText('Saved', { exact: true }).waitFor();

/** The battery is flat: the browser ends in the middle of whatever it does. */
export async function cutThePower(): Promise<void> {
  const address = page.url();
  await untilStored();
  const isOff = new Promise(resolve => phone.once('close', resolve));
  const inspector = await phone.newCDPSession(page);
  // The answer never comes.
  inspector.send('Browser.crash').catch(() => {});
  await isOff;
  await switchOn(address);
  await typePin(page);
}

/** Left lying until it sleeps: the application is locked when somebody wakes it. */
export async function sleepForLong(): Promise<void> {
  await letPass(40);
  await typePin(page);
}

/** The phone's clock stays ahead by these minutes, also after a restart. */
export async function letPass(minutes: number): Promise<void> {
  const ms = minutes * 60_000;
  passedMs += ms;
  await page.clock.fastForward(ms);
}

export async function restart(whileOff = () => {}): Promise<void> {
  await phone.close();
  whileOff();
  await switchOn(host.address);
  await typePin(page);
}

/** The power goes while the browser stores something: half an entry of its log reaches the disk. */
export const cutThePowerInAnEntry = () =>
  restart(() => {
    const databases = join(profile, 'Default', 'IndexedDB');
    const files = readdirSync(databases, { recursive: true, encoding: 'utf8' });
    const log = join(databases, files.find(name => name.endsWith('.log'))!);
    truncateSync(log, statSync(log).size - 5);
  });

export const hasStep = (name: string) => page.getByTestId('step-name').getByText(name).waitFor();

/** A word, a letter or a sound that the child reads, counted from 0. */
export const item = (index: number) => page.locator(`button[data-index="${index}"]`);

export const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap();

/** A finger moves over most of the screen. */
export async function swipe(direction: 'down' | 'right'): Promise<void> {
  const finger = await phone.newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints });
  const after = (moved: number) =>
    direction === 'down' ? { x: 180, y: 100 + 1.6 * moved } : { x: 30 + moved, y: 400 };
  await touch('touchStart', after(0));
  for (let moved = 10; moved <= 300; moved += 10) await touch('touchMove', after(moved));
  await touch('touchEnd');
  await finger.detach();
}

export async function setUpClubWith(child: string): Promise<void> {
  await setUpClub(page);
  await openPage('/students/new');
  await fillInChild(page, child);
}

export const openPage = (path: string) => openPageOf(page, path);
