/*
 * Plays both pop-up runs, the one that sends a pack and the one that probes with a code, against a
 * fake helper page on a fake clock. A test starts a run, feeds it the page's messages with
 * `page.answer`, and moves time on with `pass`. What the run did is then read from `page.posted`
 * and from the views or steps it reported. The page and `isTaken` are made new before each test,
 * while `view` holds whatever a run reported last.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TransferStep } from '../../../rules/devices/packs/transfer-steps.ts';
import { FakePopup, HELPER_BASE } from '../../../testing/devices/fake-popup.ts';
import type { BridgeView } from './bridge-run.ts';
import { BridgeSendRun, type SendJob } from './bridge-send-run.ts';
import { ProbeRun } from './probe-run.ts';

let page: FakePopup;
let view: BridgeView;
let isTaken: boolean;

beforeEach(() => {
  vi.useFakeTimers();
  page = new FakePopup();
  isTaken = false;
});

afterEach(() => void vi.useRealTimers());

/**
 * The async form also lets promises settle between timers, so `pass(0)` is enough for a build that
 * resolves at once.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);
const statuses = (steps: readonly TransferStep[]) => steps.map(step => step.status).join(' ');
/**
 * Chunks sent a second time are counted again, as are those of an earlier run on the same page.
 */
const chunks = () => page.posted.filter(({ t }) => t === 'qv-bridge-chunk');
/**
 * Base64 makes 4 characters of 3 bytes, so `aFile(4000)` holds 3000 bytes and goes as 4000 / 100 =
 * 40 chunks.
 */
const READY = { t: 'qv-bridge-ready', max_chunk: 100, max_bytes: 2_097_152 };

/** A file that makes a pack of so many characters. */
const aFile = (chars: number) =>
  ({ arrayBuffer: async () => new ArrayBuffer((chars / 4) * 3) }) as Blob;

function send(build: SendJob['build'] = async () => aFile(4000)): BridgeSendRun {
  const onView = (next: BridgeView) => {
    view = next;
  };
  const setting = { popup: page.popup, appOrigin: 'https://club.example.org', onView };
  const onTaken = () => {
    isTaken = true;
  };
  const run = new BridgeSendRun(setting, { build, onTaken, onList: () => 'Updated.' });
  run.start();
  return run;
}

/**
 * The helper's limits must arrive before anything is cut up, so a test changes them here, in the
 * ready message.
 */
async function sendUntilChunks(build?: SendJob['build'], limits = {}): Promise<void> {
  send(build);
  page.answer({ ...READY, ...limits });
  await pass(0);
}

/**
 * The default id is looked up at each call, so a chunk must have been posted by then.
 */
const ack = (seq: number, id = chunks()[0]!.id) =>
  page.answer({ t: 'qv-bridge-ack', id, seq, got: 1, total: 40 });

test('sixteen chunks are under way at a time, and go again after four silent seconds', async () => {
  await sendUntilChunks();
  const first = Array.from({ length: 16 }, (_, seq) => seq);
  // Nothing is confirmed for 4 s, so chunks 0 to 15 go twice. The first `ack(3)` then frees one
  // place and chunk 16 follows. The repeated 3, the 40 (the last is 39) and the other pack's 4
  // free none.
  await pass(4);
  ack(3);
  ack(3);
  ack(40);
  ack(4, 'another-pack');
  expect(chunks().map(({ seq }) => seq)).toEqual([...first, ...first, 16]);
  expect(view.steps[2]).toEqual({ id: 'send', status: 'running', detail: '1 of 40' });
});

test('a late answer revives a run that timed out, which can time out again', async () => {
  await sendUntilChunks();
  ack(0);
  await pass(60);
  expect(statuses(view.steps)).toBe('ok ok running fail');
  // An answer that is only a repeat still counts as a sign of life: the failed step goes back to
  // waiting and the problem is cleared.
  ack(0);
  expect([statuses(view.steps), view.problem]).toEqual(['ok ok running waiting', null]);
  await pass(60);
  expect(view.problem).toMatch(/^The helper did not confirm the package within 60 s/);
  page.answer({ t: 'qv-bridge-done', id: chunks()[0]!.id, ok: true, status: 201 });
  expect(view).toMatchObject({ isThrough: true, problem: null });
  expect(isTaken).toBe(true);
  // The pack is through, but the children's list is still awaited, and 60 s without it give the
  // list a failure text of its own.
  await pass(60);
  expect(view.list).toEqual({ state: 'fail', text: 'The list did not arrive. Tap Sync again.' });
});

test('a blocked pop-up says what to do', () => {
  page.isBlocked = true;
  send();
  expect(statuses(view.steps)).toBe('fail skipped skipped skipped');
  expect(view).toMatchObject({ isBlocked: true, problem: expect.stringMatching(/Allow pop-ups/) });
});

