/*
 * Runs the whole board in a real browser against the real store. `showBoard` signs in, fills the
 * store, sets the route and mounts, in that order; the tests then press what an adult would press
 * and check both the page and what was stored. Several write to the store behind the board's back
 * to play another window, and then send a `focus` event to make it read again. Storage failures
 * and slow reads are staged with spies on the browser's database and on the store.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../../base/dates.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import { isAssessmentBlock } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import { openRoute, type QueryInit, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { onPhoneOf } from '../../../testing/devices/phone.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { resizeWindow } from '../../../testing/window-size.ts';
import { boardHref } from '../../runs/board-href.ts';
import { ToAssess } from './ToAssess.tsx';

// A test that fails before its own `mockRestore` would otherwise leave storage broken, and the
// next one could not even fill its store.
afterEach(() => vi.restoreAllMocks());

/**
 * What a test may change about the day; anything left out falls back to a teacher on the laptop,
 * with classes, and a session today in week 6.
 */
interface Day {
  role?: StaffRole | StaffRole[];
  config?: Partial<ClubConfig>;
  session?: Partial<ClassSession>;
  query?: QueryInit;
  onPhone?: boolean;
  hasClasses?: boolean;
}

/** Ada and Obi are here today, Uche is not, and there is time for one of them. */
async function showBoard({
  role = 'TEACHER',
  config,
  query,
  onPhone,
  hasClasses = true,
  ...day
}: Day = {}) {
  await signInAs(...[role].flat());
  if (onPhone) onPhoneOf();
  const store = getStore();
  // The test's own `config` is spread last, so it can override the 4 minutes as well as the club's
  // defaults.
  await store.cohorts.put(aClub({ config: { ...aClub().config, queue_window_min: 4, ...config } }));
  // The club was written straight to the store, so the signed-in session has to load it again
  // before the board reads its config.
  await session.refreshCohort();
  const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Turtles' })];
  if (hasClasses) await store.teams.putMany(teams);
  await store.students.putMany(
    ['Ada', 'Obi', 'Uche'].map((name, i) =>
      aChild({ student_id: name, display_name: name, learner_code: `Z-${i}`, team_id: 'class-1' }),
    ),
  );
  const attendance_records = marks({ Ada: 'P', Obi: 'P', Uche: 'A' });
  // `day.session` comes last and can replace any field, the date and the check-in included.
  await store.classSessions.put(
    aSession({ session_date: localDate(), week_number: 6, attendance_records, ...day.session }),
  );
  // The route is set before mounting, so the board's first read is already for the session and
  // block asked for.
  await goTo(query);
  const host = mount(<ToAssess />);
  await expect.element(page.getByTestId('assess-board')).toBeVisible();
  return host;
}

async function goTo(query?: QueryInit): Promise<void> {
  // A route change reaches `router.query` a little later. The wait compares object identity, so it
  // ends once the router has put a new query in place, whatever that holds.
  const before = router.query;
  openRoute('/assessment', query);
  await expect.poll(() => router.query).not.toBe(before);
}

const stored = async () => (await getStore().classSessions.get('session-1'))!;
const card = (name: string) => page.getByRole('article', { name });
/**
 * Reads names in page order from whatever is in the document, so a card inside a closed fold
 * counts too.
 */
const shownNames = () =>
  page
    .getByTestId('assess-card-name')
    .elements()
    .map(name => name.textContent);
/**
 * Makes every `put` to the browser's database throw while reads go on working. The caller gets the
 * spy back and restores it to let saving succeed again.
 */
const fillStorage = () =>
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });

test('a child just placed is done, and no longer called not placed', async () => {
  await showBoard();
  await getStore().assessments.put(
    aPlacement({ student_id: 'Ada', assessed_on: localDate(), week_number: 6 }),
  );
  // Nothing tells the board of a direct write to the store; coming back to the window does.
  dispatchEvent(new Event('focus'));
  await expect.element(card('Ada')).toHaveTextContent('✓ Done');
  await expect.element(card('Ada')).not.toHaveTextContent('Not placed yet');
  await expect.element(card('Obi')).toHaveTextContent('Not placed yet');
});

