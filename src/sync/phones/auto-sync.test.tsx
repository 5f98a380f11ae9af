import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { localDate, nowIso } from '../../base/dates.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { HELPER_TIMEOUT_MS } from '../../data/devices/helper-request.ts';
import { packTextOf } from '../../data/devices/pack-file.ts';
import { encryptBundleFile } from '../../data/sync/bundle-transfer.ts';
import { openPack } from '../../data/sync/phones/open-pack.ts';
import type { BaselineWave } from '../../rules/model/class-session.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { phonesBanner, setPhonePacks } from '../../shell/background/phones-banner.ts';
import { PageGate } from '../../shell/routing/PageGate.tsx';
import { provideRoutes } from '../../shell/routing/pages.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { getStore } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { FakeHelper, never } from '../../testing/devices/fake-helper.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aBundle, at } from '../../testing/sync/states.ts';
import { previewPack, storePack } from './apply-pack.ts';
import { AutoSync, startAutoSync } from './auto-sync.ts';
import { checkNow, startPhonePolling } from './phone-polling.ts';

let helper: FakeHelper;
let sync: AutoSync;
let merges: number;

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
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
  setPhonePacks([]);
  Object.assign(phonesBanner, { held: [], merged: false, outrun: [] });
});

async function goTo(path: string): Promise<void> {
  replaceRoute(path);
  await expect.poll(() => router.path).toBe(path);
}

const packOf = async (bundle: SyncBundle, code = aClub().transfer_secret) =>
  packTextOf(await encryptBundleFile(bundle, code));

const results = (fields: Parameters<typeof aBundle>[0]) => aBundle(fields, 'RESULTS_SUMMARY');
const withSession = (id: string) =>
  results({ class_sessions: [aSession({ class_session_id: id })] });
const WITHDRAWN = { tombstones: [{ student_id: 'child-1', deleted_at: at('10:00') }] };

async function arrive(packs: Record<string, Promise<string> | string>): Promise<void> {
  for (const [id, text] of Object.entries(packs)) helper.inbox.set(id, await text);
  await checkNow();
}

const storedSessions = async () =>
  (await getStore().classSessions.list()).map(stored => stored.class_session_id).sort();

test('plain packs merge by themselves past those that need a person, which are fetched once', async () => {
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
  await sync.tick();
  const held = Object.keys(forAPerson);
  expect([phonesBanner.held, [...helper.inbox.keys()]]).toEqual([held, held]);
  expect(held.map(id => helper.count(`/api/inbox/${id}`))).toEqual([1, 1, 1, 1, 1, 1]);
  expect([await storedSessions(), merges, phonesBanner.merged]).toEqual([['s1', 's2'], 2, true]);
  expect(await getStore().students.list()).toHaveLength(1);
});

test('a pack with nothing new goes without a word, and is merged once though it cannot be deleted', async () => {
  helper.meddle = call => (call.includes('DELETE') ? new Response('', { status: 500 }) : undefined);
  await arrive({ same: packOf(results({})) });
  await sync.tick();
  helper.meddle = () => undefined;
  await sync.tick();
  expect([helper.inbox.size, helper.count('GET /api/inbox/same')]).toEqual([0, 1]);
  expect([merges, phonesBanner.merged]).toEqual([0, false]);
});

test('a plan that a phone changed after the session had started is left out, and the laptop says so', async () => {
  const timeline_run = { template: 'CLUB_120', started_at: at('10:00'), events: [] };
  await getStore().classSessions.put(aSession({ club_plan: aPlan([]), timeline_run }));
  const club_plan = aPlan([], { schedule_name: 'Market day' });
  const changed = aSession({ club_plan, plan_at: at('10:20') });
  const late = packOf(results({ class_sessions: [changed] }));
  await arrive({ late });
  await sync.tick();
  const notTaken = expect.stringMatching(
    /^The other device’s change to the plan of .* is not taken over/,
  );
  expect(phonesBanner).toMatchObject({ merged: true, outrun: [notTaken] });
  // Said again, it is the newest news.
  phonesBanner.outrun = [...phonesBanner.outrun, 'Ada will move up.'];
  await arrive({ again: late });
  await sync.tick();
  expect(phonesBanner.outrun).toEqual(['Ada will move up.', notTaken]);
});