test('nothing is sent to a window that is not the helper page, and the time-out names it', async () => {
  send();
  // The right message from the wrong origin is not acted on, but its origin is kept for the
  // time-out text.
  page.answer(READY, 'http://portal.example');
  // Here the origin is right and the source is not the opened window, so it is dropped without a
  // note.
  page.answer(READY, HELPER_BASE, {});
  page.window.closed = true;
  await pass(60);
  expect(chunks()).toEqual([]);
  expect(view.problem).toBe(
    'No answer from the helper page within 60 s (keep this tab in front and try again). The helper page window was closed. Ignored a message from http://portal.example.',
  );
});

test('a phone whose pack is refused still gets the children’s list', async () => {
  const refuse = async () => {
    await sendUntilChunks();
    // The last chunk and not the first: on the second call the page still holds the chunks of the
    // first run.
    const id = chunks().at(-1)!.id;
    page.answer({ t: 'qv-bridge-done', id, ok: false, status: 507, error: 'Too many packs wait.' });
    expect(page.posted.at(-1)).toEqual({ t: 'qv-bridge-fetch', id: 'laptop-roster' });
  };
  const refused = { isThrough: false, problem: 'Too many packs wait.' };
  await refuse();
  // One chunk of one, so the list is complete with it.
  const list = { id: 'laptop-roster', seq: 0, total: 1, size: 4, data: 'bGlz' };
  page.answer({ t: 'qv-bridge-chunk', ...list });
  await pass(0);
  expect(view).toMatchObject({ ...refused, list: { state: 'ok', text: 'Updated.' } });

  await refuse();
  // A refusal under the list's own id leaves the list null and keeps the pack's problem on show.
  page.answer({ t: 'qv-bridge-done', id: 'laptop-roster', ok: false, status: 404 });
  expect(view).toMatchObject({ ...refused, list: null });
  expect(isTaken).toBe(false);
});

// The size is judged in characters: 1,200,000 / 1024 rounds to 1172 KB, over the limit of 1024 KB,
// though the file's 900,000 bytes would have fitted.
test.each([
  [async () => aFile(5000), { max_chunk: 1 }, 'The package cannot be split (too-many).'],
  [async () => aFile(0), {}, 'The package cannot be split (empty).'],
  [
    async () => aFile(1_200_000),
    { max_bytes: 1_048_576 },
    'The package is 1172 KB but the helper takes at most 1024 KB. Use Save as a file instead, then open Import on the laptop.',
  ],
  [() => Promise.reject(new Error('Locked.')), {}, 'Could not make the package: Locked.'],
])('a package that cannot go says why (%#)', async (build, limits, problem) => {
  await sendUntilChunks(build, limits);
  // A second ready message and two more minutes must neither send anything nor put a time-out in
  // place of the first problem.
  page.answer(READY);
  await pass(120);
  expect([view.problem, statuses(view.steps), chunks()]).toEqual([
    problem,
    'ok ok fail skipped',
    [],
  ]);
});

test('a package that is ready only after its run has ended is dropped', async () => {
  const run = send(() => new Promise(done => setTimeout(done, 3000, aFile(400))));
  page.answer(READY);
  run.end();
  // Goes past both the 3 s of the build and the 60 s of the wait, so a late chunk or time-out
  // would show.
  await pass(120);
  expect([chunks(), view.problem]).toEqual([[], null]);
});

/**
 * Gives a function, so that each call reads the newest steps.
 */
function probe(): () => string {
  let steps: readonly TransferStep[] = [];
  new ProbeRun(page.popup, 'abcdefghij', next => {
    steps = next;
  }).start();
  return () => statuses(steps);
}

test('a probe page that answers after 70 s still gets the code through', async () => {
  const shown = probe();
  await pass(70);
  expect(shown()).toBe('ok fail skipped skipped');
  page.answer({ t: 'qv-probe-ready' });
  expect(page.posted.at(-1)).toEqual({ t: 'qv-probe-data', token: 'abcdefghij' });
  page.answer({ t: 'qv-probe-got', token: 'abcdefghij' });
  // Without its `error` field the message changes nothing, and the last step stays running until
  // the full one comes.
  page.answer({ t: 'qv-probe-sent', ok: true, status: 204 });
  expect(shown()).toBe('ok ok ok running');
  page.answer({ t: 'qv-probe-sent', ok: true, status: 204, error: null });
  expect([shown(), vi.getTimerCount()]).toEqual(['ok ok ok ok', 0]);
});

test('a probe page that got another code ends the run', () => {
  const shown = probe();
  page.answer({ t: 'qv-probe-ready' });
  // The mismatch leaves no step open, so the run ends and clears its timers.
  page.answer({ t: 'qv-probe-got', token: 'other' });
  expect([shown(), vi.getTimerCount()]).toEqual(['ok ok fail skipped', 0]);
});
