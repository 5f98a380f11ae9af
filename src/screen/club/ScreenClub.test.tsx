/*
 * Drives the club screen in a real browser against the real store, and plays the other windows
 * over broadcast channels. A test seeds session-1, opens its address, mounts the screen, and then
 * moves by menu, key, address or message. It compares three things: the view on screen, the run in
 * the store, and what other windows heard. Most cases turn on which moves may be written and which
 * may only change the screen.
 */
import { render } from 'preact';
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { spliced } from '../../base/spliced.ts';
import { BUNDLED_STORIES } from '../../content/stories/bundled-stories.ts';
import { storePlan } from '../../data/planning/plan-writes.ts';
import { changeStoryReviews } from '../../data/stories/club-reviews.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { CLUB_VIEW_CHANNEL } from '../../shell/windows/club-view-channel.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { otherEndOf } from '../../testing/big-screen.ts';
import { aClass, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { ClubSessions } from './club-sessions.ts';
import { LATER_PARTS } from './later-parts.ts';
import { ScreenClub } from './ScreenClub.tsx';

/**
 * Blocks 1 to 4 show as P1, P2, P5 and P6. The menu and the address count from 1 but runAt counts
 * from 0, so runAt(3) opens on P6.
 */
const PLAN = aPlan([
  aBlock('silent_signal'),
  aBlock('storytelling'),
  aBlock('buddy_reading'),
  aBlock('learning_game'),
]);
const STARTED = '2026-01-17T10:00:00.000Z';
const runAt = (segment: number, startedAt = STARTED) =>
  startPlanRunAtSegment(PLAN, segment, startedAt, 'T1');

const find = (testid: string) => page.getByTestId(testid);
const shows = (view: string) => expect.element(find('club')).toHaveAttribute('data-screen', view);
/**
 * Reads the store and not the screen, so a test can tell a move that was written from one that was
 * only shown. It is undefined while the session has no run.
 */
const stored = async () => (await getStore().classSessions.get('session-1'))?.timeline_run;
/**
 * Starting a run already counts as one event, so a started run with one stored move gives 2.
 */
const storedMoves = async () => (await stored())?.events.length;

/**
 * A channel does not hear its own messages, so what a test posts through otherWindow never lands
 * in heard; only what the screen sends does.
 */
let otherWindow: BroadcastChannel;
let heard: unknown[];

// Unbundled, they take far longer to come than these tests wait between keys.
beforeAll(() => Promise.all(LATER_PARTS.map(part => part.fetchCode())));

beforeEach(async () => {
  // Without fake timers this changes only the date, so polls and waits still run in real time. It
  // is two hours after STARTED, on the same day.
  vi.setSystemTime('2026-01-17T12:00:00.000Z');
  await signInAs('TEACHER');
  heard = [];
  otherWindow = new BroadcastChannel(SCREEN_CHANNEL);
  otherWindow.onmessage = ({ data }) => heard.push(data);
});

afterEach(() => {
  otherWindow.close();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

/**
 * The session is stored and the address open before the screen mounts, so its first load finds
 * both. The fields come last and can replace the plan. The host is returned for tests that unmount
 * the screen.
 */
async function openScreen(fields: Partial<ClassSession>, query = {}): Promise<HTMLElement> {
  await getStore().classSessions.put(aSession({ club_plan: PLAN, ...fields }));
  await goTo(query);
  return mount(<ScreenClub />);
}

/**
 * The router takes up an address with a delay and then holds a new query object, so the wait
 * compares identity. Without it the screen could mount on the address of the step before.
 */
async function goTo(query: object): Promise<void> {
  const before = router.query;
  openRoute('/screen/club', { session: 'session-1', ...query });
  await expect.poll(() => router.query !== before).toBe(true);
}

/**
 * The picker has to be open before its block can be found in the document. The number is the
 * block's place in the menu, from 1.
 */
async function pick(block: number): Promise<void> {
  await find('live-block').click();
  await expect.element(find('block-picker')).toBeVisible();
  await userEvent.click(
    document.querySelector(`[data-testid="block-picker-block"][data-block="${block}"]`)!,
  );
}

/**
 * Plays another window that has changed the session's run. The store must be written first, as the
 * message carries no run.
 */
const announce = () => otherWindow.postMessage({ kind: 'timeline', class_session_id: 'session-1' });

test('a session without a run starts one at the block of the address, which counts once', async () => {
  // Block 3 is buddy_reading, hence P5. The start itself lands there, so the run holds one GOTO
  // and not a start followed by a move.
  const host = await openScreen({}, { block: 3 });
  await shows('P5');
  await expect.poll(() => heard).toEqual([{ kind: 'timeline', class_session_id: 'session-1' }]);
  expect((await stored())?.events).toMatchObject([{ kind: 'GOTO', by_seat: 'T1' }]);
  // The block is gone from the address once it is used; otherwise the second mount below would
  // jump back from P6 to P5.
  expect(location.hash).toBe('#/screen/club?session=session-1');

  await pick(4);
  await shows('P6');
  await expect.poll(storedMoves).toBe(2);
  // As after the lock screen.
  render(null, host);
  mount(<ScreenClub />);
  await shows('P6');

  // An address that names a block again is a new move: the start, the pick and this one make 3.
  await goTo({ block: 1 });
  await shows('P1');
  await expect.poll(storedMoves).toBe(3);
});

test('a move made in another window shows here, and is not written again', async () => {
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  // This run has a single event too. If the screen wrote the move again there would be 2, and
  // heard would not be empty.
  await getStore().classSessions.put(aSession({ timeline_run: runAt(3) }));
  announce();
  await shows('P6');
  expect([await storedMoves(), heard]).toEqual([1, []]);
});

test('steps stay in their block, but for the questions of a picture book; the game outlasts moves', async () => {
  await openScreen({ timeline_run: runAt(3) });
  await shows('P6');
  // Two presses of a give the two stars checked at the end. The arrows find no further step in
  // this block and do not leave it.
  await userEvent.keyboard('aa{ArrowRight}{ArrowLeft}');
  await shows('P6');

  await pick(2);
  await shows('P2');
  // Six steps lead from the cover through the book to its questions, and six more to the diamond
  // spot within them.
  await userEvent.keyboard('{ArrowRight}'.repeat(6));
  await shows('QA');
  await userEvent.keyboard('{ArrowRight}'.repeat(6));
  await expect.element(find('club-slot')).toHaveAttribute('data-spot', 'diamond');
  await userEvent.keyboard('{Escape}{ArrowLeft}');
  await shows('P2');

  await pick(4);
  await expect.element(find('club-game')).toHaveAttribute('data-stars', '2');
  // The start and the two picks make 3, so the steps between P2 and QA were not stored as moves.
  await expect.poll(storedMoves).toBe(3);
});

test('on a phone the laptop’s run moves only the phone’s screen', async () => {
  onPhoneOf();
  const timeline_run = { ...runAt(1), from_laptop: true };
  // The run is marked as the laptop's, so the pick must leave it equal to what was seeded, with no
  // message sent.
  await openScreen({ timeline_run });
  await shows('P2');
  await pick(4);
  await shows('P6');
  expect([await stored(), heard]).toEqual([timeline_run, []]);
});

test('a window that is closing no longer says that it shows the session', async () => {
  const teacher = otherEndOf(CLUB_VIEW_CHANNEL);
  const heardKinds = () => teacher.heard.map(({ kind }) => kind);
  const hello = { kind: 'hello', class_session_id: 'session-1' };
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  await expect.poll(heardKinds).toContain('view');
  // Emptied in place, because heardKinds reads this same array. From here on it holds only what
  // the closing window says.
  teacher.heard.length = 0;
  // That is another big screen's to answer.
  teacher.post({ ...hello, class_session_id: 'session-2' });
  // Opened last, it hears each message after the screen.
  const witness = otherEndOf(CLUB_VIEW_CHANNEL);
  dispatchEvent(new Event('pagehide'));
  teacher.post(hello);
  // Once the witness has the message, the screen has had it as well, so an answer to it would come
  // before what follows.
  await expect.poll(() => witness.heard).toContainEqual(hello);
  dispatchEvent(new Event('pagehide'));
  // The exact list matters: a view among these entries would mean that the closing window had
  // still answered for the session.
  await expect.poll(heardKinds).toEqual(['closed', 'closed']);
  // As when the browser's Back leads to it again.
  dispatchEvent(new Event('pageshow'));
  // Coming back reports the view by itself, without a new hello.
  await expect.poll(heardKinds).toEqual(['closed', 'closed', 'view']);
});

test.each([
  ['that has ended', { ended_at: STARTED }],
  ['of an earlier day', { session_date: '2026-01-10' }],
])('a session %s moves on the screen only, and none is started', async (_, over) => {
  // The address and the menu both still move the screen, but no run may come into the store and no
  // other window may hear of one.
  await openScreen(over, { block: 2 });
  await shows('P2');
  await pick(4);
  await shows('P6');
  expect([await stored(), heard]).toEqual([undefined, []]);

  // The second half gives the same session a run. The screen follows it, and yet a pick must leave
  // it exactly as it was stored.
  const timeline_run = runAt(1);
  await getStore().classSessions.put(aSession({ ...over, club_plan: PLAN, timeline_run }));
  announce();
  await expect.element(find('club')).toHaveAttribute('data-run', 'on');
  await pick(1);
  await shows('P1');
  expect([await stored(), heard]).toEqual([timeline_run, []]);
});

test('when the session is ended elsewhere, the screen stays at the block that it has followed', async () => {
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  await pick(2);
  await shows('P2');
  await expect.poll(storedMoves).toBe(2);
  // Another window has moved the run to block 4, away from the block picked here. That is the
  // place the screen has to keep after the end.
  const moved = aSession({ club_plan: PLAN, timeline_run: runAt(3) });
  await getStore().classSessions.put(moved);
  announce();
  await shows('P6');
  await getStore().classSessions.put({ ...moved, ended_at: STARTED });
  // The new class name is the sign that the second announcement has been taken in. As it is read
  // in the game, it also proves that the screen is still at block 4.
  await getStore().teams.put(aClass({ name: 'Comets' }));
  announce();
  await expect.element(find('club-game')).toHaveTextContent('Comets');
});

test('a class that was rehearsed begins with its first block', async () => {
  // The run is from the evening before the mocked day and stood at block 4. The screen must start
  // a new one at block 1, with another started_at.
  const rehearsed = runAt(3, '2026-01-16T18:00:00.000Z');
  await openScreen({ timeline_run: rehearsed });
  await shows('P1');
  await expect.poll(async () => (await stored())?.started_at).not.toBe(rehearsed.started_at);
});

test('a class made in another window shows here, although nobody comes back to this one', async () => {
  await openScreen({ timeline_run: runAt(3) });
  // The game must be on screen before the class is stored, or its first load could already bring
  // the name without any message.
  await expect.element(find('club-game')).toBeVisible();
  await getStore().teams.put(aClass({ name: 'Comets' }));
  otherEndOf('quorvel-club').post('classes');
  await expect.element(find('club-game')).toHaveTextContent('Comets');
});

test('another book in the same block starts at its cover; any other edit keeps the page', async () => {
  await openScreen({ timeline_run: runAt(1) });
  await shows('P2');
  // Three spaces turn three pages, from the cover at 0 to 3.
  await userEvent.keyboard('   ');
  await expect.element(find('live-story')).toHaveAttribute('data-at', '3');

  await storePlan('session-1', aPlan([...PLAN.blocks, aBlock('break')]), 'T1');
  announce();
  // The count of 5 shows that the edit has arrived; only then does an unchanged page prove
  // anything.
  await expect.element(find('club-class-state')).toHaveAttribute('data-blocks', '5');
  await expect.element(find('live-story')).toHaveAttribute('data-at', '3');

  const title = () => find('story-title-pill').element().textContent;
  const first = title();
  const otherBook = aBlock('storytelling', { content: { story: 'L09' } });
  // Replaces the second block, at index 1, with one of the same kind that has another book, so
  // only the book can be the reason for going back to 0.
  await storePlan('session-1', aPlan(spliced(PLAN.blocks, 1, 1, otherBook)), 'T1');
  announce();
  await expect.poll(title).not.toBe(first);
  expect(find('live-story').element()).toHaveAttribute('data-at', '0');
});

test('on another timeline the menu moves only the screen', async () => {
  const timeline_run = startRun('BIGSCREEN_60', STARTED);
  await openScreen({ timeline_run });
  await shows('P1');
  // PLAN has only four blocks, so a sixth shows that the menu lists the blocks of the other
  // timeline's day.
  await pick(6);
  await shows('P6');
  await find('live-block').click();
  await page.getByText('More').click();
  await expect.element(page.getByText('This class runs another timeline')).toBeVisible();
  expect([await stored(), heard]).toEqual([timeline_run, []]);
});

test('once the class is in its groups, their lesson counts though the weekly one was started', async () => {
  const timeline_run = startRun('BIGSCREEN_60', STARTED);
  await openScreen({ timeline_run });
  await shows('P1');
  // The start is the same as in the test before; only the picked block differs. P6 left the run as
  // it was, while P3 stores it with of_week false and tells the other windows.
  await pick(2);
  await shows('P3');
  await expect.poll(() => heard).toMatchObject([{ kind: 'timeline' }]);
  expect(await stored()).toMatchObject({ ...timeline_run, of_week: false });
});

test('a run that was started anew meanwhile is left alone and shown', async () => {
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  const anew = runAt(2, '2026-01-17T11:00:00.000Z');
  // Stored without an announcement, so the screen still believes in the old run when the pick is
  // made. It finds the new one while writing, drops the move and shows block 3 of the new run.
  await getStore().classSessions.put(aSession({ timeline_run: anew }));
  await pick(4);
  await shows('P5');
  expect(await stored()).toMatchObject(anew);
});

test('a session that was deleted meanwhile leaves the screen', async () => {
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  // Nobody announces this either. The empty list at the end shows that the attempted move did not
  // put the session back.
  await getStore().classSessions.delete('session-1');
  await pick(4);
  await expect.element(page.getByText('No class today')).toBeVisible();
  expect(await getStore().classSessions.list()).toEqual([]);
});

test('a load that arrives while a move is being written does not put the old block back', async () => {
  await getStore().classSessions.put(aSession({ timeline_run: runAt(0) }));
  const sessions = new ClubSessions('club-1');
  await sessions.load();
  const shown = () => sessions.records.value!.sessions[0]!;
  const busy = heldPromise();
  // Takes a turn in the store that ends only with busy, so the write below has to wait behind it
  // while loads can still read.
  void getStore().inTurn(() => busy.promise);

  const writing = sessions.writeGoto(shown(), 2, 'T1');
  await sessions.loadSession('session-1');
  await sessions.load();
  // The move is already shown, with 2 events, while the store still has 1. Both loads have read
  // that older run and must not have replaced the shown one.
  expect([shown().timeline_run?.events.length, await storedMoves()]).toEqual([2, 1]);
  busy.resolve();
  await writing;
  expect(shown().timeline_run).toEqual(await stored());
});

test('a plan that is saved while the run starts is the one that runs', async () => {
  await getStore().classSessions.put(aSession({ club_plan: PLAN }));
  const busy = heldPromise();
  // The order is the point: the held turn comes first, the edited plan waits behind it, and only
  // then does the screen start its run from the plan it could read.
  void getStore().inTurn(() => busy.promise);
  const edited = aPlan([aBlock('break'), ...PLAN.blocks]);
  void storePlan('session-1', edited, 'T1');
  await goTo({ block: 3 });
  mount(<ScreenClub />);
  await expect.element(find('club')).toHaveAttribute('data-run', 'on');

  busy.resolve();
  await expect.poll(async () => (await stored())?.pacing?.blocks).toEqual(edited.blocks);
  // The break put in front moves every block on by one: block 3 of the old plan is block 4 of the
  // edited one, so P5 stays on screen.
  await expect.element(find('club-class-state')).toHaveAttribute('data-block', '4');
  await shows('P5');
});

test('while a run cannot be stored the adult goes on by hand, and opening the session again starts it there', async () => {
  await getStore().classSessions.put(aSession({ club_plan: PLAN }));
  // Set up after the session is stored, as it makes each put into the database fail, the test's
  // own included.
  const write = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });
  await goTo({ block: 3 });
  mount(<ScreenClub />);
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  await expect.element(find('club')).toHaveAttribute('data-run', 'off');
  await shows('P5');
  await pick(4);
  await shows('P6');
  // One attempt, for the start. The pick moved the screen by hand and did not try to write.
  expect(write).toHaveBeenCalledOnce();
  await goTo({ block: 1 });
  await shows('P1');
  // Opened anew, it tries to start the run once more.
  await expect.element(find('club')).toHaveAttribute('data-run', 'off');
  await pick(4);
  await shows('P6');

  write.mockRestore();
  // What an open window hears when the address that it has is opened in it.
  dispatchEvent(new PopStateEvent('popstate'));
  await expect.element(find('club')).toHaveAttribute('data-run', 'on');
  await shows('P6');
  await expect.element(find('club-failure')).not.toBeInTheDocument();
  // The start is the only event, so the run begins at block 4, where the adult had got to, and the
  // moves made by hand are not replayed.
  await expect.poll(storedMoves).toBe(1);
});

test('a move that could not be stored is said until another window stores one', async () => {
  await openScreen({ timeline_run: runAt(0) });
  await shows('P1');
  // The failure begins only after the run is on screen, so it is the move and not the start that
  // cannot be stored.
  const write = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });
  await pick(4);
  await expect.element(find('club-failure')).toHaveTextContent('Could not save: The disk is full.');
  await shows('P6');

  write.mockRestore();
  // The other window's run stands at block 3. Taking it over moves the screen from P6 to P5 and
  // clears the message.
  await getStore().classSessions.put(aSession({ club_plan: PLAN, timeline_run: runAt(2) }));
  announce();
  await shows('P5');
  await expect.element(find('club-failure')).not.toBeInTheDocument();
});

