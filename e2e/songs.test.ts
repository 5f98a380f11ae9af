/*
 * Installs a song from a temporary folder that stands for a USB stick, plays it in a projector
 * window and removes it from the adult's window. The folder is made anew for each test and deleted
 * afterwards. The two windows share one device, so what one installs or removes has to show in the
 * other.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { encodeWav } from '../src/base/wav.ts';
import { aSongPack } from '../src/testing/media/song-packs.ts';
import { openPage, openWindow, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { host } from './support/own-host.ts';

let stick: string;

beforeEach(() => {
  stick = mkdtempSync(join(tmpdir(), 'lumbrel-songs-'));
});

afterEach(() => rmSync(stick, { recursive: true }));

test('a song from a USB stick plays on the projector, and is removed while that window is open', async () => {
  // The sound is silence, as a new Int16Array holds zeros: 18 seconds at 8000 samples each make
  // 144,000 samples, long enough for the jump to 6.7 below.
  const { files } = await aSongPack(['i'], () => encodeWav(new Int16Array(18 * 8000), 8000));
  for (const [name, content] of files) writeFileSync(join(stick, name), content);
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  const page = await startClub(laptop, host.address);
  await openPage(page, '/songs');
  await page.getByTestId('song-folder').setInputFiles(stick);
  await page.getByText('1 of 18 installed').waitFor();

  const screen = await openWindow(laptop, host.address);
  await openPage(screen, '/screen/club-preview?lesson=L02&level=B1&start=P3');
  await screen.getByTestId('journey-step-tab').getByText('Song').click();
  await screen.locator('[data-testid="journey-song-play"]:enabled').waitFor();
  await screen.keyboard.press('Space');
  // The third line is reached only by playing on after the jump.
  await screen.getByLabel('Song position').fill('6.7');
  await screen.locator('[data-part="highlight"] rect[y^="437"]').waitFor();

  await page.getByTestId('songs-remove').press('Enter');
  await page.getByTestId('songs-remove-yes').press('Enter');
  await page.getByText('0 of 18 installed').waitFor();
  // Leaving the song step and coming back makes the screen look again for the song, which is gone
  // by now.
  await screen.getByTestId('journey-step-tab').getByText('Gesture').click();
  await screen.getByTestId('journey-step-tab').getByText('Song').click();
  const step = screen.getByTestId('journey-song').getByRole('paragraph');
  expect(await step.textContent()).toBe('Install the songs in Teach › Songs to play “i” here.');
});
