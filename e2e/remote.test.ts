/*
 * Steers a big screen from a phone in three ways: through a helper on the laptop, through a popup
 * window that plays the phone, and through two codes passed between the devices. Each test gets
 * its own club wifi, which supplies the laptops and phones and is closed afterwards. A step on one
 * device is followed by a wait for its effect on the other, so losses, takeovers and new pairings
 * start from a known state.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { qrLinkImageUrl } from '../src/base/qr-picture.ts';
import { openPage, press, startClub, typePin } from './support/adult.ts';
import { type ClubWifi, startClubWifi } from './support/club-wifi.ts';
import { host } from './support/own-host.ts';
import {
  dialogCloses,
  openBigScreen,
  openOldWay,
  pairLink,
  pasteCode,
  phoneIs,
  showCode,
  showsCard,
} from './support/remote.ts';
import { fitCamera, holdUp } from './support/transfer.ts';

let wifi: ClubWifi;

beforeEach(async () => {
  wifi = await startClubWifi();
});

afterEach(() => wifi.close());

const says = (page: Page, words: string) => page.getByText(words).waitFor();

test('through the helper a phone steers the club screen, sleeps, and gives way to a second one', async () => {
  const screen = await openBigScreen(await wifi.newLaptop(), host.address, 'club');
  await press(screen, 'Pair a phone');
  const link = await pairLink(screen);
  const phone = await (await wifi.newPhone()).newPage();
  await phone.goto(link);
  await dialogCloses(screen);
  await press(phone, 'Next →');
  await showsCard(screen, 2);
  // A key on the laptop changes the screen and the phone has to show it: news travels from the
  // screen to the phone as well as back.
  await screen.keyboard.press('b');
  const eyesOnTeacher = phone.getByText('The big screen says “Eyes on teacher”.');
  await eyesOnTeacher.waitFor();
  await press(phone, 'Eyes B');
  // A press that is still on its way would get lost with the connection.
  await eyesOnTeacher.waitFor({ state: 'detached' });

  // A sleeping phone loses its connection, or its whole page.
  wifi.dropPhones();
  await says(phone, 'Reconnecting…');
  // This press follows right after the notice of the lost connection. The screen going from card 2
  // back to card 1 shows that it still got through.
  await press(phone, '← Back');
  await showsCard(screen, 1);
  await phone.reload();
  await press(phone, 'Next block ›');
  await says(phone, 'Block 2 of');

  // The native shell reaches the helper from the application's own page.
  const shell = await wifi.newPhone();
  // Init scripts run before the page's own, so this has to be in place before startClub opens the
  // application.
  await shell.addInitScript(() =>
    Object.assign(window, { Capacitor: { isNativePlatform: () => true } }),
  );
  await fitCamera(shell);
  const second = await startClub(shell, host.address);
  await openPage(second, '/phone/scan');
  // The link is the one that the first phone opened. Scanning it again therefore displaces that
  // phone, which is left with a notice and no button to steer by.
  await holdUp(second, qrLinkImageUrl(link));
  await says(second, 'Block 2 of');
  await says(phone, 'Another phone took over.');
  expect(await phone.getByRole('button').count()).toBe(0);
  await press(second, '‹ Previous block');
  await showsCard(screen, 1);

  await wifi.killHelper();
  await phoneIs(screen, 'LOST');
  // With the helper gone the laptop's own keys must go on working: card 1 becomes card 2.
  await screen.keyboard.press('ArrowRight');
  await showsCard(screen, 2);
  await wifi.restartHelper();
  await says(second, 'Scan the new code on the big screen.');
  await screen.getByTestId('phone-reconnect').click();
  // The displaced phone may return, but by a fresh link: the restarted helper sends the second
  // phone to a new code too.
  await phone.goto(await pairLink(screen));
  await press(phone, '← Back');
  await showsCard(screen, 1);
});

test('without the helper a small window plays the phone, and two codes pair a real one', async () => {
  await wifi.killHelper();
  const laptop = await wifi.newLaptop();
  const screen = await openBigScreen(laptop, host.address, 'club');
  await press(screen, 'Pair a phone');
  await says(screen, 'Start the connection helper on the laptop first.');
  // The wait for the popup starts together with the press; started afterwards, it could miss a
  // window that opens at once.
  const [demo] = await Promise.all([
    screen.waitForEvent('popup'),
    press(screen, 'Try a two-window demo'),
  ]);
  await dialogCloses(screen);
  await press(demo, 'Next →');
  await showsCard(screen, 2);
  await demo.reload();
  await press(demo, '← Back');
  await showsCard(screen, 1);

  await screen.getByTestId('live-block').click();
  await screen.getByText('More', { exact: true }).click();
  await press(screen, 'Disconnect the phone');
  await press(screen, 'Pair a phone');
  await screen.getByText('Old way: two codes, no helper').click();
  const phone = await startClub(await wifi.newPhone(), host.address);
  await openOldWay(phone);
  await pasteCode(screen, phone);
  await pasteCode(phone, screen);
  await dialogCloses(screen);
  // The demo window is still open, but its pairing was ended above, so 'Dark' must do nothing.
  // Waiting for the real phone's move to card 2 gives a stray press time to arrive before
  // data-black is read.
  await press(demo, 'Dark');
  await press(phone, 'Next →');
  await showsCard(screen, 2);
  expect(await screen.getByTestId('screen').getAttribute('data-black')).toBe('off');
});

test('two codes pair the lesson screen by camera, and a lost phone keeps its place', async () => {
  const devices = await Promise.all([wifi.newLaptop(), wifi.newPhone(), wifi.newPhone()]);
  await Promise.all(devices.map(fitCamera));
  const [screen, phone, stranger] = await Promise.all([
    openBigScreen(devices[0], host.address, 'lesson'),
    startClub(devices[1], host.address),
    startClub(devices[2], host.address),
  ]);
  await press(screen, 'Menu');
  await press(screen, 'Pair a phone');
  await openOldWay(phone);
  await showCode(screen, phone);
  // The pairing dialog is still open here. The phone later reads step 1 of the warm-up, so this
  // key must not have moved the lesson.
  await screen.keyboard.press('5');
  await showCode(phone, screen);
  await dialogCloses(screen);
  await says(phone, 'On the big screen: Warm-up, step 1 of');
  await phone.waitForURL(/#\/remote\?session=/);
  await phone.getByRole('button', { name: /^Question 2/ }).click();
  await screen.locator('[data-scene=MOD_GAME_QUIZ][data-step="1"]').waitFor();
  await phone.getByRole('tab', { name: 'Scores' }).click();
  await says(phone, 'This session is not on this device.');

  await holdUp(screen, '');
  // Reloading the phone's page ends its connection, which the screen has to notice and report.
  await phone.reload();
  await says(screen, 'Phone lost. Keys still work.');
  await press(screen, 'Reconnect');
  await openOldWay(stranger);
  await pasteCode(screen, stranger);
  await pasteCode(stranger, screen);
  // The screen keeps the place for the phone it lost: a complete exchange of codes with another
  // phone is refused.
  await says(screen, 'Use that phone, or wait and pair again.');

  // The reload locked the phone, so its PIN comes before the codes. The same exchange that failed
  // for the stranger now succeeds.
  await typePin(phone);
  await openOldWay(phone);
  await pasteCode(screen, phone);
  await pasteCode(phone, screen);
  await press(phone, '2 · Phonics');
  await screen.locator('[data-scene=MOD_PHONICS_BASE]').waitFor();
  expect(await stranger.getByTestId('remote-panel').getByText('On the big screen').count()).toBe(0);
});
