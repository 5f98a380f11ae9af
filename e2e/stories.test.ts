/*
 * Follows a built-in story from its review to the class reading and on to the questions. Pictures
 * are checked by their decoded width, and the clock is moved to set off the idle lock in the
 * middle of the story.
 */
import { expect, test } from 'vitest';
import { openPage, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';

test('a built-in story is approved and read, and the idle lock does not lose its page', async () => {
  const laptop = await newDevice();
  await laptop.clock.install();
  const page = await startClub(laptop, host.address);
  await openPage(page, '/story?id=gdl-2002-my-red-ball');
  await pressLink(page, 'Review it now');
  await press(page, 'Approve for class');
  await page.getByRole('link', { name: 'Read it with the class →' }).press('Enter');

  await page.getByText(/^Readable after SA-/).waitFor();
  const cover = page.getByRole('img', { name: 'Cover of Obi’s Big Kick' });
  // An image that has not loaded reports a width of 0, so decode() is awaited before the width is
  // read.
  const widthOf = (picture: HTMLImageElement) => picture.decode().then(() => picture.naturalWidth);
  expect(await cover.evaluate(widthOf)).toBe(800);
  await press(page, 'Next: Read →');
  await page.getByText('Page 1 of 16').waitFor();
  await page.keyboard.press('ArrowRight');
  await page.getByText('This is a big kick!').waitFor();
  // This story's page pictures come from its pages.json.
  expect(await page.locator('img[src^="data:image/webp"]').evaluate(widthOf)).toBe(800);

  // Eleven minutes without a touch bring up the lock. After the PIN the story must still be at
  // page 2, where the arrow key had led.
  await page.clock.fastForward('11:00');
  await typePin(page);
  await page.getByText('Page 2 of 16').waitFor();
  // By key: under the test's clock, a second click on the same spot counts as a double press.
  await page.getByRole('button', { name: 'Next: Review →' }).press('Enter');
  await page.getByText('Which animal butts the ball?').waitFor();
});