test.each([
  ['starts a placement', () => goTo('/assess')],
  ['opens a dialog', () => document.body.appendChild(document.createElement('dialog')).show()],
  ['locks the laptop', () => session.lock()],
])('when the adult %s while a pack is opened, the pack waits', async (_, interrupt) => {
  await arrive({ one: packOf(withSession('s1')) });
  const write = vi.spyOn(getStore(), 'applySyncPlan');
  helper.meddle = async call => void (call.endsWith('/one') && (await interrupt()));
  await sync.tick();
  document.querySelector('dialog')?.remove();
  expect(write).not.toHaveBeenCalled();
  expect([helper.count('/one'), helper.inbox.size, phonesBanner.held]).toEqual([1, 1, []]);
});

test('a laptop that is locked as results arrive still checks in the late child whom a phone has placed', async () => {
  await getStore().students.put(aChild({ student_id: 'obi', learner_code: 'ZLM-002' }));
  await getStore().classSessions.put(aSession({ attendance_records: marks({ obi: 'P' }) }));
  await arrive({ placed: packOf(results({ assessments: [aPlacementRun('L1')] })) });
  const { teacher_id } = session.teacher!;
  const locked = new Promise<void>(resolve => {
    const stop = getStore().onStored(() => {
      stop();
      resolve(session.lock());
    });
  });
  await sync.tick();
  await locked;
  await session.unlock(teacher_id, TEST_PIN);
  const [held] = await getStore().classSessions.list();
  expect(held?.attendance_records).toMatchObject([{}, { student_id: 'child-1', status: 'P' }]);
});

test('a page that lists children is drawn once packs are merged; in a class under way few pages wait', async () => {
  const packsLeft: Record<string, number> = {};
  const pageOf = (path: string) => () => {
    packsLeft[path] ??= helper.inbox.size;
    // Its links lead on.
    return <dialog open={path === '/assess'} />;
  };
  const paths = ['/class', '/assess', '/schedule', '/checkin', '/assessment', '/huddle'];
  provideRoutes(new Map(paths.map(path => [path, pageOf(path)])));
  onTestFinished(() => provideRoutes(new Map()));
  await goTo('/class');
  await arrive({ one: packOf(withSession('s1')) });
  onTestFinished(startAutoSync(() => {}));
  mount(<PageGate isWaitingForClasses={false} />);
  await goTo('/assess');
  await expect.poll(() => packsLeft).toEqual({ '/class': 1, '/assess': 1 });
  await expect.poll(postedList).not.toBeNull();
  await goTo('/schedule');
  await expect.poll(() => packsLeft['/schedule']).toBe(0);
  expect([await storedSessions(), phonesBanner.merged]).toEqual([['s1'], false]);

  const timeline_run = { template: 'CLUB_120', started_at: nowIso(), events: [] } as const;
  await getStore().classSessions.put(aSession({ session_date: localDate(), timeline_run }));
  await sessionAnchors.refresh(aClub().cohort_id);
  onTestFinished(() => sessionAnchors.refresh(null));
  await arrive({ two: packOf(withSession('s2')) });
  await goTo('/checkin');
  await expect.poll(() => packsLeft['/checkin']).toBe(1);
  await goTo('/assessment');
  await expect.poll(() => packsLeft['/assessment']).toBe(0);
  await arrive({ three: packOf(withSession('s3')) });
  await goTo('/huddle');
  await expect.poll(() => packsLeft['/huddle']).toBe(0);
});

test('what waits at an unlock is merged on the page that is open, and what comes later is not', async () => {
  await goTo('/assessment');
  // The moments after an unlock last until the test says so.
  const clock = vi.spyOn(performance, 'now').mockReturnValue(performance.now());
  onTestFinished(startAutoSync(() => {}));
  await arrive({ one: packOf(withSession('s1')) });
  await expect.poll(storedSessions).toEqual(['s1']);
  await expect.poll(postedList).not.toBeNull();
  clock.mockReturnValue(performance.now() + 2000);
  await arrive({ two: packOf(withSession('s2')) });
  await sync.tick();
  expect([phonesBanner.isHoldingPage, await storedSessions()]).toEqual([false, ['s1']]);
});

test('a helper that hangs holds up one page for some seconds, and not the next one as well', async () => {
  await goTo('/class');
  await arrive({ one: packOf(withSession('s1')) });
  onTestFinished(startAutoSync(() => {}));
  helper.meddle = never;
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const isHeldOn = async (path: string) => {
    await goTo(path);
    return phonesBanner.isHoldingPage;
  };
  expect(await isHeldOn('/schedule')).toBe(true);
  await vi.advanceTimersByTimeAsync(8000);
  expect([phonesBanner.isHoldingPage, await isHeldOn('/checkin')]).toEqual([false, false]);

  helper.meddle = () => undefined;
  await vi.advanceTimersByTimeAsync(HELPER_TIMEOUT_MS);
  expect(await isHeldOn('/schedule')).toBe(true);
  await vi.advanceTimersByTimeAsync(0);
  await expect.poll(() => helper.inbox.size).toBe(0);
});

