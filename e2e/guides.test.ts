import { afterEach, beforeEach, expect, test } from 'vitest';
import { goTo, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { type Host, startHost } from './support/host.ts';
import { sheetsOf } from './support/paper.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

test('the guide and the handbook print on one sheet each, and help opens while locked', async () => {
  const page = await startClub(await newDevice(), host.address);
  async function expectOneSheet(words: RegExp): Promise<void> {
    await page.getByRole('button', { name: 'Print (one A4 page)' }).waitFor();
    const sheets = await sheetsOf(await page.pdf({ preferCSSPageSize: true }));
    expect(sheets).toEqual([{ paper: 'A4 portrait', text: expect.stringMatching(words) }]);
  }

  await goTo(page, 'Guide');
  // The guide's own page links to the handbook, too.
  await page.getByTestId('subtabs').getByRole('link', { name: 'MENTOR handbook' }).click();
  await expectOneSheet(/^MENTOR handbook .* at every session\.$/);

  await goTo(page, 'Dashboard');
  await press(page, 'Lock');
  await pressLink(page, 'Help: PINs, safety and forgotten PINs');
  await press(page, 'Forgot your PIN?');
  const heading = page.getByRole('heading', { name: 'Forgot your PIN?' });
  expect((await heading.boundingBox())?.y).toBeLessThan(200);
  await pressLink(page, 'Volunteer guide (one page)');
  await expectOneSheet(/^Zembri Lumbrel · Volunteer guide .* stay in the folder\.$/);
});

test('the ways that the guide names lead to the scores and, from the lock screen, to the remote', async () => {
  const page = await startClub(await newDevice(), host.address);
  await createSession(page);
  await pressLink(page, 'Run the session');
  // A new club's first day is for placements.
  await page.getByTestId('timeline-choice').selectOption('CLUB_120');
  await pressLink(page, 'Score children');
  await page.getByTestId('this-lesson').waitFor();

  await press(page, 'Lock');
  await pressLink(page, 'Phone remote');
  await page.getByText('Sign in to open Phone remote.').waitFor();
  await typePin(page);
  await page.getByText('Old way: no helper, two codes').waitFor();
});
