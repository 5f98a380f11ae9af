/*
 * Plays the application's real sending and getting runs against a BridgeSession in one process,
 * joined by a fake popup whose messages travel on timers and can be lost, doubled or overtaken.
 * The page's requests pass through askLaptop to a fake helper, whose inbox, outbox and call count
 * show what arrived. Each new state of the application replaces `view`, and each sentence of the
 * page replaces `pageSays`, so the checks see the last of both.
 */
import { randomBytes } from 'node:crypto';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { seededRandom } from '../../src/base/seeded-random.ts';
import { BridgeGetRun } from '../../src/data/devices/popups/bridge-get-run.ts';
import type { BridgeView } from '../../src/data/devices/popups/bridge-run.ts';
import { BridgeSendRun } from '../../src/data/devices/popups/bridge-send-run.ts';
import { FakeHelper } from '../../src/testing/devices/fake-helper.ts';
import { FakePopup } from '../../src/testing/devices/fake-popup.ts';
import { seedsOf } from '../../src/testing/sync/seeds.ts';
import { askLaptop } from './ask-laptop.ts';
import { BridgeSession } from './bridge-session.ts';

/* The application's runs against the page's own logic, over a line that can be made bad. */

let helper: FakeHelper;
let view: BridgeView;
let pageSays: string;
const onTaken = vi.fn();

beforeEach(() => {
  onTaken.mockClear();
  // Message delays and resend timers must share this one clock, so it is in place before a test
  // schedules anything.
  vi.useFakeTimers();
  helper = new FakeHelper();
});

afterEach(() => void vi.useRealTimers());

/** `delays` gives the milliseconds after which a message arrives: none loses it, two repeat it. */
function connect(delays: (kind: string) => number[] = () => [1]) {
  const line = new FakePopup();
  // Each copy has a timer of its own, so a message sent later with a shorter delay arrives first:
  // that is how overtaking comes about.
  const carry = (message: { t: string }, deliver: (message: object) => void) => {
    for (const ms of delays(message.t)) setTimeout(deliver, ms, message);
  };
  // The session asks for paths such as /api/inbox, which a browser completes from the page's
  // address. There is no page here, so the address is put in front.
  const session = new BridgeSession(
    message => carry(message, data => line.answer(data)),
    request => askLaptop({ ...request, url: `http://helper:8765${request.url}` }),
    (_, text) => {
      pageSays = text;
    },
  );
  // Both directions go through `carry`, so acknowledgements and confirmations get lost as chunks
  // do.
  line.onPost = message => carry(message, data => session.receive(data));
  const onView = (next: BridgeView) => {
    view = next;
  };
  return { line, setting: { popup: line.popup, appOrigin: 'https://club.example.org', onView } };
}

/**
 * The new Uint8Array copies, so its `buffer` holds just these bytes. A Buffer can be a view into a
 * larger pool, whose other bytes would come along.
 */
const fileOf = (bytes: Buffer) =>
  ({ arrayBuffer: async () => new Uint8Array(bytes).buffer }) as Blob;
/**
 * In base64 this makes 1,572,864 / 3 × 4 = 2,097,152 characters, without padding.
 */
const LARGEST_FILE = 1_572_864;
/**
 * The async form lets promises settle between timers. The runs need that, because they await files
 * and answers before they schedule more.
 */
const passTenMinutes = () => vi.advanceTimersByTimeAsync(600_000);

