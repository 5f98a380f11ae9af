/*
 * Keeps two windows of one laptop open on the same children and changes them in the first while
 * the second shows the old state. The second window then acts on what it still shows, and both are
 * reloaded to compare what was stored. A change from the old view may neither undo a newer one nor
 * bring back a deleted child.
 */
import { expect, test } from 'vitest';
import { openPage, openWindow, press, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild, choose, makeClass, rowOf } from './support/children.ts';
import { host } from './support/own-host.ts';

test('two windows change the same children, and nothing comes back or is lost', async () => {
  const laptop = await newDevice();
  const first = await startClub(laptop, host.address);
  for (const name of ['Ada', 'Obi', 'Eze']) await addChild(first, name);
  await makeClass(first, 'Sunrise', []);

  const second = await openWindow(laptop, `${host.address}#/students`);
  // Makes sure the second window has loaded the children before the first changes them.
  await rowOf(second, 'Eze').waitFor();

  // The second window still shows the children as they were.
  await openPage(first, '/students');
  await choose(first, 'Ada', 'Move to class…');
  await first.getByRole('radio', { name: 'Sunrise' }).check();
  await press(first, 'Move');
  await first.getByText('Ada moved to Sunrise.').waitFor();
  await openPage(first, '/students');
  await choose(first, 'Obi', 'Mark as alumni');
  await first.getByText('Obi is marked as alumni.').waitFor();
  await choose(first, 'Eze', 'View profile');
  await press(first, 'Delete this child');
  await typePin(first);
  await press(first, 'Yes, delete Eze');
  await first.getByText('The child and their records were deleted from this device.').waitFor();

  // Pausing Ada from the old view must change her status alone. Below she has to be both in
  // Sunrise and paused.
  await choose(second, 'Ada', 'Pause');
  await second.getByText('Ada is paused').waitFor();
  await choose(second, 'Eze', 'Pause');
  await second.getByText('Eze is no longer on this device').waitFor();

  for (const page of [first, second]) {
    await page.reload();
    await typePin(page);
    await page.getByTestId('roster-status').selectOption('ALL');
    await rowOf(page, 'Ada').getByText('Sunrise').waitFor();
    await rowOf(page, 'Ada').getByText('Paused').waitFor();
    await rowOf(page, 'Obi').getByText('Alumni').waitFor();
    // Three children were added and Eze was deleted, so two rows remain.
    expect(await page.getByTestId('roster-row').count()).toBe(2);
  }
});
