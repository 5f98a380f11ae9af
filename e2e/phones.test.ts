/*
 * Runs phones and a laptop as separate browser contexts around a connection helper, and checks
 * what crosses between them: the children's list one way, check-ins and notes the other, and the
 * messages of the remote page. Each test gets its own helper in `wifi`. A phone first joins by
 * link or by file, which gives it the club, and can sync after that. Some tests let the laptop's
 * pages do the offering; others post packs with `askAsLaptop` and read the inbox directly. Helper
 * restarts, lost messages and a full inbox are brought about on purpose.
 */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import type { BrowserContext, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { localDate } from '../src/base/dates.ts';
import { packTextOf } from '../src/data/devices/pack-file.ts';
import { encryptBundleFile, openBundleFile } from '../src/data/sync/bundle-transfer.ts';
import { roomLink } from '../src/rules/devices/helper/phone-links.ts';
import { decodePackText } from '../src/rules/devices/packs/pack-text.ts';
import { helperSocketUrl } from '../src/rules/devices/remote/relay.ts';
import { formatSessionDate } from '../src/rules/model/session-label.ts';
import { aNote } from '../src/testing/assessment/class-notes.ts';
import { aChild, aClub, aSession } from '../src/testing/club/club.ts';
import { aBundle } from '../src/testing/sync/states.ts';
import { goTo, openPage, press, pressLink, startClub } from './support/adult.ts';
import { addChild, fillInChild, rowOf } from './support/children.ts';
import { askForCheck, hasCheckWaiting, openNotesTab } from './support/class-notes.ts';
import { createSession, hasCounts, mark } from './support/club-day.ts';
import {
  allPacksTaken,
  type ClubWifi,
  LAPTOP_ADDRESS,
  offersList,
  offersSession,
  packsWaiting,
  startClubWifi,
} from './support/club-wifi.ts';
import { host } from './support/own-host.ts';
import { isInStep } from './support/sync.ts';
import { joinByFile, merge, readTransferCode, setUpToJoin } from './support/transfer.ts';

/**
 * Replaced before each test, so packs and rooms of one test do not reach the next.
 */
let wifi: ClubWifi;

beforeEach(async () => {
  wifi = await startClubWifi();
});

// Handing back the promise makes Vitest wait until the helper has closed before it starts another.
afterEach(() => wifi.close());

/** The link that the laptop shows brings its address, and so the list, to a new phone. */
async function joinByLink(code: string): Promise<Page> {
  const page = await (await wifi.newPhone()).newPage();
  await page.goto(`${host.address}#/teacher/sync?helper=${encodeURIComponent(LAPTOP_ADDRESS)}`);
  // The pattern ends right after the path, so this waits until the app has taken the helper's
  // address out of its own address.
  await page.waitForURL(/#\/teacher\/sync$/);
  await setUpToJoin(page);
  await pressLink(page, 'From the laptop');
  await press(page, 'Get from laptop');
  await page.getByLabel('Transfer code').fill(code);
  await press(page, 'Open the file');
  await merge(page);
  return page;
}

/** Leaves a list on the helper, as the laptop does, and gives what stands there. */
async function offerList(fields: Parameters<typeof aBundle>[0]): Promise<string> {
  // Encrypted with the secret of the club that `aClub` builds. A phone can open it if it joined
  // with a bundle of that club, as `joinByFile` does with `held`.
  const file = await encryptBundleFile(aBundle(fields, 'ROSTER'), aClub().transfer_secret);
  const body = await packTextOf(file);
  const headers = { 'Content-Type': 'text/plain', 'X-Pack-Id': 'laptop-roster' };
  await wifi.askAsLaptop('/api/outbox', { method: 'POST', headers, body });
  return body;
}

async function syncByAddress(page: Page): Promise<void> {
  await openPage(page, '/teacher/sync');
  await page.getByLabel('Laptop address').fill(LAPTOP_ADDRESS);
  await press(page, 'Sync');
}

test("the children's list reaches a phone, and its check-in and notes the laptop, over a killed helper", async () => {
  const laptop = await startClub(await wifi.newLaptop(), host.address);
  for (const child of ['Ada', 'Obi']) await addChild(laptop, child);
  const date = await createSession(laptop);
  const code = await readTransferCode(laptop);
  await press(laptop, 'Connect a phone');
  await laptop.getByText(LAPTOP_ADDRESS).waitFor();

  // Comes before the phone joins: the check-in below needs the session to be in the list that the
  // phone fetches.
  await offersSession(wifi, code, date);
  const page = await joinByLink(code);
  await openPage(page, '/phone/checkin');
  await mark(page, 'Ada', 'Present');
  await hasCounts(page, '1 present');
  await openPage(page, '/teacher/live-log');
  await askForCheck(page, ['Ada'], 'Next week');

  await goTo(laptop, 'Teach', 'Sessions');
  await openNotesTab(page, 'Sync');
  await press(page, 'Sync');
  await isInStep(page);

  // Where nothing merges by itself a banner leads to the pack.
  await goTo(laptop, 'Settings');
  await pressLink(laptop, 'Merge');
  await laptop.getByTestId('phone-pack').waitFor();
  // The pack is waiting in the helper at this moment. It has to show again after the restart, so
  // it must outlast the process that received it.
  await wifi.killHelper();
  await press(laptop, 'Check now');
  await laptop.getByText('No connection helper found').waitFor();
  await wifi.restartHelper();
  await press(laptop, 'Check now');
  await laptop.getByTestId('phone-pack').waitFor();
  // No Merge is pressed here: opening the children's page is enough for the pack to be merged,
  // which the message confirms.
  await goTo(laptop, 'Students');
  await laptop.getByText('Merged what a phone sent.').waitFor();
  await rowOf(laptop, 'Ada').waitFor();
  await goTo(laptop, 'Teach', 'Sessions');
  await hasCounts(laptop, '1 present');
  await allPacksTaken(wifi);
  await hasCheckWaiting(laptop, 'Ada');
});

test('a phone that joined before the first session gets it from the laptop', async () => {
  const laptop = await startClub(await wifi.newLaptop(), host.address);
  await addChild(laptop, 'Ada');
  const code = await readTransferCode(laptop);
  await press(laptop, 'Connect a phone');
  await laptop.getByText(LAPTOP_ADDRESS).waitFor();
  // At this point the list holds a child but no session, which is what the phone's message below
  // depends on.
  await offersList(wifi);
  const page = await joinByLink(code);
  await openPage(page, '/teacher/live-log');
  await page.getByText('There is no class session yet.').waitFor();

  // The argument is evaluated first: the session is created, and then its date is looked for in
  // what the laptop offers.
  await offersSession(wifi, code, await createSession(laptop));
  await pressLink(page, 'Import from the laptop');
  await press(page, 'Get from laptop');
  await merge(page);
  await openPage(page, '/students');
  // A child added on the phone is a change to the list itself, beyond notes and check-ins, and the
  // link to send the list appears after the sync.
  await pressLink(page, '+ Add child');
  await fillInChild(page, 'Obi');
  await openPage(page, '/teacher/sync');
  await press(page, 'Sync');
  await isInStep(page);
  await pressLink(page, 'Send the children’s list, too');
  await page.getByRole('radio', { name: "Children's list", checked: true }).waitFor();
});

/** In every window of the phone some chunks and answers are lost the first time, and some come twice. */
const spoilMessages = (phone: BrowserContext) =>
  phone.addInitScript(() => {
    const seen = new Set<string>();
    addEventListener('message', event => {
      const { t, seq } = event.data;
      // Lets a message through from its second arrival on. This makes a resend succeed after a
      // loss, and it ends the recursion, as the copy dispatched below comes back through this same
      // listener.
      if (seen.has(`${t} ${seq}`)) return;
      seen.add(`${t} ${seq}`);
      // Loses acknowledgements 9, 159, 309 and so on, and other numbered messages 7, 157, 307.
      // Without a `seq` the remainder is NaN and nothing is lost.
      if (seq % 150 === (t === 'qv-bridge-ack' ? 9 : 7)) event.stopImmediatePropagation();
      const { data, origin, source } = event;
      // Repeats 10, 20, 30 and so on. Lost numbers end in 7 or 9, so no message is both lost and
      // repeated. Origin and source are copied because a made-up event would otherwise have
      // neither.
      if (seq % 10 === 0) dispatchEvent(new MessageEvent('message', { data, origin, source }));
    });
  });

test('a pack of nearly the largest size goes each way though messages are lost and repeated', async () => {
  // Noise does not compress.
  const noise = randomBytes(1_120_000).toString('base64');
  // The noise is 1,493,336 characters of base64. It travels to the laptop inside a note and to the
  // phone inside the newcomer's consent reference, so both directions carry a large pack.
  const held = aBundle({
    students: [aChild()],
    class_sessions: [aSession()],
    live_observations: [aNote({ note: noise })],
  });
  const newcomer = aChild({
    student_id: 'child-2',
    learner_code: 'ZLM-002',
    display_name: 'Obi',
    guardian_consent_ref: noise,
  });
  const todays = aSession({ class_session_id: 'session-2', session_date: localDate() });
  const offered = await offerList({ students: [newcomer], class_sessions: [todays] });

  const phone = await wifi.newPhone();
  await spoilMessages(phone);
  const page = await joinByFile(phone, host.address, held);
  await syncByAddress(page);

  // The list brings today's session, and the page moves to it without losing what the sync said.
  await page.getByText(formatSessionDate(localDate())).waitFor();
  await page.getByText('The children’s list is updated.').waitFor();
  await openNotesTab(page, 'Log');
  await page.getByRole('button', { name: 'Obi' }).waitFor();

  // `others` must turn out empty: resent and repeated messages may not leave a second pack in the
  // inbox.
  const [pack, ...others] = await packsWaiting(wifi);
  const arrived = await (await wifi.askAsLaptop(`/api/inbox/${pack!.id}`)).text();
  const file = decodePackText(arrived);
  // A pack that cannot be decoded is passed on as the failed result, so the comparison below
  // reports false instead of throwing.
  const opened = file.ok ? await openBundleFile(file.text, aClub().transfer_secret) : file;
  // Compared as a boolean, so a mismatch prints false and not a difference of a million
  // characters.
  expect([opened.ok && opened.bundle.live_observations?.[0]?.note === noise, others]).toEqual([
    true,
    [],
  ]);
  // The smaller of the two texts must pass the bound, which holds both directions to it.
  expect(Math.min(offered.length, arrived.length)).toBeGreaterThan(2_000_000);
});

test('a phone whose results find no room on the laptop sends them later', async () => {
  await offerList({ students: [aChild({ display_name: 'Obi' })] });
  const held = aBundle({ class_sessions: [aSession()], live_observations: [aNote()] });
  const page = await joinByFile(await wifi.newPhone(), host.address, held);

  // Fills the inbox with pack-0 to pack-199. The phone's own pack would be number 201 and is
  // turned away.
  for (let id = 0; id < 200; id++) {
    const headers = { 'Content-Type': 'text/plain', 'X-Pack-Id': `pack-${id}` };
    await wifi.askAsLaptop('/api/inbox', { method: 'POST', headers, body: 'cGFjaw==' });
  }
  // The list still arrives, as it is fetched from the outbox, which the full inbox does not touch.
  await syncByAddress(page);
  await page.getByText('The children’s list is updated.').waitFor();
  // Once, and not below the steps of the transfer.
  expect(await page.getByText('Too many packs wait on the laptop').count()).toBe(1);
  expect(await page.getByText('Your notes are on the laptop.').count()).toBe(0);

  await wifi.askAsLaptop('/api/inbox/pack-0', { method: 'DELETE' });
  await press(page, 'Sync again');
  await isInStep(page);
  // 200 less the deleted one, plus the phone's pack, makes 200 again.
  expect(await packsWaiting(wifi)).toHaveLength(200);
});

test("the probe's code reaches the laptop, and a foreign page gets nothing from the helper", async () => {
  const phone = await wifi.newPhone();
  const page = await startClub(phone, host.address);
  await openPage(page, '/probe');
  await page.getByLabel('Helper address').fill(LAPTOP_ADDRESS);
  await press(page, 'Run the probe');
  await page.locator('[data-step="post"][data-status="ok"]').waitFor();
  const code = await page.getByTestId('probe-token').innerText();
  await page.getByLabel('Code shown on the phone').fill(code);
  await press(page, 'Read back');
  await page.getByText('Same code').waitFor();

  const foreign = await phone.newPage();
  // Answers for the foreign site within the browser, so the page gets a real origin of its own
  // without any network.
  await foreign.route('http://games.example/', route => route.fulfill({ body: '' }));
  await foreign.goto('http://games.example/');
  // Waiting for the popup starts before `open` is called, or the event could pass unseen. `void`
  // keeps `evaluate` from trying to hand back the window.
  const [bridge] = await Promise.all([
    foreign.waitForEvent('popup'),
    foreign.evaluate(
      helper => void open(`http://${helper}/bridge#origin=${location.origin}`),
      LAPTOP_ADDRESS,
    ),
  ]);
  await bridge.getByText("The helper does not know this app's address.").waitFor();
  const inboxStatus = () => fetch('/api/inbox').then(answer => answer.status);
  // The request comes from the helper's own page and is refused all the same, since a foreign page
  // opened it.
  expect(await bridge.evaluate(inboxStatus)).toBe(403);
});

test('the remote page follows the big screen, a second phone and a restart', async () => {
  const room = await (await wifi.askAsLaptop('/api/room', { method: 'POST' })).json();
  const link = roomLink('192.168.1.20', 8765, room.room, room.phone_key, 'https://club.example/');
  const says = (page: Page, words: string) => page.getByText(words).waitFor();
  const first = await (await wifi.newPhone()).newPage();
  await first.goto(`http://${LAPTOP_ADDRESS}/remote`);
  await says(first, 'Scan the code on the big screen first (Pair a phone).');
  await first.goto(link);
  await says(first, 'The big screen is not connected yet.');
  await says(first, 'Back to Lumbrel app');

  // The test itself plays the big screen, over the port that the helper gave with the room.
  const relay = helperSocketUrl(
    `http://127.0.0.1:${room.port}`,
    room.room,
    'screen',
    room.screen_key,
  );
  // Killing the helper breaks this socket too. An `error` event without a listener would be thrown
  // and end the run.
  const screen = new WebSocket(relay!).on('error', () => screen.terminate());
  await once(screen, 'open');
  // Sent after `open`, as `ws` throws when asked to send while still connecting.
  screen.send('{"v":4}');
  await says(first, 'Connected to the Lumbrel big screen.');

  const second = await (await wifi.newPhone()).newPage();
  await second.goto(link);
  await says(first, 'Another phone took over.');
  // The bare address asked for a scan at the start. Now it is enough to take the room back, so the
  // first phone has kept its pairing from the link.
  await first.goto(`http://${LAPTOP_ADDRESS}/remote`);
  await says(second, 'Another phone took over.');

  await wifi.killHelper();
  await says(first, 'Reconnecting…');
  await wifi.restartHelper();
  // The room does not survive the restart, so reconnecting ends in a request to scan again.
  await says(first, 'Scan the new code on the big screen.');
});
