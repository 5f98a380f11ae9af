import type { BrowserContext, Page } from 'playwright-core';
import { dateOfDay, dayNumberOf, localDate } from '../../src/base/dates.ts';

/*
 * What every adult does: set up, unlock, find a page. Steps go by what the screen says and offers.
 */

export const PIN = '102938';

export const press = (page: Page, name: string) =>
  page.getByRole('button', { name, exact: true }).click();

export const pressLink = (page: Page, name: string) =>
  page.getByRole('link', { name, exact: true }).click();

export async function typePin(page: Page, pin = PIN): Promise<void> {
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  await page.keyboard.type(pin);
}

/** Opens the application on a device that has never seen it, and goes through the whole setup. */
export async function startClub(
  device: BrowserContext,
  address: string,
  daysAgo = 0,
): Promise<Page> {
  const page = await device.newPage();
  await page.goto(address);
  await setUpClub(page, daysAgo);
  return page;
}

/** The club's week 1 is that of so many days ago. */
export async function setUpClub(page: Page, daysAgo = 0): Promise<void> {
  await setUpDevice(page);
  await press(page, 'Start a new club');
  await page.getByLabel('Club name').fill('Saturday readers');
  const start = dateOfDay(dayNumberOf(localDate()) - daysAgo);
  if (daysAgo > 0) await page.getByLabel('Week 1 starts').fill(start);
  await press(page, 'Create club');
  await press(page, 'Finish setup');
}

export interface Owner {
  device: string;
  adult: string;
  seat?: string;
}

const LEAD_TEACHER: Owner = { device: 'Club laptop', adult: 'Ngozi' };

/** The setup up to its question whether the club is a new one. */
export async function setUpDevice(
  page: Page,
  { device, adult, seat } = LEAD_TEACHER,
): Promise<void> {
  await page.getByLabel('Device name').fill(device);
  await press(page, 'Next');
  await page.getByLabel('Name', { exact: true }).fill(adult);
  if (seat) await page.getByText(seat, { exact: true }).click();
  await press(page, 'Next');
  await typePin(page);
  await page.getByText('Enter the same PIN again').waitFor();
  await typePin(page);
  await page.getByTestId('persist-result').getByText('protect').first().waitFor();
  await press(page, 'Next');
}

/** Opens the application in another window of the device. */
export async function openWindow(device: BrowserContext, address: string): Promise<Page> {
  const page = await device.newPage();
  await page.goto(address);
  await typePin(page);
  return page;
}

/** Goes back to a window that another one covered. */
export async function comeBackTo(page: Page): Promise<void> {
  await page.bringToFront();
  // Under test every window has the focus all the time, and so never gets it back.
  await page.evaluate(() => dispatchEvent(new Event('focus')));
}

/** By the navigation beside the page, and then by the tab over it: the page's own links may have the same names. */
export async function goTo(page: Page, area: string, tab?: string): Promise<void> {
  await linkIn(page, 'Main', area).click();
  if (tab) await openTab(page, tab);
}

export const openTab = (page: Page, name: string) => linkIn(page, /^Section /, name).click();

const linkIn = (page: Page, navigation: string | RegExp, name: string) =>
  page.getByRole('navigation', { name: navigation }).getByRole('link', { name, exact: true });

/** Where the navigation is behind a button, as on phones. By key: the menu opens under the finger. */
export async function goByMenu(page: Page, link: string): Promise<void> {
  await page.getByRole('button', { name: 'Menu' }).press('Enter');
  await page.getByRole('dialog').getByRole('link', { name: link, exact: true }).press('Enter');
  // A page that arrives closes the menu, also one that was opened anew.
  await page.getByRole('main', { name: link, exact: true }).waitFor();
}

/** By its address, where no link leads. The page before is gone afterwards: the next press can't meet it. */
export const openPage = (page: Page, path: string) =>
  page.evaluate(
    hash =>
      new Promise<void>(resolve => {
        const before = location.href;
        location.hash = hash;
        if (location.href === before) resolve();
        else addEventListener('hashchange', () => resolve(), { once: true });
      }),
    `#${path}`,
  );
