import { readFile } from 'node:fs/promises';
import type { BrowserContext, Page } from 'playwright-core';
import { encryptBundleFile } from '../../src/data/sync/bundle-transfer.ts';
import { backupsToDelete } from '../../src/rules/sync/backup/backup-names.ts';
import type { SyncBundle } from '../../src/rules/sync/bundle/sync-bundle.ts';
import { aClub } from '../../src/testing/club/club.ts';
import { goTo, type Owner, press, pressLink, setUpDevice, typePin } from './adult.ts';

/*
 * How records get from one device to another: files, a USB stick and a camera.
 */

export interface SavedFile {
  name: string;
  text: string;
}

/** Presses a button that saves a file. */
export async function saveFile(page: Page, button: string): Promise<SavedFile> {
  const [download] = await Promise.all([page.waitForEvent('download'), press(page, button)]);
  return {
    name: download.suggestedFilename(),
    text: await readFile(await download.path(), 'utf8'),
  };
}

export async function readTransferCode(page: Page): Promise<string> {
  await goTo(page, 'Data', 'Export');
  return page.getByTestId('export-transfer-secret').innerText();
}

/** Sets a device up without a club of its own; Import is open afterwards. */
export async function setUpToJoin(page: Page, owner?: Owner): Promise<void> {
  await setUpDevice(page, owner);
  await press(page, 'Import the list from another device');
}

/** From Import's first view to the preview. A device that has the club needs no code. */
export async function openFile(page: Page, { name, text }: SavedFile, code?: string) {
  await pressLink(page, 'Open a file (.qvb)');
  const file = { name, mimeType: 'application/octet-stream', buffer: Buffer.from(text) };
  await page.getByLabel('Pick the file (.qvb)').setInputFiles(file);
  if (code === undefined) return;
  await page.getByLabel('Transfer code').fill(code);
  await press(page, 'Open the file');
}

/** Gives a new device the club that a bundle holds; `aClub` has its transfer code. */
export async function joinByFile(
  device: BrowserContext,
  address: string,
  bundle: SyncBundle,
): Promise<Page> {
  const code = aClub().transfer_secret;
  const file = await encryptBundleFile(bundle, code);
  const page = await device.newPage();
  await page.goto(address);
  await setUpToJoin(page);
  await openFile(page, { name: file.name, text: await file.text() }, code);
  await merge(page);
  return page;
}

export async function merge(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Merge into this device' }).press('Enter');
  await page.getByRole('heading', { name: 'Merged' }).waitFor();
}

/** Every record of the club, as the plain export gives them. */
export async function allRecords(page: Page): Promise<Record<string, unknown>> {
  await goTo(page, 'Data', 'Backup');
  await page.getByText('More', { exact: true }).click();
  await press(page, 'Export as plain .json');
  const { text } = await saveFile(page, 'Yes, save the plain .json');
  const { created_at, from_device, ...records } = JSON.parse(text);
  return records;
}

/** From the warning of what would be lost to the setup. */
export async function confirmErase(page: Page): Promise<void> {
  await press(page, 'Continue');
  await typePin(page);
  await press(page, 'Yes, erase everything');
}

/** No test can work the system's folder picker: it answers with a real folder of the browser's own. */
export const plugInStick = (device: BrowserContext) =>
  device.addInitScript(() => {
    const showDirectoryPicker = async () =>
      (await navigator.storage.getDirectory()).getDirectoryHandle('STICK', { create: true });
    Object.assign(window, { showDirectoryPicker });
  });

export const filesOnStick = (page: Page): Promise<SavedFile[]> =>
  page.evaluate(async () => {
    const stick = await (await navigator.storage.getDirectory()).getDirectoryHandle('STICK');
    const files = [];
    for await (const name of stick.keys()) {
      const file = await (await stick.getFileHandle(name)).getFile();
      files.push({ name, text: await file.text() });
    }
    return files;
  });

/** The finished backups of that day on the stick, the newest first. */
export async function backupsOf(page: Page, date: string): Promise<SavedFile[]> {
  const files = (await filesOnStick(page)).filter(({ name, text }) => name.includes(date) && text);
  const names = backupsToDelete(
    files.map(({ name }) => name),
    0,
  );
  return names.map(name => files.find(file => file.name === name)!);
}

/** Gives the device a camera that sees what `holdUp` shows it. */
export const fitCamera = (device: BrowserContext) =>
  device.addInitScript(() => {
    // Pages over plain http, as the helper's are, have no camera.
    if (!navigator.mediaDevices) return;
    const picture = new Image();
    Object.assign(window, { pictureBeforeCamera: picture });
    navigator.mediaDevices.getUserMedia = async () => {
      const canvas = Object.assign(document.createElement('canvas'), { width: 640, height: 640 });
      const surface = canvas.getContext('2d')!;
      // A still canvas sends no pictures.
      setInterval(() => {
        surface.fillStyle = '#b9b2a4';
        surface.fillRect(0, 0, 640, 640);
        surface.drawImage(picture, 70, 60, 500, 500);
      }, 100);
      return canvas.captureStream(10);
    };
  });

export const holdUp = (page: Page, pictureUrl: string) =>
  page.evaluate(url => {
    (window as unknown as { pictureBeforeCamera: HTMLImageElement }).pictureBeforeCamera.src = url;
  }, pictureUrl);
