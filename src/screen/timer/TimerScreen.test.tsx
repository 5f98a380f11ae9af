/*
 * Runs the timer screen in a real browser against the store, with sessions put there directly and
 * moves announced over the screen channel as another window would. Each test checks what the
 * projector shows, and several also read the stored run's events, because a screen can look right
 * while the wrong thing was saved. The clock is stopped before each test, so remaining times are
 * exact and move only when a test sets them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { sessionTemplates } from '../../rules/course/plan/template-pacings.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { gotoSegment, startRun, type TimelineRun } from '../../rules/course/run/session-clock.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { openProjector, otherEndOf } from '../../testing/big-screen.ts';
import { aChild, aClass, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import TimerScreen from './TimerScreen.tsx';

const ID = 'timer-screen-session';
const shown = (testid: string) => page.getByTestId(testid);
/**
 * Kinds only, in stored order, read from the store and not from the screen; undefined if there is
 * no session or no run.
 */
const storedEvents = async () =>
  (await getStore().classSessions.get(ID))?.timeline_run?.events.map(({ kind }) => kind);

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().teams.put(aClass());
  // Stops the clock. Fake timers would not: every poll moves them on.
  vi.setSystemTime(Date.now());
});

afterEach(() => vi.useRealTimers());

/**
 * The session is stored before the screen mounts, so the first load finds it. Without a run the
 * key is left out altogether instead of being set to undefined.
 */
async function showToday(timeline_run?: TimelineRun) {
  const today = { class_session_id: ID, session_date: localDate() };
  await getStore().classSessions.put(aSession({ ...today, ...(timeline_run && { timeline_run }) }));
  await openProjector('/screen/timer');
  mount(<TimerScreen />);
}

test('Space starts the class, which then follows the moves of other windows and names no level', async () => {
  // 86,400,000 ms is 24 hours, so this run belongs to an earlier day and the screen must still
  // offer to start the class.
  const dayBefore = new Date(Date.now() - 86_400_000).toISOString();
  // Rehearsed.
  await showToday(startRun('CLUB_120', dayBefore, null, { eventDriven: true, by_seat: null }));
  await expect.element(shown('screen-start')).toBeVisible();
  await userEvent.keyboard(' ');
  await expect.element(shown('screen-part')).toHaveTextContent('Part 1 of');
  await expect.element(shown('screen-group-badge').first()).toHaveTextContent('Sunrise');
  // An event-driven run has no clock to show, and starting the class is not announced as a change
  // of part.
  expect([shown('screen-overlay').query(), shown('screen-remaining').query()]).toEqual([
    null,
    null,
  ]);

  // Writes the new run first and posts afterwards, so that a screen which reloads on the message
  // finds the move already stored.
  async function moveTo(part: number) {
    await updateSession(ID, stored => ({
      ...stored,
      timeline_run: gotoSegment(null, stored.timeline_run!, part, new Date().toISOString(), null),
    }));
    otherEndOf(SCREEN_CHANNEL).post({ kind: 'timeline', class_session_id: ID });
  }
  await moveTo(1);
  await expect.element(shown('screen-overlay')).toHaveTextContent('Time to change!');
  expect(document.body.textContent).toContain('sound buttons');
  expect(document.body.textContent).not.toMatch(/\b(F1|F2|INT|ADV)\b/);
  // The first Space ends the overlay. The second reaches the screen, which ignores it because this
  // run has no clock to pause; the events at the end confirm that.
  await userEvent.keyboard('  ');
  // Part indexes count from 0, so the number of segments is one past the last part and means the
  // end of the class.
  await moveTo(sessionTemplates().get('CLUB_120')!.segments.length);
  await expect.element(shown('screen-overlay')).toHaveTextContent('The class is over.');
  await expect.element(shown('screen-finished')).toBeInTheDocument();
  // One event from the start and one from each of the two moves; a PAUSE here would mean that
  // Space had got through.
  expect(await storedEvents()).toEqual(['GOTO', 'GOTO', 'GOTO']);
});

test('on a phone the laptop’s class pauses there alone', async () => {
  onPhoneOf();
  const run = startRun('MODE_B', new Date().toISOString());
  await showToday({ ...run, from_laptop: true });
  await expect.element(shown('screen-remaining')).toBeVisible();
  await userEvent.keyboard(' ');
  await expect.element(shown('screen-paused')).toBeVisible();
  // The screen shows the pause, yet the stored run has no event: on this device a run marked
  // `from_laptop` is paused without being written.
  expect(await storedEvents()).toEqual([]);
});

