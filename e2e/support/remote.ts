import type { BrowserContext, Page } from 'playwright-core';
import { openPage, startClub } from './adult.ts';
import { createSession } from './club-day.ts';
import { holdUp } from './transfer.ts';

/*
 * A big screen, and phones that are paired with it.
 */

/** A laptop whose window shows today's session on that big screen. */
export async function openBigScreen(
  laptop: BrowserContext,
  address: string,
  kind: 'club' | 'lesson',
): Promise<Page> {
  // A club's first week is all assessments: this one is in its second.
  const page = await startClub(laptop, address, 8);
  await createSession(page);
  await openPage(page, `/screen/${kind}`);
  await page.getByTestId(kind).waitFor();
  return page;
}

export const phoneIs = (screen: Page, phase: string) =>
  screen.locator(`[data-testid=phone-state][data-phase=${phase}]`).waitFor({ state: 'attached' });

/** Shows the one device's code to the other's camera. */
export async function showCode(from: Page, to: Page): Promise<void> {
  const picture = await from.getByTestId('pair-code').locator('img').getAttribute('src');
  await holdUp(to, picture!);
}

export async function pasteCode(from: Page, to: Page): Promise<void> {
  const text = await from.getByTestId('pair-code-text').inputValue();
  const box = to.getByTestId('pair-paste');
  if (!(await box.isVisible())) await to.getByText('Camera not working?').click();
  await box.fill(text);
  await to.getByRole('button', { name: 'Use this code' }).press('Enter');
}

export async function openOldWay(phone: Page): Promise<void> {
  await openPage(phone, '/remote');
  await phone.getByText('Old way: no helper, two codes').click();
}

/** What the dialog's code holds. Phones reach the test's helper under the usual port. */
export const pairLink = async (screen: Page) =>
  (await screen.getByTestId('pair-url').innerText()).replace(/:\d+\//, ':8765/');

export const dialogCloses = (screen: Page) =>
  screen.getByTestId('screen-pair').waitFor({ state: 'hidden' });

export const showsCard = (screen: Page, no: number) =>
  screen.getByRole('img', { name: new RegExp(`card ${no} of`) }).waitFor();

/** Also waits until the start of the session is stored. */
export const showsBlock = (screen: Page, no: number) =>
  screen
    .locator(
      `[data-testid="club-class-state"][data-run="on"][data-saving="false"][data-block="${no}"]`,
    )
    .waitFor({ state: 'attached' });
