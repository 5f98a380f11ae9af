/*
 * Drives `AutoSync` by hand against a fake helper and the test store, in place of its timer.
 * `arrive` puts packs in the helper's inbox and has the poller list them, and `sync.tick()` then
 * fetches, merges and deletes them. The tests compare the store, the banner, the helper's calls
 * and the number of merges. Poller and banner are shared by the tests, so they are emptied after
 * each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { packTextOf } from '../../data/devices/pack-file.ts';
import { encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { phonesBanner, setPhonePacks } from '../../shell/background/phones-banner.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { FakeHelper } from '../../testing/devices/fake-helper.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle, at } from '../../testing/sync/states.ts';
import { applyPack } from './apply-pack.ts';
import { AutoSync } from './auto-sync.ts';
import { checkNow, startPhonePolling } from './phone-polling.ts';

let helper: FakeHelper;
let sync: AutoSync;
let merges: number;

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
  // Merging depends on the page: this one allows it, while `/assess` makes packs wait.
  await goTo('/students');
  helper = new FakeHelper();
  merges = 0;
  sync = new AutoSync(() => {
    merges += 1;
  });
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // The last stop empties the poller's list.
  startPhonePolling()();
  // An id left in `held` would be skipped in a later test that uses it again, as several do with
  // `one`.
  setPhonePacks([]);
  Object.assign(phonesBanner, { held: [], merged: false });
});

/**
 * Waits until the router has the new path, since a tick before that would judge the old page.
 */
async function goTo(path: string): Promise<void> {
  replaceRoute(path);
  await expect.poll(() => router.path).toBe(path);
}

const packOf = async (bundle: SyncBundle, code = aClub().transfer_secret) =>
  packTextOf(await encryptBundleFile(bundle, code));

/**
 * The one kind that `AutoSync` merges; it holds a pack of another kind for a person.
 */
const results = (fields: Parameters<typeof aBundle>[0]) => aBundle(fields, 'RESULTS_SUMMARY');
const withSession = (id: string) =>
  results({ class_sessions: [aSession({ class_session_id: id })] });
/**
 * Deletes the child stored in `beforeEach`. `AutoSync` does not allow removals, so there the pack
 * is held, while the phone's test passes `mayRemove` as true.
 */
const WITHDRAWN = { tombstones: [{ student_id: 'child-1', deleted_at: at('10:00') }] };

async function arrive(packs: Record<string, Promise<string> | string>): Promise<void> {
  for (const [id, text] of Object.entries(packs)) helper.inbox.set(id, await text);
  await checkNow();
}

const storedSessions = async () =>
  (await getStore().classSessions.list()).map(stored => stored.class_session_id).sort();

test('plain packs merge by themselves past those that need a person, which are fetched once', async () => {
  // A pack whose merge throws is logged before it is held; this keeps that out of the test's
  // output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const unstamped = aSession({ class_session_id: 'x', updated_at: undefined });
  const forAPerson = {
    damaged: 'QQ=A',
    unstorable: packOf(results({ class_sessions: [unstamped] })),
    deleting: packOf(results(WITHDRAWN)),
    otherKind: packOf(aBundle({}, 'ROSTER')),
    otherClub: packOf(results({ cohort: aClub({ cohort_id: 'club-2' }) })),
    otherCode: packOf(withSession('y'), 'ABCDEFGH'),
  };
  await arrive({ ...forAPerson, one: packOf(withSession('s1')), two: packOf(withSession('s2')) });
  await sync.tick();
  // Held packs are skipped before the fetch, so after this second tick each of them has still been
  // fetched just once.
  await sync.tick();
  const held = Object.keys(forAPerson);
  expect([phonesBanner.held, [...helper.inbox.keys()]]).toEqual([held, held]);
  expect(held.map(id => helper.count(`/api/inbox/${id}`))).toEqual([1, 1, 1, 1, 1, 1]);
  expect([await storedSessions(), merges, phonesBanner.merged]).toEqual([['s1', 's2'], 2, true]);
  expect(await getStore().students.list()).toHaveLength(1);
});

test('a pack with nothing new goes without a word, and is merged once though it cannot be deleted', async () => {
  // The pack is through but stays on the helper, and `#undeleted` remembers it. The next tick only
  // deletes it, hence the single GET. With nothing new, neither the callback nor the banner is set
  // off.
  helper.meddle = call => (call.includes('DELETE') ? new Response('', { status: 500 }) : undefined);
  await arrive({ same: packOf(results({})) });
  await sync.tick();
  helper.meddle = () => undefined;
  await sync.tick();
  expect([helper.inbox.size, helper.count('GET /api/inbox/same')]).toEqual([0, 1]);
  expect([merges, phonesBanner.merged]).toEqual([0, false]);
});

