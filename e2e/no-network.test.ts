/*
 * Runs a club day from adding children to ending the session in a window opened without a network,
 * then reads a result in a second window. Each step waits for text on the page, so a screen that
 * needs the host would stop the test.
 */
import { test } from 'vitest';
import { goByMenu, goTo, openTab, openWindow, pressLink } from './support/adult.ts';
import { addChild, makeClass, rowOf } from './support/children.ts';
import { endSession, openClubDay } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { place, readWords, startBigAssessment, startPaperSheet } from './support/reading.ts';
import { openWithoutNetwork } from './support/without-network.ts';

test('from its second opening on a laptop needs no network for a whole club day', async () => {
  const page = await openWithoutNetwork();
  for (const child of ['Ada', 'Obi']) await addChild(page, child);
  await makeClass(page, 'Sunrise', ['Ada']);
  await openClubDay(page, 2);

  await place(page, 'Ada', readWords);
  await page.getByText('L2 · Words').waitFor();
  await startBigAssessment(page, 'Obi');
  // Obi has had no placement, so the big assessment sends the adult there first.
  await page.getByText('Placement first').waitFor();
  await startPaperSheet(page, 'Obi');
  await page.getByText('Tap each word or letter').waitFor();
  await goByMenu(page, 'To assess');
  await openTab(page, 'Big assessment');
  await pressLink(page, 'Big assessment results →');
  await page.getByText('No big assessment yet.').waitFor();
  await endSession(page);
  await goTo(page, 'Teach', 'Session review');
  await page.getByText('Ada · Placement L2').waitFor();
  await page.close();

  // The new window belongs to the same browser context, so it can show only what the closed one
  // had stored on the device.
  const nextDay = await openWindow(page.context(), host.address);
  await goTo(nextDay, 'Students');
  await rowOf(nextDay, 'Ada').getByText('Placement: L2').waitFor();
});
