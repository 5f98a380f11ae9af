import type { BrowserContext, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { newDevice } from './support/browser.ts';
import { type Host, startHost } from './support/host.ts';

const PIN = '102938';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();

async function typePin(page: Page): Promise<void> {
  await page.getByText('0 of 6 digits entered').waitFor({ state: 'attached' });
  await page.keyboard.type(PIN);
}

async function setUpClub(device: BrowserContext): Promise<Page> {
  const page = await device.newPage();
  await page.goto(host.address);
  await page.getByLabel('Device name').fill('Club laptop');
  await press(page, 'Next');
  await page.getByLabel('Name', { exact: true }).fill('Ngozi');
  await press(page, 'Next');
  await typePin(page);
  await page.getByText('Enter the same PIN again').waitFor();
  await typePin(page);
  await page.getByTestId('persist-result').getByText('protect').first().waitFor();
  await press(page, 'Next');
  await press(page, 'Start a new club');
  await page.getByLabel('Club name').fill('Saturday readers');
  await press(page, 'Create club');
  await press(page, 'Finish setup');
  return page;
}

const openPage = (page: Page, path: string) =>
  page.evaluate(hash => {
    location.hash = hash;
  }, `#${path}`);

async function addChild(page: Page, name: string): Promise<void> {
  await openPage(page, '/students/new');
  await page.getByLabel('Name', { exact: true }).fill(name);
  await page.getByLabel('Age').fill('7');
  await page.getByRole('checkbox').check();
  await page.getByLabel('Consent form number').fill('F-1');
  await page.getByLabel('Date on the consent form').fill('2026-01-05');
  await press(page, 'Add child');
  await page.getByText('Child added.').waitFor();
}

/** Chooses from the menu of a child's row. */
async function choose(page: Page, name: string, action: string): Promise<void> {
  await page.getByRole('button', { name: `More for ${name}` }).click();
  await page.getByRole('menuitem', { name: action }).click();
}

const rowOf = (page: Page, name: string) =>
  page.getByTestId('roster-row').filter({ hasText: name });

test('two windows change the same children, and nothing comes back or is lost', async () => {
  const laptop = await newDevice({ viewport: { width: 1366, height: 768 } });
  const first = await setUpClub(laptop);
  for (const name of ['Ada', 'Obi', 'Eze']) await addChild(first, name);
  await openPage(first, '/groups');
  await press(first, 'New class');
  await first.getByLabel('Class name').fill('Sunrise');
  await press(first, 'Save class');
  await first.getByText('Sunrise is saved.').waitFor();

  const second = await laptop.newPage();
  await second.goto(`${host.address}#/students`);
  await typePin(second);
  await rowOf(second, 'Eze').waitFor();

  // The second window still shows the children as they were.
  await openPage(first, '/students');
  await choose(first, 'Ada', 'Move to class…');
  await first.getByRole('radio', { name: 'Sunrise' }).check();
  await press(first, 'Move');
  await first.getByText('Ada moved to Sunrise.').waitFor();
  await openPage(first, '/students');
  await choose(first, 'Obi', 'Mark as alumni');
  await first.getByText('Obi is marked as alumni.').waitFor();
  await choose(first, 'Eze', 'View profile');
  await press(first, 'Delete this child');
  await typePin(first);
  await press(first, 'Yes, delete Eze');
  await first.getByText('The child and their records were deleted from this device.').waitFor();

  await choose(second, 'Ada', 'Pause');
  await second.getByText('Ada is paused').waitFor();
  await choose(second, 'Eze', 'Pause');
  await second.getByText('Eze is no longer on this device').waitFor();

  for (const page of [first, second]) {
    await page.reload();
    await typePin(page);
    await page.getByTestId('roster-status').selectOption('ALL');
    await rowOf(page, 'Ada').getByText('Sunrise').waitFor();
    await rowOf(page, 'Ada').getByText('Paused').waitFor();
    await rowOf(page, 'Obi').getByText('Alumni').waitFor();
    expect(await page.getByTestId('roster-row').count()).toBe(2);
  }
});