test("a teacher's laptop merges nothing, and offers the list again only when that is needed", async () => {
  await signInAs('TEACHER');
  await arrive({ one: packOf(withSession('s1')) });
  vi.useFakeTimers({ toFake: ['performance', 'Date'], now: new Date(2026, 0, 16, 12) });
  const postsAfter = async (seconds: number) => {
    vi.advanceTimersByTime(seconds * 1000);
    await sync.tick();
    return helper.count('POST /api/outbox');
  };
  expect([await postsAfter(0), await postsAfter(15)]).toEqual([1, 1]);
  expect(phonesBanner.hasHelper).toBe(true);
  const reads = vi.spyOn(getStore(), 'queryRecords');
  expect([await postsAfter(15), reads.mock.calls]).toEqual([1, []]);
  await getStore().students.put(aChild());
  expect([await postsAfter(10), await postsAfter(5)]).toEqual([1, 2]);
  await getStore().cohorts.put(aClub({ name: 'New name' }));
  expect(await postsAfter(15)).toBe(2);
  await session.refreshCohort();
  expect(await postsAfter(15)).toBe(3);
  helper.outbox.clear();
  expect(await postsAfter(15)).toBe(4);
  const sampleList = packOf(aBundle({ cohort: aClub({ cohort_id: 'sample' }) }, 'ROSTER'));
  helper.outbox.set('laptop-roster', await sampleList);
  expect([await postsAfter(15), await postsAfter(15)]).toEqual([5, 5]);
  expect(await postsAfter(24 * 60 * 60)).toBe(6);
  expect(await openPack(helper.outbox.get('laptop-roster')!, aClub())).toMatchObject({
    bundle: { kind: 'ROSTER', students: [{ display_name: 'Ada' }] },
  });
  expect(await storedSessions()).toEqual([]);
});

const postedList = async () => {
  const pack = helper.outbox.get('laptop-roster');
  const opened = pack ? await openPack(pack, aClub()) : null;
  return opened?.ok ? opened.bundle : null;
};

test('a new child and who tests whom are in the list that phones take soon after, not at the next turn', async () => {
  await getStore().classSessions.put(aSession());
  await arrive({});
  onTestFinished(startAutoSync(() => {}));
  await expect.poll(postedList).not.toBeNull();
  vi.spyOn(performance, 'now').mockReturnValue(performance.now());
  await getStore().students.put(aChild({ student_id: 'late', learner_code: 'ZLM-009' }));
  await expect.poll(async () => (await postedList())?.students).toHaveLength(2);
  const baseline_waves: BaselineWave[] = [{ wave: 1, seat: 'T2', student_ids: ['child-1'] }];
  await updateSession('session-1', stored => ({ ...stored, baseline_waves }));
  await expect
    .poll(async () => (await postedList())?.class_sessions)
    .toMatchObject([{ baseline_waves }]);
});

test('what changes while the list is on its way is offered right after it', async () => {
  await arrive({});
  let offered = Promise.resolve();
  helper.meddle = async call => {
    if (!call.includes('POST')) return;
    helper.meddle = () => undefined;
    await getStore().students.put(aChild({ student_id: 'late', learner_code: 'ZLM-009' }));
    offered = sync.listChanged();
  };
  await sync.tick();
  await offered;
  expect((await postedList())?.students).toHaveLength(2);
});

test("on a phone the laptop's list may delete a child, but never undoes a change made there", async () => {
  const renamed = (updated_at: string) =>
    aChild({ display_name: 'Adaeze', updated_at, updated_by_device: 'laptop' });
  const take = async (fields: Parameters<typeof aBundle>[0]) => {
    const preview = await previewPack(await packOf(aBundle(fields, 'ROSTER')), 'ROSTER', true);
    return preview && (await storePack(preview)).outcome;
  };
  expect(await take({ students: [renamed('2099-01-01T09:00:00.000Z')] })).toBeNull();
  expect(await take({ students: [renamed(at('09:00'))] })).toBe('NOTHING_NEW');
  expect([await take(WITHDRAWN), await take(WITHDRAWN)]).toEqual(['MERGED', 'NOTHING_NEW']);
  expect(await getStore().students.list()).toEqual([]);
});
