/*
 * Walks through the lessons map by season, level and lesson, then opens a story in the large
 * preview. The choices are read back from the address and have to outlast a visit to another page.
 * The preview runs in a frame inside a dialog, so the last part is about which of the two a key
 * reaches.
 */
import { expect, test } from 'vitest';
import { goTo, openPage } from './support/adult.ts';
import { startClubAt } from './support/saturdays.ts';

test('a volunteer reads lessons of two seasons on the map and tries one on the big screen', async () => {
  const page = await startClubAt();
  const tab = (name: RegExp) => page.getByRole('button', { name }).first();
  const address = () => new URL(page.url()).hash;
  const entries = () => page.evaluate(() => history.length);
  await goTo(page, 'Teach', 'Lessons');
  await tab(/^Fundamental 1 Now SA-F1-L01/).waitFor();
  await page.getByText('s · 1 Story — Space plays and pauses the story').waitFor();
  // The length of the history is compared after all the choices. It must not grow, or Back would
  // step through every tab before leaving the map.
  const before = await entries();

  await tab(/^SA-F1-L03/).click();
  await tab(/^Season B/).click();
  await page.getByText('This week uses Season A.').waitFor();
  await tab(/^Intermediate —/).click();
  await page.getByTestId('map-cards').waitFor();
  expect(address()).toBe('#/curriculum?lesson=L03&level=INT&season=B');
  const card = page.getByTestId('map-cards').getByRole('link').first();
  expect(await card.getAttribute('href')).toMatch(/^#\/club\/cards\?card=INT-B\d+&week=15$/);
  await tab(/^Season A/).click();
  await tab(/^Intermediate Now/).waitFor();
  // The season is in the address only when it differs from the current one: `season=B` above,
  // nothing for Season A.
  expect(address()).toBe('#/curriculum?lesson=L03&level=INT');
  expect(await entries()).toBe(before);

  await openPage(page, '/help');
  await page.getByTestId('map-detail').waitFor({ state: 'detached' });
  // Opened without a lesson or level in its address, the map still has to come back to
  // Intermediate.
  await openPage(page, '/curriculum');
  await page.getByRole('button', { name: /^Intermediate Now/, pressed: true }).waitFor();
  await tab(/^Shared/).click();
  await page.getByTestId('story-picture').first().waitFor();

  await page.getByTestId('preview-open').click();
  const large = page.getByRole('dialog', { name: 'Big screen preview: Story A1' });
  const screen = page.frameLocator('[data-testid=preview-large-frame]');
  await screen.locator('[data-quiet=off]').waitFor();
  // Until the frame has the focus, a key would go to the page around it.
  await page.waitForFunction(() => document.activeElement?.tagName === 'IFRAME');
  await page.keyboard.press('b');
  await screen.locator('[data-quiet=on], [data-black=on]').first().waitFor({ state: 'attached' });
  // The first Escape only brings the screen back and leaves the dialog open; the second one closes
  // it.
  await page.keyboard.press('Escape');
  await screen.locator('[data-quiet=on], [data-black=on]').first().waitFor({ state: 'detached' });
  expect(await large.isVisible()).toBe(true);
  await page.keyboard.press('Escape');
  await large.waitFor({ state: 'detached' });
});
