/*
 * Follows two story files from the file picker to the class shelf with the network off, with one
 * of them read and approved on the way.
 */
import { expect, test } from 'vitest';
import { anEpub, aPdf, CREDIT_LINES } from '../src/testing/stories/book-files.ts';
import { goTo, pressLink } from './support/adult.ts';
import { openWithoutNetwork } from './support/without-network.ts';

test('without a network an EPUB and a PDF are added, and an approved one stands on the shelf', async () => {
  const page = await openWithoutNetwork();
  // The wait begins before the files are chosen, since a response that came earlier would go
  // unseen. It is awaited only after the import has reported its counts.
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
  // The font has to be answered even though there is no network.
  expect((await font).ok()).toBe(true);

  await pressLink(page, 'Review The Hen');
  await page.getByText('The hen is red.').waitFor();
  await page.getByRole('button', { name: 'Approve for class' }).press('Enter');
  await page.getByText('Approved for class by A1').waitFor();
  await page.goBack();
  await pressLink(page, 'Read with the class');
  await page.getByRole('img', { name: 'Cover of The Hen' }).waitFor();
});
