/*
 * Checks that a new club has sound without any recordings. A script put into each page before it
 * loads notes the type of every clip made from a blob that plays to its end, and expectClipAfter
 * reads that list after a press. Music plays in the first window while a second one goes through
 * the lesson, whose sounds must stop the music.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { openPage, openWindow, press, startClub } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { addChild } from './support/children.ts';
import { host } from './support/own-host.ts';

/**
 * Lives in the page, where noteEndedClips puts it. This line only lets the callbacks below
 * compile.
 */
declare const heard: string[];

/** Notes the type of each clip that has played to its end: a beep is a WAV file, what ships is Ogg. */
function noteEndedClips(): void {
  // The function runs inside the page, so it can use nothing from the test around it.
  const types: string[] = [];
  // The address of a blob does not tell its type, so the type is kept when the address is made.
  const typeOf = new Map<string, string>();
  const { createObjectURL } = URL;
  URL.createObjectURL = blob => {
    const address = createObjectURL(blob);
    typeOf.set(address, (blob as Blob).type);
    return address;
  };
  const { play } = HTMLAudioElement.prototype;
  HTMLAudioElement.prototype.play = function () {
    this.addEventListener('ended', () => types.push(typeOf.get(this.src)!));
    return play.call(this);
  };
  Object.assign(globalThis, { heard: types });
}

async function expectClipAfter(page: Page, act: () => Promise<void>): Promise<void> {
  // splice empties the very array that the listeners push to, so a clip from an earlier step is
  // not taken for this one.
  await page.evaluate(() => heard.splice(0));
  await act();
  await page.waitForFunction(() => heard.length > 0);
  expect(await page.evaluate(() => heard[0])).toBe('audio/ogg');
}

test('a new club hears music, a letter sound, words and a sound story without recording anything', async () => {
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  await laptop.addInitScript(noteEndedClips);
  const page = await startClub(laptop, host.address);
  await addChild(page, 'Ada Obi');
  await openPage(page, '/dashboard');
  await press(page, 'Play Come and Read');
  await page
    .getByTestId('dash-music-time')
    .getByText(/^0:0[1-9] \/ 1:26$/)
    .waitFor();

  const screen = await openWindow(laptop, host.address);
  await openPage(screen, '/screen/club-preview?lesson=L02&level=B1&start=P3');
  const step = (name: string) => screen.getByTestId('journey-step-tab').getByText(name).click();
  await step('Gesture');
  // A currentTime of 0 counts as false, so this waits until the video has really moved.
  await screen.waitForFunction(() => document.querySelector('video')?.currentTime);
  await expectClipAfter(screen, () => screen.getByTestId('wc-letter').click());
  // The music of the other window has made way for it.
  await page.getByRole('button', { name: 'Play Come and Read' }).waitFor();
  await expectClipAfter(screen, () => step('Segment'));
  await step('Story');
  await expectClipAfter(screen, () => screen.getByTestId('story-play').click());
});
