/*
 * Tests the entry of a paper placement sheet in a real browser, from the choice of form to the
 * saved record and the child's new level. Each test starts signed in as a teacher, with one child
 * stored and the page mounted for it. Helpers type the sheet or lead to a refusal, and tests that
 * change what is stored or lock the app render the page again into the shared host. Results are
 * read from the store, the router and the screen.
 */
import { render } from 'preact';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../../../base/dates.ts';
import { addressParams, router } from '../../../../shell/routing/router.ts';
import { getStore } from '../../../../store/store.ts';
import { arriveAt } from '../../../../testing/arrive.ts';
import { anOpenPlacement } from '../../../../testing/assessment/placement-runs.ts';
import { aChild, aSession } from '../../../../testing/club/club.ts';
import { aPlan } from '../../../../testing/course/plans.ts';
import { lockAndUnlock } from '../../../../testing/lock.ts';
import { TEST_PIN } from '../../../../testing/memory-store.ts';
import { mount } from '../../../../testing/mount.tsx';
import { signInAs } from '../../../../testing/sign-in.ts';
import { assessmentSaves } from '../../assessment-saves.ts';
import { PaperEntry } from './PaperEntry.tsx';

let host: HTMLElement;

// The order matters: the child is stored and named in the address before the page mounts and looks
// for it.
beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
  await arriveAt('/paper', { student: 'child-1' });
  host = mount(<PaperEntry />);
});

const press = (keys: string) => userEvent.keyboard(keys);
const heading = () => page.getByTestId('paper-part');
/**
 * Asks the store anew on each call, so that `expect.poll` can wait for a save.
 */
const saved = () => getStore().assessments.query({ cohort_id: 'club-1' });

/**
 * Enter on the radio submits the form, so the start button isn't needed. Waiting for the heading
 * keeps later keys from landing on the old page.
 */
async function startFormA() {
  await page.getByRole('radio', { name: 'Form A' }).click();
  await press('{Enter}');
  await expect.element(heading()).toHaveTextContent('1 Paragraph');
}

/**
 * Uses keys only, so focus has to move on by itself from part to part. Each step waits for the
 * next heading before it types on.
 */
async function typeWholeSheet() {
  await startFormA();
  // One wrong word, then fluent.
  await press('{ArrowRight}{ArrowDown}{Tab}{ }{Enter}');
  // In the keys above, the arrows mark the second word, Tab leaves the grid, Space picks the first
  // reading and Enter submits the boxes.
  await expect.element(heading()).toHaveTextContent('2 Story');
  // The third word is wrong, ] is after the tenth; 60 seconds; fluent.
  await press('{ArrowRight>2/}{ArrowDown}{ArrowRight>6/}{Enter}');
  // Two steps from the first word reach the third; marking it moves on to the fourth, and six more
  // steps reach the tenth, where Enter places the ].
  await expect.element(page.getByTestId('paper-bracket')).toHaveTextContent('(word 10)');
  // Tab goes to the seconds, the next Tab to the reading, where Space picks fluent.
  await press('{Tab}60{Tab}{ }{Enter}');
  await expect.element(heading()).toHaveTextContent('3 Questions');
  // Right, in Igbo.
  await press('{Tab}{ }{Tab}{ArrowRight}{Enter}');
  await expect.element(page.getByText('Check and save')).toBeVisible();
  await press('{Tab}{Enter}');
  // Saving is asynchronous, so the record is polled for. Callers can rely on it being stored when
  // this returns.
  await expect.poll(saved).toHaveLength(1);
}

test('a whole sheet is typed in by keyboard alone and gives the child its level', async () => {
  await typeWholeSheet();
  const [record] = await saved();
  expect(record).toMatchObject({ source: 'PAPER', assessed_on: localDate(), status: 'COMPLETED' });
  // Ten words in 60 seconds with one wrong make 9 correct a minute. The last word is the tenth, so
  // its index is 9.
  expect(record?.subtasks.story_orf).toMatchObject({ cwpm: 9, last_word_read_index: 9 });
  await expect.poll(() => router.path).toBe('/assess');
  expect(addressParams().get('back')).toBe('placement');
  // The save has to reach the child as well as the assessment: level and last form are both set on
  // the profile.
  const child = await getStore().students.get('child-1');
  expect(child).toMatchObject({ current_level: 'L4', last_form_used: 'FORM_A' });
});

