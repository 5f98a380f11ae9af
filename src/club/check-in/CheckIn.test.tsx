/*
 * Runs the check-in page in a browser window of phone size, with a teacher signed in, and taps
 * through it as an adult would. `openCheckIn` fills the store, opens the route and mounts the
 * page, in that order; a test then taps buttons by their accessible names and waits for the
 * progress line, which holds the counts and the state of saving together. After that it reads the
 * stored session or children to see what was really kept. Another window is played by writing to
 * the store directly, often followed by a screen message or a focus event. Another device is
 * played by merging a second copy of the session.
 */
import { render } from 'preact';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate, nowIso } from '../../base/dates.ts';
import { saveAttendance } from '../../data/club/save-attendance.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { presentIds } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { mergeSession } from '../../rules/sync/merge/merge-session.ts';
import { SaveFailureBanner } from '../../shell/frame/SaveFailureBanner.tsx';
import { openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { postScreenMessage } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { asksBeforeClosing } from '../../testing/closing-window.ts';
import { aChild, aClass, aSession, marks } from '../../testing/club/club.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { lockAndUnlock } from '../../testing/lock.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { tapQuickly } from '../../testing/second-click.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { PhoneCheckIn } from './PhoneCheckIn.tsx';
import { unsavedMarksOf } from './unsaved-marks.ts';

/**
 * Set by `openCheckIn`; a test that measures, searches or unmounts the page through it has to call
 * that first.
 */
let host: HTMLElement;

beforeEach(async () => {
  // The width counts: the test with large type compares the page's scroll width with these 360
  // pixels.
  await page.viewport(360, 740);
  await signInAs('TEACHER');
});

// A save that outlasts its test fails without a store, and the marks of the next tests then have another day.
afterEach(async () => {
  // The state of saving is looked up by session and not through the page, so it can still be asked
  // after a test has unmounted the panel.
  const unsaved = unsavedMarksOf(aSession());
  await expect.poll(() => unsaved.isSaving).toBe(false);
});

/** Children 01, 02, 03 …, who all missed the week before, at the check-in. */
async function openCheckIn(count: number, day: Partial<ClassSession> = {}): Promise<string[]> {
  // Ids count from 0 but names and codes from 1: i = 1 gives `child-01`, “Child 02” and `ZLM-2`. A
  // test that taps “Child 02” therefore finds its mark under `child-01`.
  const ids = Array.from({ length: count }, (_, i) => `child-${String(i).padStart(2, '0')}`);
  await getStore().students.putMany(
    ids.map((student_id, i) =>
      aChild({
        student_id,
        learner_code: `ZLM-${i + 1}`,
        display_name: `Child ${String(i + 1).padStart(2, '0')}`,
        consecutive_absences: 1,
      }),
    ),
  );
  // Backs up the streak of 1 with a real absence a week before `session-1`, so that a new “Absent”
  // makes it 2 and a “Present” makes it 0.
  const missed = aSession({
    class_session_id: 'missed',
    week_number: 1,
    session_date: '2026-01-10',
    attendance_records: marks(Object.fromEntries(ids.map(id => [id, 'A']))),
  });
  // `day` overrides single fields of `session-1`. Without it the session keeps its fixed date, 17
  // January 2026, which is not today.
  await getStore().classSessions.putMany([missed, aSession(day)]);
  openRoute('/phone/checkin', { id: 'session-1' });
  // The router takes up the new address a little later than `openRoute` returns; mounting before
  // that would draw the page without its session.
  await expect.poll(() => router.query.get('id')).toBe('session-1');
  host = mount(<PhoneCheckIn />);
  // This button is drawn with the panel, so seeing it means that the days have been read and the
  // rows can be tapped.
  await expect.element(page.getByRole('button', { name: 'All present' })).toBeVisible();
  return ids;
}

/**
 * The spans of this line have no space between them, which is why the expected texts read like “1
 * present8 absent”.
 */
const progress = () => page.getByRole('status', { name: 'Check-in progress' });
/**
 * Names match exactly, since a looser match would let “Child 01” also find a longer label that
 * contains it, such as “Child 01 ZLM-1”.
 */
const ofChild = (name: string, mark: string) =>
  page.getByRole('group', { name, exact: true }).getByRole('button', { name: mark, exact: true });
const stored = () => getStore().classSessions.get('session-1');

test('everyone else is absent only once the adult has seen who that is, also behind a search', async () => {
  // Nine children are the fewest for which the search box is drawn.
  await openCheckIn(9);
  await page.getByRole('searchbox', { name: 'Find a child' }).fill('child 02');
  await ofChild('Child 02', 'Present').click();
  await ofChild('Child 02', 'Practised at home').click();
  // The search shows one child, yet the button counts the whole club: 9 children less the one
  // marked are 8.
  await page.getByRole('button', { name: 'Everyone else absent (8)' }).click();
  const question = page.getByRole('alertdialog', { name: 'Mark 8 children absent?' });
  // Child 09 does not match the search, so its name in the question proves that the hidden
  // children are listed too.
  await expect.element(question.getByText('Child 09')).toBeVisible();
  await question.getByRole('button', { name: 'Mark absent' }).click();
  await expect.element(progress()).toHaveTextContent('1 present8 absent0 not markedSaved');
  // Child 02 was marked first and so has the first record; marking the others must leave its home
  // tick alone.
  expect((await stored())?.attendance_records[0]).toMatchObject({ home_practised: true });
  // The streak was 1 from the week before, and this absence adds one.
  expect((await getStore().students.get('child-00'))?.consecutive_absences).toBe(2);
});

test('a finished check-in of today leads to the session, until that has begun', async () => {
  // The way on is offered only on the session's own day, so the fixed date will not do here.
  await openCheckIn(2, { session_date: localDate() });
  const next = page.getByTestId('check-in-next');
  for (const name of ['Child 01', 'Child 02']) await ofChild(name, 'Absent').click();
  // Nobody is unmarked now, but nobody came either, and such a check-in does not count as done.
  await expect.element(progress()).toHaveTextContent('0 present2 absent0 not markedSaved');
  await expect.element(next).not.toBeInTheDocument();
  await ofChild('Child 02', 'Present').click();
  await expect.element(next).toHaveTextContent('Check-in is done.');
  await expect.element(next.getByRole('link')).toHaveAttribute('href', '#/class?session=session-1');
  // The marks have to be stored before the session is changed from outside, so that the next steps
  // start from a settled record.
  await expect.element(progress()).toHaveTextContent('Saved');
  // A run started now falls on the session's day, which is what takes the way on away again.
  const timeline_run = { template: 'x', started_at: nowIso(), events: [] };
  await updateSession('session-1', held => ({ ...held, timeline_run }));
  postScreenMessage({ kind: 'timeline', class_session_id: 'session-1' });
  await expect.element(next).not.toBeInTheDocument();
});

test('thirty quick taps are stored in order, with the streaks, while another window runs the class', async () => {
  const ids = await openCheckIn(30);
  // Plays the window that runs the class: each round replaces the timeline of the stored session
  // and spreads the rest, so marks saved in between stay.
  const run = async () => {
    for (let block = 1; block <= 10; block++) {
      const event = { kind: 'GOTO', block, at: '2026-01-17T09:00:00.000Z', by_seat: null } as const;
      const timeline_run = { template: 'x', started_at: event.at, events: [event] };
      await updateSession('session-1', session => ({ ...session, timeline_run }));
      postScreenMessage({ kind: 'timeline', class_session_id: 'session-1' });
    }
  };
  // Not awaited yet, so that these ten writes fall between the taps below.
  const running = run();
  // The list is fixed when it is read, so each wait below watches the very button that was
  // clicked. If a redraw replaced the buttons, the old one would never turn pressed and the test
  // would fail.
  for (const button of document.querySelectorAll<HTMLElement>('button[aria-label="Present"]')) {
    button.click();
    // Asks every millisecond, so that the next tap follows as soon as the last one shows.
    await expect.poll(() => button.ariaPressed, { interval: 1 }).toBe('true');
  }
  // The other window must have finished, or the stored timeline could still hold an earlier block
  // than 10.
  await running;
  await expect.element(progress()).toHaveTextContent('30 present0 absent0 not markedSaved');
  const session = await stored();
  // The buttons were tapped from top to bottom, so the records have to stand in the order of the
  // ids; a lost or overtaken save would show here.
  expect(session?.attendance_records.map(mark => mark.student_id)).toEqual(ids);
  // Each child was away the week before and is here now, which is what asks for the card.
  expect(session?.attendance_records.every(mark => mark.needs_catchup_card)).toBe(true);
  // Arrays must agree in length, so this also says that only the event of the last round is left.
  expect(session?.timeline_run?.events).toMatchObject([{ block: 10 }]);
  const children = await getStore().students.list();
  expect(children.map(child => child.consecutive_absences)).toEqual(ids.map(() => 0));
});

test('quick taps mark one child after the other; a double tap at “Home” ticks it once', async () => {
  await openCheckIn(2);
  await getStore().teams.put(aClass({ team_id: 'iroko' }));
  // Moves “Child 02” to another class, so that the two quick taps fall into different lists. They
  // must still count as taps on neighbours.
  await getStore().students.put({
    ...(await getStore().students.get('child-01'))!,
    team_id: 'iroko',
  });
  // Makes the page read the children again; two lists then show that the move has arrived.
  announceMerge(() => '/checkin');
  await expect.poll(() => page.getByRole('list', { name: 'Children' }).elements().length).toBe(2);
  tapQuickly(ofChild('Child 01', 'Present'), ofChild('Child 02', 'Absent'));
  await expect.element(progress()).toHaveTextContent('1 present1 absent0 not markedSaved');
  const home = ofChild('Child 01', 'Practised at home');
  // Home is a toggle, so if both taps counted the tick would be off again in the end.
  tapQuickly(home, home);
  await expect.element(home).toHaveAttribute('aria-pressed', 'true');
});

test('a mark that could not be stored is not lost: it goes with the next one', async () => {
  await openCheckIn(2);
  // Refuses one write only; the save that follows the next tap goes through.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The device is full.'));
  await ofChild('Child 01', 'Present').click();
  await expect.element(page.getByText('Could not save: The device is full.')).toBeVisible();
  // The refused write left nothing behind, so the mark now lives in this window alone, and closing
  // it has to ask first.
  expect((await stored())?.attendance_records).toEqual([]);
  expect(asksBeforeClosing()).toBe(true);
  await ofChild('Child 02', 'Absent').click();
  await expect.element(progress()).toHaveTextContent('Saved');
  expect(asksBeforeClosing()).toBe(false);
  // Both marks are stored by the second save, in the order in which they were tapped.
  expect((await stored())?.attendance_records).toMatchObject([{ status: 'P' }, { status: 'A' }]);
});

test('whoever locks the device right after a tap does not lose the mark', async () => {
  await openCheckIn(2);
  // Sends the click straight to the element. A click through the page's locator takes time of its
  // own, in which the save could finish before the lock.
  ofChild('Child 01', 'Present')
    .element()
    .dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await lockAndUnlock();
  expect((await stored())?.attendance_records).toMatchObject([{ status: 'P' }]);
});

test('a check-in of an earlier day leads nowhere', async () => {
  await openCheckIn(2);
  await page.getByRole('button', { name: 'All present' }).click();
  // The line shows that nobody is left to mark, so the date alone keeps the way on from appearing.
  await expect.element(progress()).toHaveTextContent('2 present0 absent0 not markedSaved');
  await expect.element(page.getByTestId('check-in-next')).not.toBeInTheDocument();
});

test('the Tab key stops at nothing behind the search bar or the message at the foot', async () => {
  // Enough rows to scroll at this height, and today's date, so that the message at the foot is
  // there to cover something.
  await openCheckIn(14, { session_date: localDate() });
  await page.getByRole('button', { name: 'All present' }).click();
  await expect.element(progress()).toHaveTextContent('Saved');
  await expect.element(page.getByTestId('check-in-next')).toBeVisible();
  const first = ofChild('Child 01', 'Present').element() as HTMLElement;
  const last = ofChild('Child 14', 'Practised at home').element();
  // Presses the key until `end` has the focus and checks each stop on the way. The topmost element
  // one pixel inside the upper and the lower edge must be the focused one or lie within it; under
  // the sticky bar or the message it would be another.
  const goOn = async (key: string, end: Element) => {
    while (document.activeElement !== end) {
      await userEvent.keyboard(key);
      const at = document.activeElement!;
      const { left, top, right, bottom } = at.getBoundingClientRect();
      for (const y of [top + 1, bottom - 1]) {
        expect(at.contains(document.elementFromPoint((left + right) / 2, y))).toBe(true);
      }
    }
  };
  first.focus();
  // Going down brings stops up against the message at the foot, going back brings them up against
  // the bar at the top, so both ways are needed.
  await goOn('{Tab}', last);
  await goOn('{Shift>}{Tab}{/Shift}', first);
  // The form stands between the bar and the list, so its fields are checked on the way back up as
  // well.
  await page.getByRole('button', { name: '+ New child' }).click();
  (ofChild('Child 04', 'Present').element() as HTMLElement).focus();
  await goOn('{Shift>}{Tab}{/Shift}', page.getByLabelText('Name', { exact: true }).element());
});

test('a new child’s form stays as typed while the class runs on; the child is then here', async () => {
  await openCheckIn(1);
  await page.getByRole('button', { name: '+ New child' }).click();
  await page.getByRole('textbox', { name: 'Name', exact: true }).fill('Zikora');
  // Another window renames the session while the form is half filled in.
  await updateSession('session-1', session => ({ ...session, session_name: 'Party' }));
  postScreenMessage({ kind: 'timeline', class_session_id: 'session-1' });
  // The new name shows that the panel has been drawn again, so what was typed before has been
  // through that redraw when the rest is filled in.
  await expect.element(page.getByRole('heading', { name: /Party/ })).toBeVisible();
  await page.getByRole('spinbutton', { name: 'Age' }).fill('7');
  await page.getByRole('checkbox').click();
  await page.getByLabelText('Consent form number').fill('F-9');
  await page.getByLabelText('Date on the consent form').fill('2026-01-05');
  await page.getByRole('button', { name: 'Add and mark present' }).click();
  await expect.element(ofChild('Zikora', 'Present')).toHaveAttribute('aria-pressed', 'true');
  // The new child is present and the one who was there before is still unmarked.
  await expect.element(progress()).toHaveTextContent('1 present0 absent1 not markedSaved');
  // There is a single record, and its id leads to the child that the form created.
  const [mark] = (await stored())?.attendance_records ?? [];
  expect(await getStore().students.get(mark?.student_id ?? '')).toMatchObject({
    display_name: 'Zikora',
    learner_code: 'ZLM-002',
  });
});

test('a tap brings back neither a child nor a session that another window deleted', async () => {
  await openCheckIn(2);
  // `child-00` is “Child 01”, whose row is still on the page when it is tapped next.
  await getStore().deleteStudent('child-00', { by_seat: null, by_roles: [] });
  await ofChild('Child 01', 'Present').click();
  // The tap on the deleted child counts for nothing, and the total falls from two children to one.
  await expect.element(progress()).toHaveTextContent('0 present0 absent1 not markedSaved');
  await getStore().deleteClassSession('session-1');
  await ofChild('Child 02', 'Present').click();
  await expect.element(page.getByText('This session is not on this device.')).toBeVisible();
  // Saving a mark must not write the session back, nor the child with it.
  expect(await stored()).toBeUndefined();
  expect(await getStore().students.get('child-00')).toBeUndefined();
});

test('“Mark absent” leaves out whoever another window marked, whether this one has read that or not', async () => {
  await openCheckIn(4);
  await ofChild('Child 01', 'Present').click();
  await page.getByRole('button', { name: 'Everyone else absent (3)' }).click();
  // Stores a mark as another window would, past this page. The home tick tells these marks apart
  // from the ones made here.
  const markElsewhere = (id: string) =>
    saveAttendance('session-1', [{ ...marks({ [id]: 'P' })[0]!, home_practised: true }], {
      sessions: [],
      students: [],
    });
  await markElsewhere('child-01');
  // Coming back into focus makes the page read again, so the open question goes from 3 children
  // down to 2.
  window.dispatchEvent(new Event('focus'));
  const question = page.getByRole('alertdialog', { name: 'Mark 2 children absent?' });
  await expect.element(question).not.toHaveTextContent('Child 02');
  // This time nothing tells the page, so the question still lists Child 03 when it is confirmed,
  // and the save itself has to leave that child out.
  await markElsewhere('child-02');
  await question.getByRole('button', { name: 'Mark absent' }).click();
  // Child 01 was marked here, Children 02 and 03 elsewhere, so only Child 04 becomes absent.
  await expect.element(progress()).toHaveTextContent('3 present1 absent0 not markedSaved');
  const saved = (await stored())?.attendance_records;
  expect(saved?.filter(mark => mark.home_practised)).toHaveLength(2);
  expect(saved?.at(-1)).toMatchObject({ student_id: 'child-03', status: 'A' });
  // `onlyIfUnmarked` is a condition for the save and must not end up in the stored record.
  expect(saved?.at(-1)).not.toHaveProperty('onlyIfUnmarked');
});

test('“Mark absent” gives way to a mark that a phone made before, once their records meet', async () => {
  await openCheckIn(3);
  // One minute older than the marks made below. By time alone the later “absent” would win, and
  // that is what must not happen.
  const updated_at = new Date(Date.now() - 60_000).toISOString();
  const [seen] = marks({ 'child-01': 'P' });
  const onPhone = aSession({
    attendance_records: [{ ...seen!, home_practised: true, updated_at }],
  });
  await ofChild('Child 01', 'Present').click();
  await page.getByRole('button', { name: 'Everyone else absent (2)' }).click();
  await page.getByRole('button', { name: 'Mark absent' }).click();
  await expect.element(progress()).toHaveTextContent('1 present2 absent0 not markedSaved');
  const merged = mergeSession((await stored())!, onPhone).attendance_records;
  // Child 02 was marked absent here as one of the others, so the phone's “present” wins, with its
  // home tick; Child 03 has no mark on the phone and stays absent.
  expect(merged.map(mark => mark.status)).toEqual(['P', 'P', 'A']);
  expect(merged[1]?.home_practised).toBe(true);
});

test('whoever is here by “All present” stays so beside a later “Everyone else absent” on another device', async () => {
  await openCheckIn(2);
  await page.getByRole('button', { name: 'All present' }).click();
  await expect.element(progress()).toHaveTextContent('2 present0 absent0 not markedSaved');
  // Keeps the session as the first device has it, with both children present.
  const early = (await stored())!;
  // Empties the session to play a second device that has not seen those marks.
  await updateSession('session-1', session => ({ ...session, attendance_records: [] }));
  postScreenMessage({ kind: 'timeline', class_session_id: 'session-1' });
  await ofChild('Child 01', 'Present').click();
  await page.getByRole('button', { name: 'Everyone else absent (1)' }).click();
  await page.getByRole('button', { name: 'Mark absent' }).click();
  await expect.element(progress()).toHaveTextContent('1 present1 absent0 not markedSaved');
  const late = (await stored())!;
  // One name sorts early and one late, so the result can't hang on how the names of the devices
  // compare.
  for (const updated_by_device of ['a-phone', 'z-phone']) {
    const attendance_records = early.attendance_records.map(mark => ({
      ...mark,
      updated_by_device,
    }));
    const merged = mergeSession({ ...early, attendance_records }, late).attendance_records;
    // Child 02 is present in `early` and absent in `late`; the mark that says the child came has
    // to win both times.
    expect(merged.map(mark => mark.status)).toEqual(['P', 'P']);
  }
});

/** Child 30 is marked, far down the list, while the store refuses every write. */
async function markWithoutSaving() {
  // With thirty rows the last one is well below the first screen, so the message must be seen from
  // there too.
  await openCheckIn(30);
  mount(<SaveFailureBanner />);
  // Refuses writes until the caller restores the returned spy.
  const write = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('The device is full.'));
  await ofChild('Child 30', 'Present').click();
  await expect.element(page.getByText('Could not save: The device is full.')).toBeInViewport();
  return write;
}