test.each([
  ['starts a placement', () => goTo('/assess')],
  ['opens a dialog', () => document.body.appendChild(document.createElement('dialog')).show()],
  ['locks the laptop', () => session.lock()],
])('when the adult %s while a pack is opened, the pack waits', async (_, interrupt) => {
  await arrive({ one: packOf(withSession('s1')) });
  const write = vi.spyOn(getStore(), 'applySyncPlan');
  // Interrupts during the fetch, when the first `#mayMerge` has already passed, which leaves it to
  // `applyPack` to ask again before it stores. `void` gives undefined, and the helper then answers
  // as usual.
  helper.meddle = async call => void (call.endsWith('/one') && (await interrupt()));
  await sync.tick();
  // Left open, the dialog would keep the tests that follow from merging.
  document.querySelector('dialog')?.remove();
  expect(write).not.toHaveBeenCalled();
  // Fetched, but neither deleted nor held: an interrupted pack stays in line for a later tick.
  expect([helper.count('/one'), helper.inbox.size, phonesBanner.held]).toEqual([1, 1, []]);
});

test("a teacher's laptop merges nothing, and offers the list again only when that is needed", async () => {
  await signInAs('TEACHER');
  await arrive({ one: packOf(withSession('s1')) });
  // Fakes only the clock that is moved by hand, so real timers and promises go on.
  vi.useFakeTimers({ toFake: ['performance'] });
  const postsAfter = async (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    await sync.tick();
    return helper.count('POST /api/outbox');
  };
  // The ticks come at 0, 15, 25, 30 and 45 seconds. At 15 the list is unchanged and not posted
  // again. Changed after that, it still waits at 25 and is posted at 30.
  expect([await postsAfter(0), await postsAfter(15)]).toEqual([1, 1]);
  await getStore().students.put(aChild());
  expect([await postsAfter(10), await postsAfter(5)]).toEqual([1, 2]);
  // The list is the same as before, but the helper no longer has it, so it is posted a third time.
  helper.outbox.clear();
  expect(await postsAfter(15)).toBe(3);
  expect(await openPack(helper.outbox.get('laptop-roster')!, aClub())).toMatchObject({
    bundle: { kind: 'ROSTER', students: [{ display_name: 'Ada' }] },
  });
  expect(await storedSessions()).toEqual([]);
});

test("on a phone the laptop's list may delete a child, but never undoes a change made there", async () => {
  const renamed = (updated_at: string) =>
    aChild({ display_name: 'Adaeze', updated_at, updated_by_device: 'laptop' });
  const take = async (fields: Parameters<typeof aBundle>[0]) =>
    applyPack(await packOf(aBundle(fields, 'ROSTER')), 'ROSTER', true);
  // The child was stored on this device. A later version from the laptop would overwrite that, so
  // a person decides; the one from 09:00 is older and changes nothing.
  expect(await take({ students: [renamed('2099-01-01T09:00:00.000Z')] })).toBe('NEEDS_A_PERSON');
  expect(await take({ students: [renamed(at('09:00'))] })).toBe('NOTHING_NEW');
  // The second time the child is already gone, so the same deletion brings nothing new.
  expect([await take(WITHDRAWN), await take(WITHDRAWN)]).toEqual(['MERGED', 'NOTHING_NEW']);
  expect(await getStore().students.list()).toEqual([]);
});

test('marks of a day that the laptop has deleted wait for a person', async () => {
  // The day is deleted here as one without marks, but the phone's pack brings a mark for it. A
  // merge without asking would lose that mark, so the pack is held.
  const deletion = { class_session_id: 's1', deleted_at: at('10:00'), was_unmarked: true as const };
  await getStore().applySyncPlan('club-1', {
    keep: [],
    fresh: [],
    deletes: [],
    tombstones: [],
    session_tombstones: [deletion],
  });
  const marked = aSession({
    class_session_id: 's1',
    attendance_records: marks({ 'child-1': 'P' }),
  });
  await arrive({ one: packOf(results({ class_sessions: [marked] })) });
  await sync.tick();
  expect([phonesBanner.held, helper.inbox.size]).toEqual([['one'], 1]);
});
