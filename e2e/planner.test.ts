/*
 * Builds session plans with mouse and finger and follows them to other places: a second window, a
 * plan file opened on a phone, and the projector. Both tests start from `planToday`, which gives a
 * saved plan of 90 minutes, so later totals show what was added. Changes made in one window are
 * awaited in the other without a reload. The laptop and the phone are separate devices with clubs
 * of their own, and the file alone carries the plan between them.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { goTo, openPage, openTab, openWindow, press, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { host } from './support/own-host.ts';

const titles = (page: Page) => page.getByTestId('row-title').allTextContents();
const grip = (page: Page, row: number) => page.getByTestId('row-grip').nth(row);
const saved = (page: Page) => page.getByText('✓ Saved on this device.').waitFor();

async function middleOf(element: Locator) {
  // `boundingBox` gives null for an element that is not visible, and the destructuring then
  // throws.
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/**
 * Needs a club that is already open. It returns once the plan is stored, so a second window opened
 * next finds it.
 */
async function planToday(page: Page): Promise<void> {
  await createSession(page);
  await goTo(page, 'Teach', 'Schedule Builder');
  await page.getByTestId('plan-run-session').waitFor();
  await page.getByLabel('Preset', { exact: true }).selectOption('Short (90 minutes)');
  await saved(page);
}

test('a plan is built in two windows, goes to a phone as a file and is changed there by finger', async () => {
  const laptop = await newDevice();
  const first = await startClub(laptop, host.address);
  await planToday(first);
  const second = await openWindow(laptop, first.url());
  await press(second, 'One minute more for Warm-up');
  // 90 minutes from the preset and one more from the second window.
  await first.getByText('Planned 91 min').waitFor();

  // Let go beside the list, the row stays; let go below the next row, it moves.
  const from = await middleOf(grip(first, 0));
  const below = (await middleOf(grip(first, 1))).y + 20;
  // The first round lets go at x = 5, beside the list, the second over it. `from` is measured once
  // and serves both, which works because the first round leaves the rows where they were.
  for (const x of [5, from.x]) {
    await first.mouse.move(from.x, from.y);
    await first.mouse.down();
    await first.mouse.move(from.x, below, { steps: 3 });
    // The new order already shows while the button is held. Both rounds pass this point and differ
    // in what remains after the release.
    await expect.poll(() => titles(first)).toMatchObject({ 0: 'Groups', 1: 'Warm-up' });
    await first.mouse.move(x, below);
    await first.mouse.up();
    await expect.poll(async () => (await titles(first))[0]).toBe(x === 5 ? 'Warm-up' : 'Groups');
  }
  await expect.poll(() => titles(second)).toMatchObject({ 0: 'Groups', 1: 'Warm-up' });
  await second.getByText('Planned 91 min').waitFor();

  await first.getByTestId('plan-menu').click();
  // The wait for the download has to be in place before the press that causes it.
  const [download] = await Promise.all([
    first.waitForEvent('download'),
    press(first, 'Download as a file'),
  ]);

  const device = await newDevice({ hasTouch: true });
  const phone = await startClub(device, host.address);
  await planToday(phone);
  await phone.setViewportSize({ width: 360, height: 640 });
  await phone.getByTestId('plan-menu').tap();
  await phone.getByLabel('Open a plan file').setInputFiles(await download.path());
  await phone.getByRole('button', { name: 'Replace' }).tap();
  // The phone's own plan had 90 minutes, so 91 proves that the file replaced it.
  await phone.getByText('Planned 91 min').waitFor();
  // A touch screen has no hover, so the buttons between rows must be fully visible without it.
  const gapOpacity = await phone
    .getByTestId('add-every')
    .first()
    .evaluate(button => getComputedStyle(button.parentElement!).opacity);
  expect(gapOpacity).toBe('1');

  // Held at the lower edge, the page scrolls on until the row is the last.
  await grip(phone, 0).scrollIntoViewIfNeeded();
  const start = await middleOf(grip(phone, 0));
  // Playwright's touchscreen can tap but not hold and move, so the drag goes through the DevTools
  // protocol.
  const screen = await device.newCDPSession(phone);
  // Called without a position it sends an empty list of points, which the protocol requires for
  // `touchEnd`.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...ys: number[]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: ys.map(y => ({ x: start.x, y })),
    });
  await touch('touchStart', start.y);
  await touch('touchMove', start.y - 30);
  await touch('touchMove', 600);
  // No touch is sent during this wait. The page has to go on scrolling by itself while the finger
  // rests at 600 of 640 pixels.
  await phone.waitForFunction(() => {
    const lastRow = [...document.querySelectorAll('[data-drag-row]')].at(-1)!;
    return lastRow.getBoundingClientRect().bottom < 600;
  });
  await touch('touchMove', 560);
  await touch('touchEnd');
  await saved(phone);

  // Leaving and coming back forces the plan to be read from storage. Waiting for the old page to
  // go keeps the titles from being read off it.
  const address = new URL(phone.url()).hash.slice(1);
  await openPage(phone, '/students');
  await phone.getByTestId('planner-page').waitFor({ state: 'detached' });
  await openPage(phone, address);
  // The file began with Groups, Warm-up, Groups. The first of them was dragged to the end, so
  // Warm-up leads and Groups closes the list.
  await expect
    .poll(() => titles(phone))
    .toEqual(['Warm-up', 'Groups', 'Picture book', 'Story questions', 'Class game', 'Groups']);
});

test('a block type of the club’s own goes through the plan to the projector, and follows an edit', async () => {
  const laptop = await newDevice();
  const page = await startClub(laptop, host.address);
  await planToday(page);
  await goTo(page, 'Teach', 'Blocks');
  await press(page, '+ New block type');
  await page.waitForURL(/type=bt-/);
  // Kept so that the test can return to this very block type after planning with it.
  const editor = new URL(page.url()).hash.slice(1);
  await page.getByLabel('Block name').fill('Drum time');
  await page.getByTestId('screen-text').fill('Drum circle\nClap twice');

  await openTab(page, 'Schedule Builder');
  await page.getByTestId('add-every').last().click();
  await page.getByTestId('add-menu').getByText('Drum time').click();
  // The new block adds ten minutes to the preset's 90. It went in at the last gap, which is why
  // the last big-screen button below is its own.
  await page.getByText('Planned 100 min').waitFor();
  await saved(page);
  const [screen] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByRole('button', { name: 'Open on big screen' }).last().click(),
  ]);
  await screen.getByText('Clap twice').waitFor();

  await openPage(page, editor);
  await page.getByTestId('screen-text').fill('Drum circle\nStamp three times');
  // The projector window was not touched since it opened, so the edit must reach it by itself.
  await screen.getByText('Stamp three times').waitFor();
});