const banner = () => page.getByTestId('save-failure');
const storedIds = async () => (await stored())?.attendance_records.map(mark => mark.student_id);

test.each([
  ['another session is chosen', () => openRoute('/phone/checkin', { id: 'missed' })],
  ['the page is left', () => render(null, host)],
  ['the device is locked', () => lockAndUnlock()],
])('a mark that could not be stored is tried again when %s', async (_, leave) => {
  // The store works again before the panel is left, so the try that leaving sets off can succeed.
  (await markWithoutSaving()).mockRestore();
  await leave();
  // Nothing here waits for that save, so the store is asked until the mark of Child 30,
  // `child-29`, is there.
  await expect.poll(storedIds).toEqual(['child-29']);
});

test('marks that still can’t be stored are reported away from the panel, and outlast a lock', async () => {
  const write = await markWithoutSaving();
  // Read before the lock, because unlocking needs to know who was signed in.
  const { teacher_id } = session.teacher!;
  await session.lock();
  // Away from the panel the message has to say which check-in it means, so it names the day.
  await expect
    .element(banner())
    .toHaveTextContent('Could not save the check-in of Sat 17 Jan 2026: The device is full.');
  // Chosen while locked, so that unlocking opens another session and the failed one has no panel
  // to save it.
  openRoute('/phone/checkin', { id: 'missed' });
  await session.unlock(teacher_id, TEST_PIN);
  await expect.element(progress()).toHaveTextContent('0 present30 absent');
  write.mockRestore();
  await banner().getByRole('button', { name: 'Try again' }).click();
  await expect.poll(storedIds).toEqual(['child-29']);
  openRoute('/phone/checkin', { id: 'session-1' });
  // Back at the first session, the mark is there: 1 of 30 children, which leaves 29.
  await expect.element(progress()).toHaveTextContent('1 present0 absent29 not markedSaved');
  await expect.element(banner()).not.toBeInTheDocument();
});

