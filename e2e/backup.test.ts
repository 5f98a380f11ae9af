/*
 * Moves the records of a club between devices and checks that they arrive whole. The first test
 * damages a laptop's data, erases it and restores it from the backup on a stick, then compares all
 * records with a copy taken before the damage. The second sends a club from a laptop to two
 * phones, by QR codes and by file, and brings results back. Both read the transfer code early,
 * because the receiving side needs it to open a file from the laptop.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seededRandom, seededShuffle } from '../src/base/seeded-random.ts';
import { goTo, openPage, openTab, press, pressLink, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild, makeClass, rowOf } from './support/children.ts';
import { createSession, endSession, hasCounts, mark } from './support/club-day.ts';
import { damageRow } from './support/damage.ts';
import { host } from './support/own-host.ts';
import {
  allRecords,
  confirmErase,
  filesOnStick,
  fitCamera,
  holdUp,
  merge,
  openFile,
  plugInStick,
  readTransferCode,
  saveFile,
  setUpToJoin,
} from './support/transfer.ts';

/**
 * The camera is fitted before the page opens, and the phone is left at the point where it can
 * receive a club.
 */
async function newPhone(): Promise<Page> {
  const phone = await newDevice();
  await fitCamera(phone);
  const page = await phone.newPage();
  await page.goto(host.address);
  await setUpToJoin(page);
  return page;
}

test('a laptop whose club record is damaged is erased, and its last backup brings every record back', async () => {
  const laptop = await newDevice();
  await plugInStick(laptop);
  const page = await startClub(laptop, host.address);
  // Read while the club can still be opened, since the laptop is erased before the backup asks for
  // the code.
  const code = await readTransferCode(page);
  await openTab(page, 'Backup');
  await press(page, 'Choose folder');
  await page.getByText('No backup saved yet.').waitFor();
  await addChild(page, 'Adaeze');
  await addChild(page, 'Chidi');
  await makeClass(page, 'Sunbirds', ['Adaeze']);
  await createSession(page);
  await mark(page, 'Adaeze', 'Present');
  await mark(page, 'Chidi', 'Absent');
  await hasCounts(page, '1 present', '1 absent');
  await endSession(page);
  const before = await allRecords(page);
  // Without this wait the damage could come before a backup is on the stick.
  await page.getByText('Last backup:').waitFor();

  await damageRow(page, 'cohorts');
  await page.reload();
  await typePin(page);
  await page.getByLabel('I have a backup and the transfer code').check();
  await confirmErase(page);
  await setUpToJoin(page);
  const [backup, ...others] = await filesOnStick(page);
  // A single file is expected, so there is no doubt which backup is opened.
  expect(others).toEqual([]);
  await openFile(page, backup!, code);
  await merge(page);

  expect(before.students).toHaveLength(2);
  expect(await allRecords(page)).toEqual(before);
});

test('one phone joins by QR codes of which it misses a third, another by a file, and sends results back', async () => {
  const laptop = await startClub(await newDevice(), host.address);
  for (const name of ['Adaeze', 'Chidi', 'Ifeoma', 'Obinna']) await addChild(laptop, name);
  await createSession(laptop);
  const code = await readTransferCode(laptop);
  await press(laptop, 'Show QR codes');
  await laptop.getByLabel('Turn every 1.5 seconds').uncheck();
  // The total is the last word of the counter, and the turning was stopped above so that only the
  // Next button changes the picture.
  const count = Number((await laptop.getByTestId('qr-counter').innerText()).split(' ').pop());
  expect(count).toBeGreaterThan(2);
  const pictures = new Map<number, string>();
  // The map is keyed by the code's own number, so a picture seen twice is counted once and the
  // loop ends when each code has been kept.
  while (pictures.size < count) {
    const picture = laptop.getByTestId('qr-image');
    const number = Number(await picture.getAttribute('data-index'));
    pictures.set(number, (await picture.getAttribute('src'))!);
    await laptop.getByRole('button', { name: 'Next' }).press('Enter');
  }

  const scanner = await newPhone();
  await pressLink(scanner, 'Scan QR codes');
  const numbers = seededShuffle([...pictures.keys()], seededRandom(3));
  // splice takes the codes out of numbers, so the two lists share none. Of 7 codes, 3 are held
  // back and 4 are scanned first. The fixed seed gives the same choice on each run.
  const missed = numbers.splice(0, Math.ceil(count / 3));
  const scan = async (number: number) => {
    await holdUp(scanner, pictures.get(number)!);
    const isRead = scanner.getByText(`Got code ${number}.`);
    // The code that completes the set may bring up the preview in place of this message, so either
    // one ends the wait.
    await isRead.or(scanner.getByTestId('merge-preview')).waitFor();
  };
  for (const number of numbers) await scan(number);
  const missing = await scanner.getByLabel(/^Code \d+$/).allInnerTexts();
  // The codes held back are in shuffled order, and a sort without a comparison would put 10 before
  // 2.
  expect(missing.map(Number)).toEqual([...missed].sort((a, b) => a - b));
  for (const number of missed) await scan(number);
  await merge(scanner);
  await pressLink(scanner, 'Children');
  await rowOf(scanner, 'Chidi').waitFor();

  await press(laptop, 'The other device has them all');
  await laptop.getByRole('heading', { name: 'Sent' }).waitFor();
  await laptop.getByRole('button', { name: 'Send something else' }).press('Enter');
  const phone = await newPhone();
  await openFile(phone, await saveFile(laptop, 'Save as a file'), code);
  await merge(phone);
  await openPage(phone, '/phone/checkin');
  await mark(phone, 'Adaeze', 'Present');
  await hasCounts(phone, '1 present');
  await goTo(phone, 'Data', 'Export');
  await phone.getByText('Less used').click();
  await phone.getByLabel('Results').check();
  await openTab(laptop, 'Import');
  // Results going back are opened without the transfer code, unlike the club file above.
  await openFile(laptop, await saveFile(phone, 'Save as a file'));
  await merge(laptop);
  await openPage(laptop, '/phone/checkin');
  await laptop.getByLabel('Check-in progress').filter({ hasText: '1 present' }).waitFor();
});
