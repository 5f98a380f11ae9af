import type { Page } from 'playwright-core';
import { goByMenu, press, pressLink } from './adult.ts';
import { openNotesTab } from './class-notes.ts';
import { LAPTOP_ADDRESS } from './club-wifi.ts';
import { merge } from './transfer.ts';

/*
 * A phone's side of the club's Wi-Fi.
 */

/** From Import's first view: a phone without the club takes the laptop's list. */
export async function joinOverWifi(phone: Page, code: string): Promise<void> {
  await pressLink(phone, 'From the laptop');
  await phone.getByLabel('Helper address').fill(LAPTOP_ADDRESS);
  await press(phone, 'Get from laptop');
  await phone.getByLabel('Transfer code').fill(code);
  await press(phone, 'Open the file');
  await merge(phone);
}

/** Sends the phone's results and fetches the children's list. */
export async function pressSync(phone: Page): Promise<void> {
  await goByMenu(phone, 'Class notes');
  await openNotesTab(phone, 'Sync');
  await press(phone, 'Sync');
}

export async function isInStep(phone: Page): Promise<void> {
  await phone.getByText('Your notes are on the laptop.').waitFor();
  await phone.getByText(/^The children’s list is (updated|already up to date)\./).waitFor();
}
