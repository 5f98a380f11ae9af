import { afterEach, beforeEach, test } from 'vitest';
import { goTo, openWindow, press, pressLink, startClub } from './support/adult.ts';
import { newKeepingDevice } from './support/browser.ts';
import { addChild, makeClass, rowOf } from './support/children.ts';
import { createSession, endSession, hasCounts } from './support/club-day.ts';
import { type Host, startHost } from './support/host.ts';
import { isKept } from './support/kept.ts';
import {
  readWords,
  showResult,
  startBigAssessment,
  startPaperSheet,
  startPlacement,
} from './support/reading.ts';

let host: Host;

beforeEach(async () => {
  host = await startHost();
});

afterEach(() => host.close());

test('from its second opening on a laptop needs no network for a whole club day', async () => {
  const laptop = await newKeepingDevice({ viewport: { width: 1366, height: 768 } });
  const atHome = await startClub(laptop, host.address);
  await isKept(atHome);
  await atHome.close();
  host.isCut = () => true;

  const page = await openWindow(laptop, host.address);
  for (const child of ['Ada', 'Obi']) await addChild(page, child);
  await makeClass(page, 'Sunrise', ['Ada']);
  await createSession(page);
  await press(page, 'All present');
  await hasCounts(page, '2 present');

  await startPlacement(page, 'Ada');
  await readWords(page);
  await showResult(page);
  await page.getByText('L2 · Words').waitFor();
  await startBigAssessment(page, 'Obi');
  await page.getByText('Placement first').waitFor();
  await startPaperSheet(page, 'Obi');
  await page.getByText('Tap each word or letter').waitFor();
  await press(page, 'Menu');
  await pressLink(page, 'To assess');
  await pressLink(page, 'Big assessment');
  await pressLink(page, 'Big assessment results →');
  await page.getByText('No big assessment yet.').waitFor();
  await endSession(page);
  await goTo(page, 'Teach', 'Session review');
  await page.getByText('Ada · Placement L2').waitFor();
  await page.close();

  const nextDay = await openWindow(laptop, host.address);
  await goTo(nextDay, 'Students');
  await rowOf(nextDay, 'Ada').getByText('Placement: L2').waitFor();
});
