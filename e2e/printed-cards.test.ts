/*
 * Prints each kit from a table of paths and checks the paper that comes out: nothing cut off, the
 * right number of sheets, the right format and words. The test runs twice, once on a device where
 * nobody has gone through the setup and once with an adult signed in, and both runs must give the
 * same result.
 */
import { expect, test } from 'vitest';
import { openPage, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';
import { printOut } from './support/paper.ts';

const KITS = [
  ['/print/cards', 'Placement cards', 10, 'A4 landscape', /Form [AB] · /],
  ['/print/sheet', 'Record sheets', 2, 'A4 portrait', /^Reading check .* Notes$/],
  ['/print/wave-cards', 'Big assessment cards', 21, 'A4 landscape', /Big form [123] · /],
  [
    '/print/wave-sheet',
    'Big assessment record sheets',
    3,
    'A4 portrait',
    /^Reading check .* Note$/,
  ],
  ['/print/skill-cards', 'Skill check cards', 28, 'A4 landscape', /Skill check · Form [A-D] · /],
] as const;

test.each([
  ['before the device is set up', false],
  ['for an adult who is signed in', true],
])('cards and record sheets print whole, one to a page, %s', async (_, isSignedIn) => {
  const device = await newDevice();
  const page = isSignedIn ? await startClub(device, host.address) : await device.newPage();
  if (!isSignedIn) await page.goto(host.address);

  for (const [path, title, count, paper, words] of KITS) {
    await openPage(page, path);
    await page.getByRole('heading', { name: title, exact: true }).waitFor();
    const { sheets, cut } = await printOut(page);
    expect(cut, path).toEqual([]);
    // The filled array checks number and content at once: '/print/sheet' needs exactly two
    // portrait sheets whose text matches, so a blank third one fails.
    expect(sheets, path).toEqual(Array(count).fill({ paper, text: expect.stringMatching(words) }));
  }
});