const boxOf = (found: { element(): Element }) => found.element().getBoundingClientRect();

test('the first match of a search is in view, however far the list was scrolled', async () => {
  await openCheckIn(60);
  // Puts the list far down before anything is typed.
  ofChild('Child 50', 'Present').element().scrollIntoView();
  const search = page.getByRole('searchbox', { name: 'Find a child' });
  // Focus and typing must not scroll by themselves, or the test would pass without the page's own
  // scrolling.
  search.element().focus({ preventScroll: true });
  // Matches all 60 children, so the list does not become shorter and cannot slide into view on its
  // own.
  await userEvent.keyboard('child');
  // A gap of 0 or less would mean that the row is hidden behind the bar, one of 200 or more that
  // it is not directly below it.
  await expect
    .poll(() => boxOf(ofChild('Child 01', 'Present')).top - boxOf(search).bottom)
    .toSatisfy((gap: number) => gap > 0 && gap < 200);
});

test('two children of one name show their codes, the others don’t', async () => {
  // A second “Child 01” under an id of its own, beside the one that `openCheckIn` adds.
  await getStore().students.put(aChild({ display_name: 'Child 01', learner_code: 'ZLM-77' }));
  await openCheckIn(2);
  // Only direct children of the row, since the Home button has a span as well.
  const names = [...host.querySelectorAll('li > span')].map(name => name.textContent.trim());
  expect(names).toEqual(['Child 01 ZLM-1', 'Child 01 ZLM-77', 'Child 02']);
});

