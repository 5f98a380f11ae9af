/*
 * Checks when a page may search for the helper, how long it waits on each port and how it names
 * what it finds. Each test sets up the shared `helper` and the browser's permission answers in
 * `states`, then calls the search or request and looks at the result. Timers are fake, so the long
 * wait for the adult's answer takes no real time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeHelper, never, permissionsOf } from '../../testing/devices/fake-helper.ts';
import { createRoom, discoverHelper, probeHelper } from './find-helper.ts';
import { readProbeBack } from './read-probe.ts';

let helper: FakeHelper;
let states: (string | null)[];

beforeEach(() => {
  vi.useFakeTimers();
  helper = new FakeHelper();
  states = [];
  // Passed as a function, so that a test can replace `states` in the middle of a search and the
  // next query sees the new answers.
  vi.stubGlobal('navigator', { permissions: permissionsOf(() => states) });
});

afterEach(() => void vi.useRealTimers());

// The middle answer decides where there is one: rows one and two look although the outer answers
// differ. In the row with only a first answer, that one decides. A "prompt" stops the search on
// the club's page but not on localhost.
test.each([
  // What Chromium reports once the adult has allowed the helper.
  [['prompt', 'granted', 'prompt'], 'club.example.org', true],
  [['denied', 'granted', 'denied'], 'club.example.org', true],
  [['granted', 'prompt', 'granted'], 'club.example.org', false],
  [['prompt', 'prompt', 'prompt'], 'localhost', true],
  [['granted', 'denied', 'granted'], 'localhost', false],
  [['denied', null, null], 'localhost', false],
  [[null, null, null], 'club.example.org', true],
])('with %j a page at %s looks by itself: %s', async (given, hostname, looks) => {
  states = given;
  vi.stubGlobal('location', { hostname });
  expect(await discoverHelper()).toBe(looks ? 'http://127.0.0.1:8765' : null);
  // One call is enough because the fake helper answers on the first port.
  expect(helper.calls.length).toBe(looks ? 1 : 0);
});

test("only the first port waits for the adult's answer to the browser", async () => {
  states = ['prompt', 'prompt', 'prompt'];
  helper.port = 8767;
  // Ports other than 8767 hang, so each is given up only when its own time runs out.
  helper.meddle = call => (call.startsWith('8767') ? undefined : never());
  const onPrompt = vi.fn();
  const search = probeHelper(onPrompt);
  // One millisecond before the 30 seconds are over, the search is still on its first port and has
  // announced the question once.
  await vi.advanceTimersByTimeAsync(29_999);
  expect([onPrompt.mock.calls.length, helper.calls.length]).toEqual([1, 1]);
  // One millisecond ends the first wait and 800 end the one for port 8766, so 8767 is reached at
  // 30,800.
  await vi.advanceTimersByTimeAsync(801);
  expect(await search).toMatchObject({ find: 'READY', base: 'http://127.0.0.1:8767' });
});

test('a refusal during the search is told apart from a helper that is not started', async () => {
  helper.port = null;
  states = ['prompt', 'granted', 'denied'];
  const onPrompt = vi.fn();
  expect((await probeHelper(onPrompt)).find).toBe('NOT_STARTED');
  // The middle answer is already "granted", so no question is announced, and all 20 ports are
  // tried.
  expect([onPrompt.mock.calls.length, helper.calls.length]).toEqual([0, 20]);
  states = ['prompt', 'prompt', 'prompt'];
  const refused = probeHelper(() => {
    // The answer changes after the search has read it, so NO_PERMISSION can only come from the
    // second reading at the end.
    states = ['prompt', 'denied', 'prompt'];
  });
  expect((await refused).find).toBe('NO_PERMISSION');
});

// A greeting with another protocol number is still known as a helper's. One with a wrong name or a
// malformed list counts as no helper.
test.each([
  [{ protocol: 3 }, 'VERSION'],
  [{ app: 'printer' }, 'NOT_STARTED'],
  [{ lan: [5] }, 'NOT_STARTED'],
])('a greeting with %o gives %s', async (change, find) => {
  Object.assign(helper.hello, change);
  expect((await probeHelper()).find).toBe(find);
});

test('a room without a key or a port is none', async () => {
  const room = { room: 'r', screen_key: 's', phone_key: 'p', port: 8765 };
  const made = (change: object) => {
    helper.meddle = () => Response.json({ ...room, ...change });
    return createRoom('http://127.0.0.1:8765');
  };
  expect(await made({})).toEqual(room);
  // An empty key and a port given as text each make the whole reply null.
  expect([await made({ phone_key: '' }), await made({ port: '8765' })]).toEqual([null, null]);
});

const PROBE_URL = 'http://127.0.0.1:8765/api/probe';

// Spaces around the typed code do not count, and blank input has its own message. A code that is a
// number is refused even though it looks the same as the typed text.
test.each([
  ['abc', ' abc ', `Same code (${PROBE_URL})`],
  ['abc', 'abd', 'The helper has a different code from the one typed.'],
  ['abc', ' ', 'Type the code shown on the phone, then read again.'],
  [null, 'abc', 'The helper has no code yet. Run the probe on the phone first.'],
  [5, '5', `${PROBE_URL}: Error: The helper answered something else.`],
])('the probe code %j read back against "%s"', async (token, typed, detail) => {
  helper.meddle = () => Response.json({ token });
  const ok = detail.startsWith('Same');
  expect(await readProbeBack(8765, typed)).toMatchObject({ ok, detail });
});
