/*
 * Plays a scoring practice between two devices: the phone shows marks as a picture code, and the
 * laptop's camera reads it. Codes that do not belong are tried first, to see that they are refused
 * with a fitting message, then a real one and its correction.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { qrImageUrl, qrLinkImageUrl } from '../src/base/qr-picture.ts';
import { openPage, press, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';
import { fitCamera, holdUp } from './support/transfer.ts';

/**
 * Takes a picture of the code as the phone draws it, so the scan depends on what is really on the
 * display and not on the data behind it.
 */
async function codeOn(phone: Page): Promise<string> {
  const photo = await phone.getByTestId('irr-qr-image').screenshot();
  return `data:image/png;base64,${photo.toString('base64')}`;
}

test("a teacher's scores reach the lead's laptop through its camera", async () => {
  const withCamera = await newDevice();
  await fitCamera(withCamera);
  const [laptop, phone] = await Promise.all([
    startClub(withCamera, host.address),
    startClub(await newDevice({ viewport: { width: 360, height: 640 } }), host.address),
  ]);
  const scan = async (pictureUrl: string, answer: string) => {
    // The picture is in front of the camera before the scan starts.
    await holdUp(laptop, pictureUrl);
    await laptop.getByRole('button', { name: "Scan a teacher's code" }).press('Enter');
    await laptop.getByText(answer).waitFor();
  };
  const stopScanning = () => laptop.getByRole('button', { name: 'Stop scanning' }).press('Enter');

  await openPage(laptop, '/irr');
  await press(laptop, 'Start practice');
  const room = await laptop.getByTestId('irr-room-code').innerText();
  await scan(qrLinkImageUrl('https://example.org/menu'), 'That is not a Zembri Lumbrel code.');
  await stopScanning();
  await scan(qrImageUrl('QV1:5F6AE15E:1/1:EACF4A4A:WTL3QPKOM'), 'Code 1 did not read cleanly.');
  await stopScanning();

  // The room code read from the laptop ties the phone's marks to this practice.
  await openPage(phone, `/irr/score?room=${room}`);
  await phone.getByText('past', { exact: true }).click();
  await press(phone, 'Done');
  await scan(await codeOn(phone), 'Added: A1 · Ngozi.');

  await phone.getByRole('button', { name: 'Change my marks' }).press('Enter');
  await phone.getByText('mog', { exact: true }).click();
  await phone.getByRole('button', { name: 'Done' }).press('Enter');
  await scan(await codeOn(phone), 'Updated: A1 · Ngozi.');
  // The second code from the same teacher replaces the first: two scans, one card.
  expect(await laptop.getByTestId('irr-cards').getByRole('listitem').count()).toBe(1);
});