test('records that cannot be read are not a day without a class', async () => {
  // Only queries fail, so openScreen can still store its session, and Try again has something to
  // find once reading works.
  const read = vi.spyOn(getStore(), 'queryRecords').mockRejectedValue(new Error('No access.'));
  await openScreen({ timeline_run: runAt(0) });
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not load: No access.');
  read.mockRestore();
  await page.getByRole('button', { name: 'Try again' }).click();
  await shows('P1');
});

test('a library book is shown while it is approved, and leaves the screen when it is rejected', async () => {
  const { pack } = BUNDLED_STORIES[0]!;
  const decide = (status: 'APPROVED' | 'REJECTED') =>
    changeStoryReviews(session.cohort!, reviews =>
      setStoryReview(reviews, pack, status, 'T1', STARTED, 'Read.'),
    );
  // The approval must be in the session's cohort before the screen opens, hence the refresh after
  // it.
  await decide('APPROVED');
  await session.refreshCohort();
  const book = { src: 'LIBRARY', story_id: pack.story_id } as const;
  const plan = aPlan([aBlock('storytelling', { content: { book } })]);
  await openScreen({ timeline_run: startPlanRunAtSegment(plan, 0, STARTED, null) });
  await expect.element(find('story-cover')).toHaveTextContent(pack.title);
  await decide('REJECTED');
  announce();
  // The block stays on screen under a general title; only the rejected book is gone.
  await expect.element(find('club-custom-title')).toHaveTextContent('Picture book');
});
