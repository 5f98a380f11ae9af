/*
 * Drives `InboxPoller` against a fake helper under fake timers. Tests move time on with `pass`,
 * change how the helper answers, and compare `announced`, which gets one entry for each list
 * handed to the callback: ids joined by commas, or '' for an empty list.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeHelper, never, permissionsOf } from '../../../testing/devices/fake-helper.ts';
import { InboxPoller } from './inbox-poller.ts';

let helper: FakeHelper;
let poller: InboxPoller;
let announced: string[];
let page: { visibilityState: string };

/**
 * The async variant also lets awaited answers settle, so `pass(0)` is enough for a first search.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(() => {
  vi.useFakeTimers();
  helper = new FakeHelper();
  helper.inbox.set('a', 'QQ==');
  announced = [];
  poller = new InboxPoller(packs => announced.push(packs.map(({ id }) => id).join()));
  page = { visibilityState: 'visible' };
  vi.stubGlobal('document', page);
  vi.stubGlobal('navigator', {});
  vi.stubGlobal('location', { hostname: 'club.example.org' });
});

afterEach(() => void vi.useRealTimers());

test('the list is announced when it changes, and again after a stop and a start', async () => {
  const stops = [poller.start(), poller.start()];
  await pass(20);
  stops[0]!();
  // A second call of the same stop must count for nothing, or it would end the polling for the
  // other user and 'a,b' would never come.
  stops[0]!();
  helper.inbox.set('b', 'QQ==');
  await pass(5);
  stops[1]!();
  const made = helper.calls.length;
  await pass(60);
  expect(helper.calls.length).toBe(made);
  poller.start();
  await pass(0);
  expect(announced).toEqual(['a', 'a,b', '', 'a,b']);
  // The address outlives a stop, so the new start fetches the list without another search.
  expect(helper.count('/api/hello')).toBe(1);
});

test('a hidden page asks for nothing', async () => {
  page.visibilityState = 'hidden';
  poller.start();
  await pass(60);
  expect(helper.calls).toEqual([]);
  page.visibilityState = 'visible';
  // A hidden tick doesn't count as a search, so the first visible one may look at once.
  await pass(5);
  expect(announced).toEqual(['a']);
});

test.each([
  ['answers nonsense', () => Response.json({ packs: [{ id: 'a.b' }] }), 5],
  ['never answers', never, 25],
])('a helper that %s is forgotten, and looked for again after 30 s', async (_, answer, seconds) => {
  poller.start();
  await pass(0);
  helper.meddle = answer;
  await pass(seconds);
  expect([poller.base, announced]).toEqual([null, ['a', '']]);
  helper.meddle = () => undefined;
  // Forgotten at 5 s, the nonsense helper is not looked for at 30 s, only 25 s later. The tick at
  // 35 s finds it.
  await pass(25);
  expect(poller.base).toBeNull();
  await pass(10);
  expect(announced).toEqual(['a', '', 'a']);
});

test('"Check now" finds the helper while a tick that may not look is still under way', async () => {
  vi.stubGlobal('navigator', { permissions: permissionsOf(() => ['prompt', 'prompt', 'prompt']) });
  poller.start();
  expect(await poller.checkNow()).toBe('READY');
  expect(announced).toEqual(['a']);
});

test('"Check now" follows a helper that was started again on another port', async () => {
  await poller.checkNow();
  // The known address fails first and is dropped; the same call then searches and finds the new
  // port.
  helper.port = 8766;
  expect([await poller.checkNow(), poller.base]).toEqual(['READY', 'http://127.0.0.1:8766']);
});

test.each(['deletion', 'stop'])('a list asked for before a %s brings no pack back', async event => {
  const stop = poller.start();
  await pass(0);
  // Holds the list back for a second, so that the stop or deletion falls between question and
  // answer.
  helper.meddle = call =>
    call.endsWith('GET /api/inbox') ? new Promise(go => setTimeout(go, 1000)) : undefined;
  await pass(5);
  if (event === 'stop') stop();
  else expect(await poller.deletePack('a')).toBe(true);
  await pass(2);
  expect(announced).toEqual(['a', '']);
});

test('a pack that cannot be fetched says why', async () => {
  // Takes the second property, which is `reason` after a failure and `text` after a success.
  const reason = async (id: string) => Object.values(await poller.fetchPack(id))[1];
  expect(await reason('a')).toBe(
    'The connection helper is not running. Start it, then check again.',
  );
  await poller.checkNow();
  expect([await reason('a'), await reason('b')]).toEqual(['QQ==', 'The helper answered HTTP 404.']);
  helper.port = null;
  expect(await reason('a')).toBe('Could not reach the connection helper. Is it still running?');
  // A failed deletion keeps the pack listed, so nothing new is announced.
  expect([await poller.deletePack('a'), announced]).toEqual([false, ['a']]);
});
