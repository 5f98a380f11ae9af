import type { Page } from 'playwright-core';
import { goTo, press } from './adult.ts';

/**
 * Makes a session, and gives its date. Its check-in then opens. The date that the dialog offers is a
 * Saturday's, and journeys run on any weekday.
 */
export async function createSession(
  page: Page,
  on: 'today' | 'as offered' | `${number}-${number}-${number}` = 'today',
): Promise<string> {
  await goTo(page, 'Teach', 'Sessions');
  await page.getByRole('button', { name: 'New session' }).first().click();
  const field = page.getByLabel('Date of the session');
  // Swedish dates are written as YYYY-MM-DD.
  const today = () => page.evaluate(() => new Date().toLocaleDateString('sv'));
  if (on !== 'as offered') await field.fill(on === 'today' ? await today() : on);
  const date = await field.inputValue();
  await press(page, 'Create session');
  await page.getByText(/^Created /).waitFor();
  // The page sets its address as the dialog closes, which would undo a step that came sooner.
  await field.waitFor({ state: 'detached' });
  return date;
}

export async function mark(page: Page, child: string, as: 'Present' | 'Absent'): Promise<void> {
  await page.getByRole('group', { name: child }).getByRole('button', { name: as }).click();
}

/** Waits until check-in shows such counts, such as "4 present", and has stored every mark. */
export async function hasCounts(page: Page, ...counts: string[]): Promise<void> {
  const shown = new RegExp([...counts, 'Saved'].join('.*'));
  await page.getByLabel('Check-in progress').filter({ hasText: shown }).waitFor();
}

/** Makes today's session, to which so many children come: all there are. */
export async function openClubDay(page: Page, children: number): Promise<void> {
  await createSession(page);
  await everyoneComes(page, children);
}

/** The check-in is open. */
export async function everyoneComes(page: Page, children: number): Promise<void> {
  await press(page, 'All present');
  await hasCounts(page, `${children} present`);
}

export async function endSession(page: Page): Promise<void> {
  await goTo(page, 'Teach', 'Sessions');
  await press(page, 'Edit session');
  await press(page, 'End session');
  await page.getByRole('dialog').getByText('✓ Ended').waitFor();
  await page.keyboard.press('Escape');
}