test('going back, and a lock, leave marks, boxes and the written level as they were', async () => {
  await startFormA();
  await page.getByRole('radio', { name: 'Fluent sentence reading' }).click();
  await page.getByRole('button', { name: 'Done — next part' }).click();
  // Marked before switching to "Place ]", since from then on a tap moves the bracket instead.
  await page.getByRole('button', { name: 'little' }).click();
  await page.getByRole('button', { name: 'Place ]' }).click();
  // This is word 1, so the mark on "little" lies after the ] and the errors before it stay 0.
  await page.getByRole('button', { name: 'Chidi' }).first().click();
  const seconds = page.getByRole('spinbutton');
  // 75 seconds is over the time limit, so no rate may be shown.
  await seconds.fill('75');
  const figures = page.getByTestId('paper-story-live');
  await expect.element(figures).toHaveTextContent('Correct words / min—');
  await seconds.fill('45');
  // One correct word in 45 seconds is about 1.3 a minute, hence the 1.
  await expect.element(figures).toHaveTextContent('Errors before ]0Correct words / min1');
  await page.getByRole('radio', { name: 'Not fluent' }).click();
  await comeBackAfterLock();
  await page.getByRole('button', { name: 'Done — next part' }).click();
  await expect.element(page.getByTestId('paper-preview')).toHaveTextContent('L3');
  // Differs on purpose from the computed L3, so that the note at the end proves the written level
  // was kept.
  await page.getByRole('radio', { name: 'L2' }).click();

  // Back on the story, bracket, time, reading and the mark on "little" are checked one by one, as
  // they are not all kept in the same place.
  await page.getByRole('button', { name: '← Back' }).click();
  await expect.element(page.getByTestId('paper-bracket')).toHaveTextContent('Chidi (word 1)');
  await expect.element(seconds).toHaveValue(45);
  await expect.element(page.getByRole('radio', { name: 'Not fluent' })).toBeChecked();
  await expect
    .element(page.getByRole('button', { name: 'little' }))
    .toHaveAttribute('title', 'wrong');
  await page.getByRole('button', { name: 'Done — next part' }).click();
  await expect.element(page.getByTestId('paper-level-differs')).toHaveTextContent('paper says L2');
});

/**
 * Draws the page again in the same host after unlocking, so what it shows next must come from
 * state that outlived the lock.
 */
async function comeBackAfterLock() {
  await lockAndUnlock(host);
  render(<PaperEntry />, host);
}

test('what was missing on a part is no longer asked for once marks or boxes have changed', async () => {
  await startFormA();
  const done = page.getByRole('button', { name: 'Done — next part' });
  const alert = page.getByRole('alert');
  // Ticked without any mark. With the tick no reading is asked for, so the message that follows is
  // about the marks.
  await page.getByRole('checkbox', { name: /Stopped early/ }).click();
  await done.click();
  await expect.element(alert).toHaveTextContent('not all marked wrong');
  // A tap in the grid lies outside the form; the message goes because the boxes also listen to the
  // run.
  await page.getByRole('button', { name: 'big', exact: true }).click();
  await expect.element(alert).not.toBeInTheDocument();
  // One wrong word is not the whole first sentence, so the same message comes back.
  await done.click();
  await expect.element(alert).toBeVisible();
  // This time the change comes from inside the form, by its input event.
  await page.getByRole('checkbox', { name: /Stopped early/ }).click();
  await expect.element(alert).not.toBeInTheDocument();
});

test('a seat stands for the adult who sat there on the day of the sheet', async () => {
  const obi = await getStore().addTeacher(
    { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] },
    TEST_PIN,
  );
  // The profile has Obi in T2, but today's plan puts him in T3 and leaves the other seats empty.
  // Only the plan can therefore give the names expected below.
  const club_plan = aPlan([], { adults: { T1: null, T2: null, T3: obi.teacher_id } });
  await getStore().classSessions.put(aSession({ session_date: localDate(), club_plan }));
  // Unmounting first makes the page load again; it was mounted before the teacher and the session
  // were stored.
  render(null, host);
  render(<PaperEntry />, host);
  // The exact name shows that no adult is written beside the empty seat.
  await expect.element(page.getByRole('radio', { name: 'A1', exact: true })).toBeVisible();
  await page.getByRole('radio', { name: 'A3 · Obi' }).click();
  await typeWholeSheet();
  expect(await saved()).toMatchObject([
    { assessor_seat: 'T3', assessor_teacher_id: obi.teacher_id },
  ]);
});

