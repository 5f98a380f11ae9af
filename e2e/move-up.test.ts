/*
 * Follows one child over three club weeks to show that an approved move takes effect on the date
 * of the next club day and not before. The helper walks through roster, profile, classes,
 * dashboard and huddle twice: right after the approval it expects the old class, a week later the
 * new one.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { goTo, openPage } from './support/adult.ts';
import { addChild, choose, rowOf } from './support/children.ts';
import { endSession, openClubDay } from './support/club-day.ts';
import { moveUp, place, readOnlyLetters, readWords } from './support/reading.ts';
import { startClubAt, weeksLater } from './support/saturdays.ts';

/** Every page names the child's class alike, and none asks for a move that was decided. */
async function isEverywhereIn(page: Page, child: string, name: string, level: string) {
  await goTo(page, 'Students');
  const row = rowOf(page, child);
  await row.getByText(name).waitFor();
  // A wait for "detached" passes at once on a row that is not drawn yet, so the wait for the class
  // name must come first. The count below does not wait at all.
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
  // This sentence names a fixed date and level, so it holds both before and after the change, but
  // for this one move alone.
  await page.getByText('Approved: moves to Fundamental 2 from Monday 18 Jan 2027.').waitFor();
}

test('an approved child changes its class on the next club day, on every page', async () => {
  const page = await startClubAt();
  for (const child of ['Ada', 'Obi']) await addChild(page, child);
  await openClubDay(page, 2);
  await place(page, 'Ada', readOnlyLetters);
  await place(page, 'Obi', readWords);
  await endSession(page);

  await weeksLater(page, 1);
  await openClubDay(page, 2);
  await place(page, 'Ada', readWords);
  await page.getByText('Next: the 30-second made-up word check.').waitFor();
  await moveUp(page, 'Ada');
  await isEverywhereIn(page, 'Ada', 'Sunrise', 'Fundamental 1');
  await endSession(page);

  await weeksLater(page, 1);
  // No club day is opened here: the date by itself has to bring the new class.
  await isEverywhereIn(page, 'Ada', 'Comets', 'Fundamental 2');
});
