/*
 * Opens two windows in one browser context, so they share its storage, and lets them take turns on
 * the same data. First come attendance marks and the end of the session, then one child's
 * assessment that changes windows halfway.
 */
import { test } from 'vitest';
import { comeBackTo, goTo, openWindow, press, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild, choose } from './support/children.ts';
import { createSession, endSession, hasCounts, mark } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { finishParagraph, markWrong, showResult, startPlacement } from './support/reading.ts';

test('two windows work on one session and one child, and no mark or result is lost', async () => {
  const laptop = await newDevice();
  const first = await startClub(laptop, host.address);
  for (const child of ['Ada', 'Obi', 'Chidi', 'Eze']) await addChild(first, child);
  await createSession(first);
  const second = await openWindow(laptop, `${host.address}#/sessions`);
  await hasCounts(second, '4 not marked');

  // Each pair of marks is made at the same moment but for different children, so a window that
  // wrote back an old copy would lose the other's mark.
  await Promise.all([mark(first, 'Ada', 'Present'), mark(second, 'Chidi', 'Present')]);
  await Promise.all([mark(first, 'Obi', 'Present'), mark(second, 'Eze', 'Absent')]);
  // Ada and Obi were marked here; Chidi's mark from the other window may not show yet, so 2 and 3
  // both pass.
  await hasCounts(first, '[23] present');
  await comeBackTo(second);
  await hasCounts(second, '3 present', '1 absent');
  await endSession(second);
  await comeBackTo(first);
  await hasCounts(first, '3 present', '1 absent');
  await first.getByRole('button', { name: /✓ Ended/ }).waitFor();

  // A child is begun in one window and finished in the other.
  await startPlacement(first, 'Ada');
  await markWrong(first, 3);
  // The second window can only take over what is already stored.
  await first.getByText('Saved').waitFor();
  await comeBackTo(second);
  await goTo(second, 'Students');
  await choose(second, 'Ada', 'Placement');
  await second.getByText('Errors: 1').waitFor();
  await finishParagraph(second, 'Halting (word by word)');
  await press(second, 'Words done');
  await press(second, 'Practice done — start');
  await press(second, 'Made-up words done');
  await showResult(second);
  await second.getByText('First assessment: Ada joins Fundamental 2.').waitFor();

  await comeBackTo(first);
  await first.getByText('This assessment goes on in another window.').waitFor();
  await press(first, 'Go on here');
  await showResult(first);
  await first.getByText('L2 · Words').waitFor();
});