test.each(seedsOf(2))(
  'the largest pack goes each way though messages are lost, repeated and overtaken (seed %i)',
  async seed => {
    const random = seededRandom(seed);
    const { line, setting } = connect(kind => {
      // The application asks for the list once; without it the run says so, and the adult taps again.
      const isLost = random() < 0.1 && kind !== 'qv-bridge-fetch';
      return isLost ? [] : Array.from({ length: random() < 0.2 ? 2 : 1 }, () => random() * 50);
    });
    // Notes and list differ, so a pack that went the wrong way would show.
    const [notes, list] = [randomBytes(LARGEST_FILE), randomBytes(LARGEST_FILE).toString('base64')];
    helper.outbox.set('laptop-roster', list);
    const onList = vi.fn((text: string) => (text === list ? 'Same list.' : 'Another list.'));
    new BridgeSendRun(setting, { build: async () => fileOf(notes), onTaken, onList }).start();
    await passTenMinutes();
    expect(view).toMatchObject({ isThrough: true, list: { state: 'ok', text: 'Same list.' } });
    // Comparing inside the map keeps a failure from printing two million characters, and a single
    // `true` also means a single pack.
    expect([...helper.inbox.values()].map(text => text === notes.toString('base64'))).toEqual([
      true,
    ]);
    // Chunks that are repeated after the pack is complete must not post it again.
    expect(helper.count('POST /api/inbox')).toBe(1);
    expect([onTaken, onList].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
    expect(line.window.closed).toBe(true);
  },
);

async function sync(delays?: (kind: string) => number[]): Promise<void> {
  const job = { build: async () => fileOf(randomBytes(9000)), onTaken, onList: () => 'Updated.' };
  new BridgeSendRun(connect(delays).setting, job).start();
  await passTenMinutes();
}

test('a lost confirmation is repeated, and a missing list does not undo the sending', async () => {
  let confirmations = 0;
  // `&&` counts confirmations only, so just the first is lost and the page's own repeat has to
  // bring the next.
  await sync(kind => (kind === 'qv-bridge-done' && ++confirmations === 1 ? [] : [1]));
  expect(view).toMatchObject({ isThrough: true, problem: null, list: { state: 'fail' } });
  expect(view.list?.text).toMatch(/^No list is waiting on the laptop\./);
  expect(pageSays).toMatch(/^Your notes are on the laptop, but/);
});

// The first helper answers with a refusal, whose words are shown. The second does not answer at
// all, so the words are askLaptop's own.
test.each([
  ['is full', () => new Response('Too many packs wait.', { status: 507 }), /^Too many packs wait/],
  ['is gone', () => Promise.reject(new TypeError()), /^Could not reach the laptop\./],
])('when the helper %s the notes are not called sent', async (_, answer, words) => {
  helper.meddle = answer;
  await sync();
  expect(view).toMatchObject({ isThrough: false, problem: expect.stringMatching(words) });
  expect(pageSays).toMatch(words);
  expect(onTaken).not.toHaveBeenCalled();
});

async function get(): Promise<string[]> {
  const packs: string[] = [];
  // Every message arrives twice, at 1 ms and at 2 ms, yet the pack may be handed over only once.
  new BridgeGetRun(connect(() => [1, 2]).setting, text => packs.push(text)).start();
  await passTenMinutes();
  return packs;
}

test('getting takes the newest pack, once', async () => {
  const newest = randomBytes(90_000).toString('base64');
  // The newest is neither the last one set nor the first by name, so picking by either would fail.
  helper.outbox.set('b', newest).set('a', 'QQ==');
  expect(await get()).toEqual([newest]);
  expect([view.isThrough, pageSays]).toEqual([true, 'Done. Go back to the app.']);
});

test.each([
  ['/api/outbox', Response.json({ packs: [] }), /^Nothing is waiting on the laptop\./],
  ['/api/outbox', new Response('No.', { status: 403 }), /^The helper refused this phone\.$/],
  ['/api/outbox/a', new Response('Gone.', { status: 404 }), /^The pack is gone from the helper/],
])('getting fails in plain words (%#)', async (path, answer, words) => {
  helper.outbox.set('a', 'QQ==');
  // '/api/outbox' does not match a call that ends in '/api/outbox/a', so in the last row the list
  // still comes and only the pack fails.
  helper.meddle = call => (call.endsWith(path) ? answer : undefined);
  expect(await get()).toEqual([]);
  expect(view.problem).toMatch(words);
});