test('a title that may not go on the big screen stays out of the adults’ notes, too', async () => {
  const titled = (instance_id: string, card_title: string) =>
    aBlock('custom_card', { instance_id, content: { card_title } });
  // The order fixes the part numbers used below: index 0 is the song, and index 2, the tests, is
  // shown as part 3 of 4.
  const blocks = [
    titled('song', 'Birthday song'),
    titled('praise', 'Ada: best reader, score 10'),
    aBlock('one_to_one_tests', { content: { card_title: 'Obi moves to level 2' } }),
    aBlock('typed', { type_id: 'bt-1', type_name: 'Uche, our winner', duration_min: 10 }),
  ];
  const runAt = (part: number) =>
    startPlanRunAtSegment(aPlan(blocks), part, new Date().toISOString(), null);
  await showToday(runAt(0));
  await expect.element(shown('screen-now').first()).toHaveTextContent('"Birthday song"');
  // The praise card is the next part at this moment, so its title must not show up in the "Next"
  // line either.
  expect(document.body.textContent).not.toMatch(/Ada|Obi|Uche/);

  await updateSession(ID, stored => ({ ...stored, timeline_run: runAt(2) }));
  otherEndOf(SCREEN_CHANNEL).post({ kind: 'timeline', class_session_id: ID });
  await expect.element(shown('screen-part')).toHaveTextContent('Part 3 of 4');
  expect(document.body.textContent).not.toMatch(/Ada|Obi|Uche/);
});

test('a note that came with a plan names no child, and no level but by its shape', async () => {
  await getStore().students.put(aChild({ display_name: 'Chidi N.' }));
  // Three cases: the full display name, a level code, and the first name alone in small letters.
  const staff_notes = {
    T1: 'Call Chidi N. first, he scored 3 of 24',
    T2: 'Sing with F2 by the door',
    T3: 'Ask chidi to help',
  };
  const plan = aPlan([aBlock('break', { staff_notes })]);
  await showToday(startPlanRunAtSegment(plan, 0, new Date().toISOString(), null));
  // Columns follow the seats, so the second is T2. Its level became a shape without text; T1's
  // note named a child, and a general text stands there instead.
  await expect.element(shown('screen-now').nth(1)).toHaveTextContent('Sing with by the door');
  await expect.element(shown('screen-now').first()).toHaveTextContent('Everyone looks far away');
  expect(document.body.textContent).not.toMatch(/chidi|scored|F2/i);
});

test('a clock-driven class pauses on Space, but not by the key that ends a cover', async () => {
  // Fourteen minutes in with 1:00 left means a first part of 15 minutes. The 61 seconds added
  // below end one second into the second part.
  await showToday(startRun('MODE_B', new Date(Date.now() - 14 * 60_000).toISOString()));
  await expect.element(shown('screen-remaining')).toHaveTextContent('1:00');
  await expect.element(shown('screen-pre-switch')).toBeVisible();
  vi.setSystemTime(Date.now() + 61_000);
  await expect.element(shown('screen-overlay')).toHaveAttribute('data-kind', 'PART');
  // The first Space ends the overlay, and after `b` and another Space the screen is not dark
  // either. Had one of these Spaces reached the run, the next one would not leave a lone PAUSE.
  await userEvent.keyboard(' b ');
  expect([shown('screen-overlay').query(), shown('screen-dark').query()]).toEqual([null, null]);

  await userEvent.keyboard(' ');
  await expect.element(shown('screen-paused')).toBeVisible();
  expect(await storedEvents()).toEqual(['PAUSE']);
  await userEvent.keyboard(' ');
  await expect.poll(storedEvents).toEqual(['PAUSE', 'RESUME']);
});

test('a session that was deleted meanwhile leaves the screen and is not stored again', async () => {
  await showToday();
  await expect.element(shown('screen-start')).toBeVisible();
  // Deleted behind the screen's back, while the start button is still up. The press must then find
  // no session and must not write the old one back.
  await getStore().classSessions.delete(ID);
  await userEvent.keyboard(' ');
  await expect.element(page.getByRole('heading', { name: 'No class today' })).toBeVisible();
  expect(await getStore().classSessions.get(ID)).toBeUndefined();
});
