/*
 * Checks the printed guides and the ways that lead through the lock screen. The first test prints
 * the handbook from the unlocked club and the volunteer guide from the locked one, each to exactly
 * one A4 sheet. The second follows the guide's route to the scores, then locks the club and
 * reaches the phone remote by way of the PIN.
 */
import { expect, test } from 'vitest';
import { goTo, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { sheetsOf } from './support/paper.ts';

test('the guide and the handbook print on one sheet each, and help opens while locked', async () => {
  const page = await startClub(await newDevice(), host.address);
  async function expectOneSheet(words: RegExp): Promise<void> {
    // The button shows that the page is drawn; a PDF made earlier could be empty or half filled.
    await page.getByRole('button', { name: 'Print (one A4 page)' }).waitFor();
    // `preferCSSPageSize` lets the page's own print size win over the paper size of the PDF call.
    // The patterns are anchored at both ends, so missing last words fail as well as a second
    // sheet.
    const sheets = await sheetsOf(await page.pdf({ preferCSSPageSize: true }));
    expect(sheets).toEqual([{ paper: 'A4 portrait', text: expect.stringMatching(words) }]);
  }

  await goTo(page, 'Guide', 'MENTOR handbook');
  await expectOneSheet(/^MENTOR handbook .* at every session\.$/);

  await goTo(page, 'Dashboard');
  await press(page, 'Lock');
  await pressLink(page, 'Help: PINs, safety and forgotten PINs');
  await press(page, 'Forgot your PIN?');
  const heading = page.getByRole('heading', { name: 'Forgot your PIN?' });
  // A small distance from the top shows that help opened at this answer, not at its beginning.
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
  // The lock screen keeps the chosen target, so the PIN leads straight to the remote and not to
  // the dashboard.
  await page.getByText('Sign in to open Phone remote.').waitFor();
  await typePin(page);
  await page.getByText('Old way: no helper, two codes').waitFor();
});