test('the first and the last mark move no row, at any width', async () => {
  await openCheckIn(60);
  const row = ofChild('Child 02', 'Present').element();
  // Measures one row at 181 widths, from 280 to 1000 pixels in steps of 4, as a text above the
  // list may wrap at some widths and not at others. Each entry carries its width, so a failure
  // tells where the row moved.
  const topsByWidth = () => {
    const tops = [];
    for (let width = 280; width <= 1000; width += 4) {
      host.style.width = `${width}px`;
      // Taken from the top of the page's own element, so scrolling does not change it.
      const top = row.getBoundingClientRect().top - host.getBoundingClientRect().top;
      tops.push(`${width}: ${Math.round(top)}`);
    }
    host.style.width = '';
    return tops;
  };
  const before = topsByWidth();
  await ofChild('Child 01', 'Present').click();
  await expect.element(progress()).toHaveTextContent('1 present0 absent59 not markedSaved');
  // Compares the list without marks, with one and with all of them, as the counts and the labels
  // of the buttons differ in length each time.
  expect(topsByWidth()).toEqual(before);
  await page.getByRole('button', { name: 'Everyone else present (59)' }).click();
  await expect.element(progress()).toHaveTextContent('60 present0 absent0 not markedSaved');
  expect(topsByWidth()).toEqual(before);
});

