/*
 * Runs a club session from adult windows while a projector window of the same device follows. The
 * first test moves the timeline from two windows at once, then through a lock and a reload, and
 * compares the block numbers on all sides. The second steers the lesson screen from the class page
 * and reads the position back there.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage, openWindow, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { showsBlock } from './support/remote.ts';

const isAtBlock = (adult: Page, no: number) => adult.getByText(`Block ${no} of 6`).waitFor();
/**
 * The selector matches an enabled button only, so the key press waits until the button can be
 * used.
 */
const pressId = (page: Page, testid: string) =>
  page.locator(`[data-testid=${testid}]:enabled`).press('Enter');

test('two adults run a session beside the projector; no move is lost to a lock or a reload', async () => {
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  const first = await startClub(laptop, host.address);
  await createSession(first);
  await pressLink(first, 'Run the session');
  await first.getByLabel('Timeline', { exact: true }).selectOption('CLUB_90');
  await first.getByText('Planned for 10:00–11:30.').waitFor();
  const [screen] = await Promise.all([
    first.waitForEvent('popup'),
    press(first, 'Open on big screen'),
  ]);
  await Promise.all([showsBlock(screen, 1), isAtBlock(first, 1)]);

  const second = await openWindow(laptop, host.address);
  await openPage(second, '/class');
  await isAtBlock(second, 1);
  const both = [first, second];
  // Both windows move on from block 1 at the same time. The two moves have to add up, 1 + 1 + 1 =
  // 3; if one overwrote the other, the screen would stay at block 2.
  await Promise.all(
    both.map(adult => adult.getByTestId('timeline-next-block').dispatchEvent('click')),
  );
  await Promise.all([showsBlock(screen, 3), ...both.map(adult => isAtBlock(adult, 3))]);

  await press(first, 'Lock');
  await typePin(first);
  await isAtBlock(first, 3);
  await first.getByRole('button', { name: 'Go here: block 5' }).press('Enter');
  await showsBlock(screen, 5);
  await second.reload();
  await typePin(second);
  await isAtBlock(second, 5);
  expect(await second.getByTestId('club-prompts').getAttribute('data-view')).toBe('QA');
});

test('the page steers the lesson screen', async () => {
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  const adult = await startClub(laptop, host.address);
  await createSession(adult);
  await openPage(adult, '/class');
  const screen = await openWindow(laptop, host.address);
  await openPage(screen, '/screen/lesson');
  await screen.getByText("Dez's mouth theatre").waitFor();
  await screen.keyboard.press('p');

  await adult.getByText('On the big screen: Warm-up, step 1').waitFor();
  await press(adult, '7 · Closing');
  // The jump to 'Closing' starts at step 1, so a single 'next' must bring the screen and the
  // adult's page to step 2.
  await pressId(adult, 'lesson-controls-next');
  await screen.getByRole('heading', { name: 'Our tree today' }).waitFor();
  await adult.getByText('On the big screen: Closing, step 2').waitFor();
  expect(await adult.getByTestId('timeline-goto').count()).toBe(0);
});