test('a phone shows who is due, and leaves the day’s list to the laptop', async () => {
  await showBoard({ onPhone: true });
  await expect.element(card('Ada')).toHaveAttribute('data-slot', 'SESSION');
  // Showing Ada as due must not write anything: the queue in the phone's own store stays empty.
  expect((await stored()).scheduled_assessment_queue).toEqual([]);
});

test('a child taken out of turn is on the list before its placement opens', async () => {
  await showBoard();
  // Four minutes are enough for one of the two who are here, so Ada gets the place and Obi comes
  // later.
  await expect
    .element(page.getByTestId('assess-head'))
    .toHaveTextContent(/About 1 child in 4 minutes\. Check-in taken: 2 here\./);
  await expect.element(card('Ada')).toHaveAttribute('data-slot', 'SESSION');
  await expect.element(page.getByText('Not here today (1)')).toBeVisible();
  await expect.element(page.getByText('Uche')).not.toBeVisible();
  await expect
    .element(page.getByRole('region', { name: 'Turtles' }))
    .toHaveTextContent('Nothing due.');

  // Obi has to be saved on the list before the page moves on. With storage full, the alert shows
  // and the address stays put; once saving works, the same link leads to the placement.
  const full = fillStorage();
  await card('Obi').getByRole('link', { name: 'Start placement: Obi' }).click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  expect(location.hash).toBe('#/assessment');

  full.mockRestore();
  await card('Obi').getByRole('link').click();
  await expect.poll(() => location.hash).toBe('#/assess?student=Obi&class_session=session-1');
  // Obi is added behind Ada, not in her place.
  expect((await stored()).scheduled_assessment_queue).toEqual(['Ada', 'Obi']);
});

test('"Update the list" goes by the check-in as it is stored now', async () => {
  await showBoard();
  const attendance_records = marks({ Ada: 'A', Obi: 'A', Uche: 'P' });
  // No `focus` event follows, so the board still shows the old check-in when the button is
  // pressed. The button has to read the record afresh to arrive at Uche.
  await getStore().classSessions.put({ ...(await stored()), attendance_records });
  await page.getByRole('button', { name: 'Update the list' }).click();
  await expect.element(card('Uche')).toHaveAttribute('data-slot', 'SESSION');
  // The check-in is compared as well: saving the new list must not put back the attendance the
  // board had loaded earlier.
  expect(await stored()).toMatchObject({
    scheduled_assessment_queue: ['Uche'],
    attendance_records,
  });
});

test('week 1: a block shows its half, and a child can change lists', async () => {
  const club_plan = planFromPreset('week1_baseline', null);
  // The last assessment block of the plan is the one that stands for the second half.
  const block = club_plan.blocks.findLast(isAssessmentBlock)!.instance_id;
  const firstDay = { week_number: 1, mode: 'WEEK1_BASELINE', club_plan } as const;
  await showBoard({ session: firstDay, query: { session: 'session-1', block } });
  await expect
    .element(page.getByTestId('assess-from'))
    .toHaveTextContent('From: One-to-one tests (block 4) · Second half');
  // Ada and Obi came and have no assessment; Uche is absent and not counted.
  await expect.element(page.getByTestId('missing-count')).toHaveTextContent('2');
  // Neither of the two is on a list of the second half yet, so the board itself is empty while the
  // panel still names them.
  expect(shownNames()).toEqual([]);
  // Whoever was not reached in the first half still can be, and leads back to this list.
  const start = page.getByRole('link', { name: 'Start placement: Ada' });
  await expect.element(start).toBeVisible();
  // The address keeps its query behind the hash, so it is cut at the question mark by hand. The
  // `board` value in it must lead back to this very session and block.
  const board = new URLSearchParams(start.element().getAttribute('href')?.split('?')[1]).get(
    'board',
  );
  expect(boardHref(board!)).toBe(`#/assessment?session=session-1&block=${block}`);
  // The block already fixes the half, so the two chips for halves are left out and four kinds
  // remain.
  expect(page.getByTestId('assess-filter').elements()).toHaveLength(4);

  await page.getByRole('link', { name: 'Show both halves' }).click();
  await page.getByLabelText('Move Ada').selectOptions('Second half · A3');
  await expect
    .element(card('Ada').getByTestId('assess-half'))
    .toHaveTextContent('Second half · A3');
  // Ada moved to a list of the second half, so Obi, still in the first, now goes before her in the
  // saved queue.
  expect((await stored()).scheduled_assessment_queue).toEqual(['Obi', 'Ada']);
  await page.getByRole('button', { name: 'Second half' }).click();
  await expect.poll(shownNames).toEqual(['Ada']);
  // Pressing the chip that is already pressed lifts the filter and brings back everything, Uche
  // included.
  await page.getByRole('button', { name: 'Second half' }).click();
  await expect.poll(shownNames).toEqual(['Obi', 'Ada', 'Uche']);
});

