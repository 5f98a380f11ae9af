/*
 * Tests the notes a teacher takes on a phone during class, in a club of 30 children. The first
 * test saves a note by touch, then asks for checks and works through them, in a row and from the
 * queue. The second gives a phone and a laptop the same club and carries new checks over by file
 * and by QR codes. joinClub sets up each device from a bundle, so no test has to type the children
 * in.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { localDate } from '../src/base/dates.ts';
import { aChild, aSession } from '../src/testing/club/club.ts';
import { aBundle } from '../src/testing/sync/states.ts';
import { openPage, press, pressLink } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { askForCheck, hasCheckWaiting, openNotesTab, queueRowOf } from './support/class-notes.ts';
import { host } from './support/own-host.ts';
import { childSaysYes, readOnlyLetters, showResult } from './support/reading.ts';
import { fitCamera, holdUp, joinByFile, merge, openFile, saveFile } from './support/transfer.ts';

/**
 * The height also sets the limit in thumb: a button must end at or above 640.
 */
const PHONE = { viewport: { width: 360, height: 640 }, hasTouch: true, isMobile: true };
/**
 * Three names plus 27 numbered ones make 30 children. The numbers start at 0, so the last is Obi
 * 26.
 */
const NAMES = ['Adaeze', 'Chidi', 'Emeka', ...Array.from({ length: 27 }, (_, i) => `Obi ${i}`)];

/** A device of a club with 30 children and today's session. */
async function joinClub(options: Parameters<typeof newDevice>[0] = {}): Promise<Page> {
  // Ids and codes depend only on the place in the list, from child-0 with ZLM-100 to child-29 with
  // ZLM-129. Two devices set up this way therefore hold the same children, and a note from one
  // finds its child on the other.
  const students = NAMES.map((display_name, i) =>
    aChild({ student_id: `child-${i}`, learner_code: `ZLM-${100 + i}`, display_name }),
  );
  const class_sessions = [aSession({ session_date: localDate() })];
  const device = await newDevice(options);
  await fitCamera(device);
  return joinByFile(device, host.address, aBundle({ students, class_sessions }));
}

/** Where the button is drawn: unlike `tap()`, a thumb scrolls nothing into view. */
async function thumb(page: Page, name: string): Promise<void> {
  const button = page.getByRole('button', { name, exact: true, disabled: false });
  const { x, y, width, height } = (await button.boundingBox())!;
  // A button at y 600 with a height of 48 ends at 648 and fails, as a thumb could not reach all of
  // it without scrolling.
  expect(y + height).toBeLessThanOrEqual(PHONE.viewport.height);
  const middle = { x: x + width / 2, y: y + height / 2 };
  // A note that has just come up leaves a quick press to the child below it.
  const takesPress = () =>
    button.evaluate((shown, { x, y }) => shown.contains(document.elementFromPoint(x, y)), middle);
  // Asks again until the topmost element at the middle is the button or a part of it, and only
  // then taps there.
  await expect.poll(takesPress).toBe(true);
  await page.touchscreen.tap(middle.x, middle.y);
}

async function place(page: Page, child: string): Promise<void> {
  await childSaysYes(page, child);
  await readOnlyLetters(page);
}

test('a note takes three taps, and noted children are placed in a row and from the queue', async () => {
  const phone = await joinClub(PHONE);
  await openPage(phone, '/teacher/live-log');
  await thumb(phone, 'Adaeze');
  await phone.getByText('Adaeze chosen').waitFor();
  await thumb(phone, 'Strong progress');
  await thumb(phone, 'Save to record');
  await phone.getByText('Saved for Adaeze.').waitFor();

  await askForCheck(phone, ['Obi 26'], 'Next week');
  const three = ['Emeka', 'Adaeze', 'Chidi'];
  await askForCheck(phone, three, 'Now (3 children, one after another)');
  // Each child is placed without opening the list in between, so the order here must be that of
  // the request.
  for (const child of three) await place(phone, child);
  // The last child looks on, and the queue says what was noted of the others.
  await press(phone, 'Show the queue');
  for (const child of three) await queueRowOf(phone, child, 'Done').waitFor();

  await phone.getByRole('link', { name: 'Start' }).press('Enter');
  await place(phone, 'Obi 26');
  await showResult(phone);
  await phone.getByText('First assessment: Obi 26 joins').waitFor();
  await phone.goBack();
  await queueRowOf(phone, 'Obi 26', 'Done').waitFor();
});

test('without Wi-Fi, notes reach the laptop as a file and as QR codes', async () => {
  // Each device joins on its own, and only the phone gets the small touch screen.
  const [phone, laptop] = await Promise.all([joinClub(PHONE), joinClub()]);
  const noteAndOpenSync = async (child: string) => {
    await openPage(phone, '/teacher/live-log');
    await askForCheck(phone, [child], 'Next week');
    await openNotesTab(phone, 'Sync');
    await phone.getByText('No Wi-Fi? QR codes or a file').click();
  };

  await noteAndOpenSync('Adaeze');
  await openPage(laptop, '/students');
  // Waits for the children to be there before the import page is opened.
  await laptop.getByTestId('roster-row').first().waitFor();
  await openPage(laptop, '/import');
  await openFile(laptop, await saveFile(phone, 'Save as a file'));
  await merge(laptop);
  await hasCheckWaiting(laptop, 'Adaeze');

  await noteAndOpenSync('Chidi');
  await press(phone, 'Show QR codes');
  await phone.getByTestId('qr-image').waitFor();
  await openPage(laptop, '/import');
  await pressLink(laptop, 'Scan QR codes');
  // The codes turn by themselves before the camera.
  const watchPhone = async () => {
    await holdUp(laptop, (await phone.getByTestId('qr-image').getAttribute('src'))!);
    return laptop.getByTestId('merge-preview').isVisible();
  };
  // Each try holds up the code shown at that moment, so codes can repeat or come in any order. It
  // goes on every 200 milliseconds until the laptop has enough for the preview.
  await expect.poll(watchPhone, { interval: 200 }).toBe(true);
  await merge(laptop);
  await hasCheckWaiting(laptop, 'Chidi');
});
