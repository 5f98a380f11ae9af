import { expect, test } from 'vitest';
import { fillInChild, rowOf } from './support/children.ts';
import { cutThePowerInAnEntry, openPage, page, restart, setUpClubWith } from './support/phone.ts';

// Newer versions of Chromium outlive this by themselves: to see it fail, run it in the one of `old-browser.mjs`.
test('a device that lost its power while it stored something keeps its club, then and later', async () => {
  await setUpClubWith('Ada');
  await cutThePowerInAnEntry();
  await openPage('/students/new');
  await fillInChild(page, 'Obi');
  await restart();
  await openPage('/students');
  await rowOf(page, 'Obi').waitFor();
  expect(await rowOf(page, 'Ada').count()).toBe(1);
});