test('week 1: a child who checks in while the board is open gets a place on it', async () => {
  const attendance_records = marks({ Ada: 'P' });
  const club_plan = planFromPreset('week1_baseline', null);
  const firstDay = { week_number: 1, mode: 'WEEK1_BASELINE', club_plan } as const;
  await showBoard({ session: { ...firstDay, attendance_records } });
  await expect.element(card('Ada').getByTestId('assess-half')).toHaveTextContent('First half · A1');
  // Obi's arrival is written without touching the queue, so his place can only come from the board
  // reading the session again.
  await getStore().classSessions.put({
    ...(await stored()),
    attendance_records: marks({ Ada: 'P', Obi: 'P' }),
  });
  // As after check-in in another window.
  dispatchEvent(new Event('focus'));
  await expect
    .element(card('Obi').getByTestId('assess-half'))
    .toHaveTextContent('Second half · A3');
});

test('week 1, before check-in: nobody is called assessed, there are no halves yet, and no list is blank', async () => {
  const firstDay = { week_number: 1, mode: 'WEEK1_BASELINE' } as const;
  // No check-in means no lists to show, and without classes the children have no class column to
  // stand in.
  await showBoard({ session: { ...firstDay, attendance_records: [] }, hasClasses: false });
  await expect.element(card('Ada')).toBeVisible();
  // With nobody marked as present, "Everyone who came in week 1 has been assessed" would hold for
  // an empty group and mislead.
  expect(page.getByText(/has been assessed/).elements()).toEqual([]);
  const filters = page.getByTestId('assess-filter').elements();
  expect(filters.map(filter => filter.getAttribute('data-filter'))).not.toContain('HALF1');
  // No child has a skill check due, so this filter leaves nothing to draw, and the board must say
  // so in words.
  await page.getByRole('button', { name: 'Skill check' }).click();
  await expect.element(page.getByText('Nothing due.')).toBeVisible();
});

test('in a round: the day is marked and unmarked, and a first start keeps the order of forms', async () => {
  const config = { wave_windows: DEFAULT_WAVE_WINDOWS };
  // Week 12 lies in the middle window of the default ones, which is what starts a round and brings
  // up both the progress line and the toggle.
  await showBoard({ config, session: { week_number: 12 } });
  await expect
    .element(page.getByTestId('wave-progress'))
    .toHaveTextContent('Big assessment · Middle (weeks 12–13): 0 of 3 done · 3 left');
  const day = page.getByTestId('assessment-day');
  await day.click();
  await expect.poll(stored).toHaveProperty('assessment_day', true);

  // Unmarking fails here, so the box must go back to the stored state, ticked, and not keep what
  // was pressed.
  const full = fillStorage();
  await day.click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  await expect.element(day).toBeChecked();
  full.mockRestore();
  await day.click();
  // Unmarking takes the field away altogether; a stored `false` would fail this.
  await expect.poll(stored).not.toHaveProperty('assessment_day');

  await card('Obi').getByRole('link').click();
  await expect.poll(() => router.path).toBe('/assess/wave');
  const obi = await getStore().students.get('Obi');
  // The order of forms is saved on the child at the first start, and the form that opens must be
  // the first in that order.
  expect(obi?.wave_form_sequence?.[0]).toBe(router.query.get('form'));
});