test('large type does not make the page wider than the phone', async () => {
  const root = document.documentElement;
  // Twice the usual 16 pixels of a browser.
  root.style.fontSize = '32px';
  // Runs after a failure too; otherwise later tests would be measured in large type.
  onTestFinished(() => void root.style.removeProperty('font-size'));
  await openCheckIn(12);
  expect(root.scrollWidth).toBe(360);
});

test.each([undefined, 'session-1'])(
  'a phone that lacks today’s session gets it from the laptop: %s',
  async id => {
    // Seven days of 86,400,000 milliseconds each; the only stored session is thus not today's.
    const lastWeek = localDate(new Date(Date.now() - 7 * 86_400_000));
    await getStore().classSessions.put(aSession({ session_date: lastWeek }));
    onPhoneOf();
    openRoute('/phone/checkin', { id });
    // An address without an id gives `null` here, not `undefined`.
    await expect.poll(() => router.query.get('id')).toBe(id ?? null);
    mount(<PhoneCheckIn />);
    const ways = page.getByTestId('other-day').getByRole('link');
    await expect.element(ways).toHaveTextContent('Sync with the laptop');
  },
);

test.each([-7, 7])(
  'the check-in of %i days from now leads to today’s, and can be filled in all the same',
  async days => {
    // Today's session is stored as well, so there is something for the notice to lead to.
    const today = aSession({ class_session_id: 'today', session_date: localDate() });
    await getStore().classSessions.put(today);
    await openCheckIn(1, { session_date: localDate(new Date(Date.now() + days * 86_400_000)) });
    const notice = page.getByTestId('other-day');
    await expect.element(notice).toHaveTextContent('This check-in is for another day.');
    await ofChild('Child 01', 'Present').click();
    // Being of another day does not lock the session: the mark is stored under `session-1` as
    // usual.
    await expect.poll(async () => [...presentIds((await stored())!)]).toEqual(['child-00']);
    await notice.getByRole('link', { name: 'Open today’s session' }).click();
    await expect.poll(() => router.query.get('id')).toBe('today');
    await expect.element(notice).not.toBeInTheDocument();
  },
);
