/*
 * Runs one club session from the teacher's page and a projector popup in the same browser context,
 * block by block. The teacher's page sends the named window on and waits for an answer on the
 * `quorvel-screen` channel; the projector is then checked for that block. At the end the teacher's
 * page closes, and the projector has to return to the last block after a reload and a typed PIN.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { press, startClub, typePin } from './support/adult.ts';
import { newDevice } from './support/browser.ts';
import { createSession } from './support/club-day.ts';
import { host } from './support/own-host.ts';
import { showsBlock } from './support/remote.ts';

/** The teacher's window uses the open one again with another address, and hears when the move is stored. */
const sendToBlock = (page: Page, address: string) =>
  page.evaluate(
    to =>
      new Promise<void>(resolve => {
        // The listener stands before the window is sent on, so an early answer isn't missed. The
        // first message resolves the promise, whatever it says.
        const channel = new BroadcastChannel('quorvel-screen');
        channel.onmessage = () => resolve(channel.close());
        open(to, 'quorvel-big-screen');
      }),
    address,
  );

test('a session runs on the projector from its first block to its last, and outlasts a reload', async () => {
  const laptop = await newDevice({ viewport: { width: 1280, height: 720 } });
  // A club's first week is all assessments: this one is in its second.
  const page = await startClub(laptop, host.address, 8);
  await createSession(page);
  await press(page, 'Edit session');
  const [screen] = await Promise.all([
    page.waitForEvent('popup'),
    press(page, 'Run the session ↗'),
  ]);
  const crashes: Error[] = [];
  screen.on('pageerror', error => crashes.push(error));
  await showsBlock(screen, 1);
  await screen.keyboard.press('ArrowRight');
  await screen.getByRole('img', { name: /card 2 of/ }).waitFor();

  // The page itself gives the length of the loop. With 5 blocks, 2 to 5 are sent, as block 1 was
  // checked above.
  const blocks = Number(await screen.getByTestId('club-class-state').getAttribute('data-blocks'));
  for (let no = 2; no <= blocks; no += 1) {
    await sendToBlock(page, `${screen.url()}&block=${no}`);
    await showsBlock(screen, no);
    for (const key of ['ArrowRight', 'Space', 'ArrowLeft']) await screen.keyboard.press(key);
  }

  // Without the teacher's window nobody hands over the key.
  await page.close();
  await screen.reload();
  await typePin(screen);
  await showsBlock(screen, blocks);
  await screen.keyboard.press('Shift+Escape');
  await screen.getByRole('link', { name: 'Go to the Studio' }).click();
  await screen.getByRole('button', { name: 'New session' }).first().waitFor();
  // One page is left because the Studio link opened in the projector's own window.
  expect([crashes, laptop.pages().length]).toEqual([[], 1]);
});