test('an adult who has taken over a seat since did not mark the sheets of an earlier Saturday', async () => {
  const add = (display_name: string, seat: 'T2' | null) =>
    getStore().addTeacher({ display_name, seat, roles: ['TEACHER'] }, TEST_PIN);
  // Obi has no seat in his profile now and Grace holds T2, so a lookup by today's seats would name
  // Grace.
  const obi = await add('Obi', null);
  await add('Grace', 'T2');
  const made = aSession({ session_date: '2026-01-17' });
  // Only the teacher of this role is replaced; the rest of the role and the other seats stay as
  // made.
  const T2 = { ...made.teacher_roles.T2, teacher_id: obi.teacher_id };
  await getStore().classSessions.put({ ...made, teacher_roles: { ...made.teacher_roles, T2 } });
  render(null, host);
  render(<PaperEntry />, host);
  await page.getByLabelText('Date on the paper').fill('2026-01-17');
  // The session of that day names Obi, whatever seat Grace has since.
  await expect.element(page.getByRole('radio', { name: 'A2 · Obi' })).toBeVisible();
});

test('after a lock of a week the sheet is of today, but one that was begun keeps its date', async () => {
  const date = page.getByLabelText('Date on the paper');
  const first = localDate();
  await expect.element(date).toHaveValue(first);
  const weekLater = Date.now() + 7 * 24 * 3_600_000;
  // Only `Date` is faked. Timers keep running, which the polling assertions need.
  vi.useFakeTimers({ toFake: ['Date'], now: weekLater });
  onTestFinished(() => void vi.useRealTimers());
  await comeBackAfterLock();
  // Nothing was begun before this lock, so the date moves on with the day.
  await expect.element(date).toHaveValue(localDate());
  // Taken under the faked clock, a week after `first`; this is the date that the begun sheet has
  // to keep.
  const begun = localDate();
  await startFormA();
  // A second week passes, so today and the date of the sheet differ when the page comes back.
  vi.setSystemTime(weekLater + 7 * 24 * 3_600_000);
  await comeBackAfterLock();
  await page.getByRole('button', { name: '← Back' }).click();
  await expect.element(date).toHaveValue(begun);
});

test('a child who did not agree keeps everything as it was', async () => {
  await startWithRefusal();
  // Read before saving, so that the whole profile can be compared and not just its level.
  const before = await getStore().students.get('child-1');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(saved).toMatchObject([{ status: 'ABORTED_NO_ASSENT', computed_result: null }]);
  await expect.poll(() => router.path).toBe('/assess');
  expect(await getStore().students.get('child-1')).toEqual(before);
});

test('a child deleted while the sheet was typed in does not come back', async () => {
  await startWithRefusal();
  // Deleted after the page has loaded the child, so the save has to notice that the profile is
  // gone.
  await getStore().students.delete('child-1');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: This child is not on this device.');
  // Checked in the store as well as on screen: a failed save may leave neither a record nor a
  // profile written back.
  expect(await saved()).toEqual([]);
  expect(await getStore().students.get('child-1')).toBeUndefined();
});

/**
 * After a "No" there are no parts to type, and the next step is already the page with the Save
 * button.
 */
async function startWithRefusal() {
  await page.getByRole('radio', { name: 'No', exact: true }).click();
  await page.getByRole('radio', { name: 'Form B' }).click();
  await page.getByRole('button', { name: 'Start entering' }).click();
}

test("a sheet is saved although another child's assessment still waits to be", async () => {
  // Keeps the expected save error out of the test output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { assessments } = getStore();
  // Taken and bound before the spy replaces it; otherwise the mock would call itself, or `put`
  // would lose its `this`.
  const put = assessments.put.bind(assessments);
  const waiting = anOpenPlacement();
  // Only the waiting record fails. The sheet's own record passes through to the real store.
  vi.spyOn(assessments, 'put').mockImplementation(async record => {
    if (record.assessment_id === waiting.assessment_id) throw new Error('Disk full');
    return put(record);
  });
  assessmentSaves.save(waiting);
  // Waits until the other save has really failed, so that the sheet is saved while that error
  // still stands.
  await expect.poll(() => assessmentSaves.state).toBe('error');

  await page.getByRole('radio', { name: 'Form A' }).click();
  await page.getByRole('radio', { name: 'No' }).click();
  await page.getByRole('button', { name: 'Start entering' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  await expect.poll(() => router.path).toBe('/assess');
});
