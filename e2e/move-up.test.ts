import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { goTo, openPage, press, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild, choose, rowOf } from './support/children.ts';
import { createSession, endSession, hasCounts } from './support/club-day.ts';
import { type Host, startHost } from './support/host.ts';
import {
  moveUp,
  readOnlyLetters,
  readWords,
  showResult,
  startPlacement,
} from './support/reading.ts';

const A_WEEK = 7 * 24 * 60 * 60 * 1000;

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

/** Every page names the child's class alike, and none asks for a move that was decided. */
async function isEverywhereIn(page: Page, child: string, name: string, level: string) {
  await goTo(page, 'Students');
  const row = rowOf(page, child);
  await row.getByText(name).waitFor();
  await row.getByRole('button', { name: /^Ready/ }).waitFor({ state: 'detached' });
  expect(await row.getByTestId('roster-hint').count()).toBe(0);

  await choose(page, child, 'View profile');
  await page.getByText(level, { exact: true }).first().waitFor();
  await page.getByText(name).first().waitFor();

  await goTo(page, 'Classes', 'Overview');
  await page.getByTestId('class-tab').filter({ hasText: name }).click();
  await page.getByTestId('attendance-row').filter({ hasText: child }).waitFor();

  await goTo(page, 'Dashboard');
  await page.getByRole('heading', { name: 'To do' }).waitFor();
  await page.getByTestId('dash-todo-title').filter({ hasText: 'Move up?' }).waitFor({
    state: 'detached',
  });

  await openPage(page, '/huddle');
  await page.getByText('Approved: moves to Fundamental 2 from Monday 18 Jan 2027.').waitFor();
}

test('an approved child is in its old class until the next club day, and then in the new one, on every page', async () => {
  const laptop = await newDevice({ viewport: { width: 1366, height: 768 } });
  await laptop.clock.install({ time: new Date('2027-01-09T09:00:00') });
  const page = await startClub(laptop, host.address);
  for (const child of ['Ada', 'Obi']) await addChild(page, child);
  await createSession(page);
  await press(page, 'All present');
  await hasCounts(page, '2 present');
  await startPlacement(page, 'Ada');
  await readOnlyLetters(page);
  await showResult(page);
  await startPlacement(page, 'Obi');
  await readWords(page);
  await showResult(page);
  await endSession(page);

  await page.clock.fastForward(A_WEEK);
  await typePin(page);
  await createSession(page);
  await press(page, 'All present');
  await hasCounts(page, '2 present');
  await startPlacement(page, 'Ada');
  await readWords(page);
  await showResult(page);
  await page.getByText('Next: the 30-second made-up word check.').waitFor();
  await moveUp(page, 'Ada');
  await isEverywhereIn(page, 'Ada', 'Sunrise', 'Fundamental 1');
  await endSession(page);

  await page.clock.fastForward(A_WEEK);
  await typePin(page);
  await isEverywhereIn(page, 'Ada', 'Comets', 'Fundamental 2');
});
