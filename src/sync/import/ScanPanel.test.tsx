/*
 * Feeds real QR pictures to the scan source and follows the results until they are merged,
 * cancelled or refused. The tests look at two places: the list of packs in memory, which feeds the
 * banner, and the scanned packs kept on disk. Polling is started before each test, and each start
 * is paired with a stop when the test finishes.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { qrImageUrl } from '../../base/qr-picture.ts';
import { bundleQrChunks } from '../../data/sync/bundle-transfer.ts';
import { scannedPacks } from '../../data/sync/phones/scanned-packs.ts';
import { phonesBanner, setPhonePacks } from '../../shell/background/phones-banner.ts';
import { router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { show } from '../../testing/camera.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { lacks, press, says } from '../../testing/on-screen.ts';
import { handOver, signInAs } from '../../testing/sign-in.ts';
import { aBundle } from '../../testing/sync/states.ts';
import { startPhonePolling } from '../phones/phone-polling.ts';
import { ImportRoster } from './ImportRoster.tsx';

beforeEach(async () => {
  await signInAs('LEAD_TEACHER', 'ADMIN');
  await getStore().students.put(aChild());
  onTestFinished(startPhonePolling());
});

/** Shows a phone's codes until the page has read them all. */
async function scanCheckIn(shown = 'merge-preview', text = /Merge into this device/) {
  const held = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
  const results = aBundle({ class_sessions: [held] }, 'RESULTS_SUMMARY');
  const codes = await bundleQrChunks(results, aClub());
  // Waits for the count after each code but the last, so no code is taken away before it is read.
  // With three codes it waits for "Received 1 of 3" and "Received 2 of 3"; the third leads to the
  // expected end.
  for (const [index, code] of codes.entries()) {
    await show(qrImageUrl(code));
    if (index < codes.length - 1) {
      await expect
        .element(page.getByText(`Received ${index + 1} of ${codes.length}`))
        .toBeVisible();
    }
  }
  await says(shown, text);
}

function open(query: string): void {
  router.query = new URLSearchParams(query);
  mount(<ImportRoster />);
}

test('scanned results outlast a lock before they are merged', async () => {
  open('via=scan');
  await scanCheckIn();
  await handOver('LEAD_TEACHER');
  // A new page knows of them only from the disk.
  setPhonePacks([]);
  // The list in memory was just emptied, so a pack that shows up from here on has been read back
  // from storage.
  onTestFinished(startPhonePolling());
  router.query = new URLSearchParams();
  await says('import-packs-left', '1 pack from a phone. Not merged yet.');
  await page.getByTestId('import-packs-merge').click();
  await expect.poll(() => router.query.get('via')).toBe('phones');
  await press('Merge');
  await press('Merge into this device');
  await says('merge-saved', '1 session');
  expect(phonesBanner.count).toBe(0);
  // The merge must clear both places; a pack left on disk would be offered again later.
  expect(await scannedPacks()).toEqual([]);
});

test('scanned results that an adult cancels are gone', async () => {
  open('via=scan');
  await scanCheckIn();
  // Takes the last code out of the camera's sight; otherwise it would still be there to read when
  // cancelling returns to the scanner.
  await show(qrImageUrl('SOMETHING ELSE'));
  await press('Cancel');
  await lacks('merge-preview');
  expect(await scannedPacks()).toEqual([]);
});

test('on a volunteer’s phone, which no lead teacher unlocks, no results wait', async () => {
  // Kept before the spy replaces it, as the fake calls the real function and would otherwise call
  // itself. The query `all` matches on a screen, so the device passes for one with a coarse
  // pointer, while other queries get their true answer.
  const { matchMedia } = window;
  vi.spyOn(window, 'matchMedia').mockImplementation(query =>
    matchMedia(query === '(pointer: coarse)' ? 'all' : query),
  );
  onTestFinished(() => void vi.restoreAllMocks());
  await handOver('TEACHER', 'ADMIN');
  open('via=scan');
  await scanCheckIn('merge-not-allowed', /Only a lead teacher/);
  // These results cannot be merged by this adult, and they must not stay behind as a waiting pack
  // either.
  expect(phonesBanner.count).toBe(0);
});
