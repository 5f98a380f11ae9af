import type { BrowserContext, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { openWindow, press, pressLink, setUpClub, startClub, typePin } from './support/adult.ts';
import { newDevice, newKeepingDevice } from './support/browser.ts';
import { type Host, startHost } from './support/host.ts';
import { isKept } from './support/kept.ts';
import { confirmErase } from './support/transfer.ts';

let host: Host;
let localhost: string;

beforeEach(async () => {
  host = await startHost();
  localhost = host.address.replace('127.0.0.1', 'localhost');
});

afterEach(() => host.close());

test('a new club leaves "localhost", where Chromium may delete it, and is found from there without the server', async () => {
  const laptop = await newKeepingDevice();
  const page = await startClub(laptop, localhost);
  expect(page.url()).toContain(host.address);
  await isKept(page);
  const copies = host.requests.filter(path => path === '/sound-licences.txt');
  expect(copies, 'the first address keeps no second copy').toHaveLength(1);
  host.isCut = () => true;
  const nextDay = await openWindow(laptop, `${localhost}#/students`);
  await nextDay.getByRole('link', { name: '+ Add child' }).waitFor();
});

test('a club that began at "localhost" stays there and is found from the other address, and a cleared one is named where the next begins', async () => {
  const laptop = await newKeepingDevice();
  const page = await startEarlierClub(laptop);
  const nextDay = await openWindow(laptop, localhost);
  await nextDay.getByRole('heading', { name: 'Dashboard' }).waitFor();
  expect(nextDay.url()).toContain(localhost);
  await page.goto(host.address);
  await pressLink(page, `Club missing? Look at ${new URL(localhost).host}`);
  await typePin(page);
  await page.getByRole('heading', { name: 'Dashboard' }).waitFor();

  await page.close();
  await nextDay.evaluate(() => {
    location.hash = '#/help';
    indexedDB.deleteDatabase('quorvel');
  });
  await nextDay.goto('about:blank');
  await nextDay.goto(`${localhost}#/students?show=a%2Bb`);
  await nextDay.getByText('This device had a club, but its records are gone.').waitFor();
  expect(nextDay.url()).toBe(`${host.address}#/students?show=a%2Bb`);
});

test('once a club at "localhost" is erased, the next begins at the other address, and nobody reads of a loss', async () => {
  const laptop = await newDevice();
  const page = await startEarlierClub(laptop);
  const other = await openWindow(laptop, localhost);
  await page.goto(`${localhost}#/settings/offline`);
  await press(page, 'Erase all data on this device');
  await confirmErase(page);
  for (const window of [page, other]) {
    await window.waitForURL(`${host.address}**`);
    await window.getByLabel('Device name').waitFor();
    expect(await window.getByText('its records are gone').count()).toBe(0);
  }
  expect(await page.getByText('Club missing?').count()).toBe(0);
});

/** One that began before new clubs left "localhost". */
async function startEarlierClub(laptop: BrowserContext): Promise<Page> {
  const page = await laptop.newPage();
  await page.route(`${host.address}**`, route => route.abort());
  await page.goto(localhost);
  await setUpClub(page);
  await page.unroute(`${host.address}**`);
  return page;
}