test('a slow read for the session shown before does not replace the one asked for since', async () => {
  await showBoard({ query: { session: 'gone' } });
  await expect.element(page.getByTestId('assess-unknown-session')).toBeVisible();
  const store = getStore();
  await store.classSessions.put(aSession({ class_session_id: 'old' }));
  const teachers = await store.listTeachers();
  let release = () => {};
  // Holds back the first read of the teachers only; later ones reach the real store, so the second
  // session can load while the first still waits.
  const slow = vi.spyOn(store, 'listTeachers').mockImplementationOnce(
    () =>
      new Promise(resolve => {
        release = () => resolve(teachers);
      }),
  );
  await goTo({ session: 'session-1' });
  // Moving on before the slow read has begun would let the second session take the held-back call
  // instead.
  await expect.poll(() => slow.mock.calls.length).toBe(1);
  await goTo({ session: 'old' });
  await expect.element(card('Ada')).toBeVisible();
  // The late answer arrives after the newer session is on the page and has to be dropped. The
  // heading tells them apart: `session-1` is dated today, while `old` keeps the default date.
  release();
  await expect
    .element(page.getByTestId('assess-session'))
    .toHaveTextContent(/^Session: Sat 17 Jan 2026$/);
});

test('an adult who does not assess sees who is due, and nothing to press', async () => {
  // An admin may look at the board but not assess, so neither a start link nor the button that
  // updates the list may appear.
  await showBoard({ role: 'ADMIN' });
  await expect.element(card('Ada')).toHaveTextContent('Not placed yet');
  expect(page.getByRole('link').elements()).toEqual([]);
  expect(page.getByTestId('assess-update').elements()).toEqual([]);
});

test('a phone that lacks the next session can get it from the laptop', async () => {
  // A session seven days back is over, so the phone has no next one and shows the text for no
  // session.
  const lastWeek = localDate(new Date(Date.now() - 7 * 86_400_000));
  await showBoard({ onPhone: true, session: { session_date: lastWeek, attendance_records: [] } });
  const ways = page.getByTestId('assess-session').getByRole('link');
  await expect.element(ways.first()).toBeVisible();
  // Comparing the full list of links also proves that "Create a session" is left out on a phone.
  expect(ways.elements().map(link => link.textContent)).toEqual(['Sync with the laptop']);
});

test('the Tab key shows a card whole that lies half beyond the edge', async () => {
  // Wide enough for columns side by side, yet too narrow for the six classes that this test ends
  // up with.
  await resizeWindow(1400, 700);
  await showBoard({ session: { attendance_records: marks({}) } });
  const names = ['Ants', 'Bees', 'Cats', 'Zebras'];
  await getStore().teams.putMany(names.map(name => aClass({ team_id: name, name })));
  await getStore().students.put(
    aChild({ student_id: 'Zik', display_name: 'Zik', learner_code: 'Z-9', team_id: 'Zebras' }),
  );
  dispatchEvent(new Event('focus'));
  const start = page.getByRole('link', { name: 'Start placement: Zik' });
  // The link is in the document but out of sight, so visibility is not asked for here.
  await expect.element(start).toBeInTheDocument();
  const board = page.getByTestId('assess-board').element().getBoundingClientRect();
  const rightEdge = () => start.element().getBoundingClientRect().right;
  // Makes sure the card starts out beyond the edge; otherwise the last check would pass without
  // any scrolling.
  expect(rightEdge()).toBeGreaterThan(board.right);
  // Real Tab presses matter: the board scrolls a card into view only for focus that matches
  // `:focus-visible`, so that a mouse press does not shift the column.
  while (document.activeElement !== start.element()) await userEvent.tab();
  expect(rightEdge()).toBeLessThanOrEqual(board.right);
});
