import type { Page } from 'playwright-core';
import { goTo } from './adult.ts';

/** Copies this week's message for the first class and gives its link. */
export async function copyClassLink(page: Page): Promise<string> {
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  await goTo(page, 'Home Practice');
  await page.getByTestId('hp-copy').first().click();
  await page.getByText('✓ Copied').waitFor();
  const message = await page.evaluate(() => navigator.clipboard.readText());
  // While some permissions are granted all others are denied, also that to look for the helper.
  await page.context().clearPermissions();
  return message.split('\n').at(-1)!;
}

/** By keyboard: the buttons come up under the finger faster than a child would press them. */
export async function finishGate(page: Page, name: string): Promise<void> {
  await page.getByRole('heading', { name }).waitFor();
  for (let label = ''; !label.includes('✓'); ) {
    label = await page.getByTestId('home-next').innerText();
    await page.getByTestId('home-next').press('Enter');
  }
}
