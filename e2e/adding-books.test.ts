import { afterEach, beforeEach, expect, test } from 'vitest';
import { anEpub, aPdf, CREDIT_LINES } from '../src/testing/stories/book-files.ts';
import { goTo, openWindow, pressLink, startClub } from './support/adult.ts';
import { newKeepingDevice } from './support/browser.ts';
import { type Host, startHost } from './support/host.ts';
import { isKept } from './support/kept.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

test('without a network an EPUB and a PDF are added, and an approved one stands on the shelf', async () => {
  const laptop = await newKeepingDevice({ viewport: { width: 1366, height: 768 } });
  const atHome = await startClub(laptop, host.address);
  await isKept(atHome);
  await atHome.close();
  host.isCut = () => true;

  const page = await openWindow(laptop, host.address);
  const font = page.waitForResponse(/LiberationSans-Regular/);
  await goTo(page, 'Teach', 'Stories');
  const pdf = aPdf([['The Hen'], ['The hen is red.'], CREDIT_LINES]);
  await page.getByTestId('storypack-files').setInputFiles([
    { name: 'goat.epub', mimeType: '', buffer: Buffer.from(anEpub()) },
    { name: 'hen.pdf', mimeType: '', buffer: Buffer.from(pdf) },
  ]);
  await page
    .getByText('Added 2 stories, replaced 0, 0 already added, 0 could not be added.')
    .waitFor();
  expect((await font).ok()).toBe(true);

  await pressLink(page, 'Review The Hen');
  await page.getByText('The hen is red.').waitFor();
  await page.getByRole('button', { name: 'Approve for class' }).press('Enter');
  await page.getByText('Approved for class by A1').waitFor();
  await page.goBack();
  await pressLink(page, 'Read with the class');
  await page.getByRole('img', { name: 'Cover of The Hen' }).waitFor();
});
