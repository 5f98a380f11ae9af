/*
 * Runs the page of one child in a browser against a store filled for each test, and checks the
 * screen, the route and what was stored. The tests sign in, put records in, set the route and
 * mount the page themselves; no app shell stands around it. Where a mounted page has to show a
 * record put in later, the test sends a `focus` event to the window. Elements are found mostly by
 * role, label or text, so a changed wording in a component can fail a test here.
 */
import { render } from 'preact';
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { PlacementRunPage } from '../../assessment/runs/placement/PlacementRunPage.tsx';
import { localDate, nowIso } from '../../base/dates.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import {
  anOpenPlacement,
  builtInPlacement,
  runPlacement,
} from '../../testing/assessment/placement-runs.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { aBankBook, aLoan } from '../../testing/stories/book-bank.ts';
import { StudentProfile } from './StudentProfile.tsx';

/**
 * Exact, because a loose `Stop` would match `Stop…` as well, and one test presses both in turn.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });

/**
 * Leaves the page mounted with `child-1` loaded. The child is stored before the mount so that the
 * first read finds it, and the route is awaited because the page takes its id from there. Having
 * waited for the heading, callers may check at once that something is absent.
 */
async function openProfile(query: object, ...roles: StaffRole[]): Promise<void> {
  await signInAs(...roles);
  await getStore().students.put(aChild({ igbo_dialect_note: 'ONITSHA', team_id: 'class-1' }));
  replaceRoute('/student', { id: 'child-1', ...query });
  await expect.poll(() => router.query.get('id')).toBe('child-1');
  mount(<StudentProfile />);
  await expect.element(page.getByRole('heading', { name: 'Ada', exact: true })).toBeVisible();
}

// The route outlives a test, so without this the next one would begin with the child and query of
// the last.
beforeEach(() => replaceRoute('/'));

test('a new child is offered a first placement, and only right after being added', async () => {
  await openProfile({ added: '1' }, 'TEACHER');
  await expect.element(page.getByText('Child added.')).toBeVisible();
  const placement = page.getByRole('link', { name: 'Place now (about 4 minutes)' });
  await expect.element(placement).toHaveAttribute('href', '#/assess?student=child-1');
});

test('the next child can be added also after a placement that was cancelled', async () => {
  // Without `added` in the query, only the date on which the child was created can bring the link.
  await openProfile({}, 'LEAD_TEACHER');
  const next = page.getByRole('link', { name: 'Add another child' });
  expect(next.elements()).toEqual([]);
  await getStore().students.put(aChild({ created_at: nowIso() }));
  dispatchEvent(new Event('focus'));
  await expect.element(next).toHaveAttribute('href', '#/students/new');
});

test('a child whose placement was stopped can be placed again from here', async () => {
  // Again no `added`: this link has to be there without the card that greets a new child.
  await openProfile({}, 'TEACHER');
  const placement = page.getByRole('link', { name: 'Run placement' });
  await expect.element(placement).toHaveAttribute('href', '#/assess?student=child-1');
});

test('the class notes of a child are one press away, and nobody is sent to none', async () => {
  await openProfile({}, 'TEACHER');
  await expect.element(page.getByText('None yet')).toBeVisible();
  // Only the first of these counts: the second belongs to another child and the third was removed.
  // The link must therefore say 1 note, not 2 or 3.
  await getStore().liveObservations.putMany([
    aNote({ student_id: 'child-1' }),
    aNote({ id: 'of-another', student_id: 'child-2' }),
    aNote({ id: 'wrong', student_id: 'child-1', removed_at: nowIso() }),
  ]);
  dispatchEvent(new Event('focus'));
  await expect
    .element(page.getByRole('link', { name: 'Read 1 note' }))
    .toHaveAttribute('href', '#/student/record?id=child-1&type=NOTE');
});

test('a child who wants to stop sees no level on the page that follows, also after a reload', async () => {
  await signInAs('TEACHER');
  // The level is stored from the start, so if it is missing on the page later, the page is holding
  // it back.
  await getStore().students.put(aChild({ current_level: 'L2' }));
  const placement = anOpenPlacement({ today: localDate() });
  const assent = { type: 'ASSENT', granted: true, at: nowIso() } as const;
  // The stored run already has the assent behind it, so the test can go straight to stopping.
  const machine_state = runPlacement(builtInPlacement(), placement.machine_state!, [assent]);
  await getStore().assessments.put({ ...placement, machine_state });
  // The `board` has to survive the stop: the way back checked below still leads to `saturday`.
  replaceRoute('/assess', { student: 'child-1', board: 'saturday' });
  await expect.poll(() => router.path).toBe('/assess');
  const run = mount(<PlacementRunPage />);
  await button('Stop…').click();
  await button('Stop').click();
  await expect.poll(() => router.path).toBe('/student');
  // The changed path swaps no page here, so the run is taken down by hand before the profile is
  // mounted.
  render(null, run);

  const level = page.getByText('L2 · Words');
  const profile = mount(<StudentProfile />);
  await expect.element(button('Show the profile')).toBeVisible();
  // Mounting afresh stands in for a reload: whatever the component itself remembered is gone, and
  // the level must still be hidden.
  render(null, profile);
  mount(<StudentProfile />);
  await expect.element(button('Show the profile')).toBeVisible();
  const back = page.getByRole('link', { name: 'Back to To assess' });
  await expect.element(back).toHaveAttribute('href', '#/assessment?session=saturday');
  // `elements()` does not wait, so this comes after the page is known to be drawn.
  expect(level.elements()).toEqual([]);
  await button('Show the profile').click();
  await expect.element(level).toBeVisible();
});

test('a level from another device does not stand beside the profile of an older result', async () => {
  await openProfile({}, 'TEACHER');
  await getStore().assessments.put(
    aPlacement({ result: { diagnostic_persona: 'P3_SYLLABLE_TRANSFER' } }),
  );
  dispatchEvent(new Event('focus'));
  const profile = page.getByText('P3 · Igbo syllable transfer');
  await expect.element(profile).toBeVisible();
  // The child now has a newer level, but no assessment that goes with it is put in the store.
  await getStore().students.put(
    aChild({ current_level: 'L4', last_assessed_at: '2026-01-24T10:00:00.000Z' }),
  );
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByText('L4 · Story')).toBeVisible();
  await expect.element(profile).not.toBeInTheDocument();
});

test('the partner forms can be reached when none is due, also by an adult who only reads', async () => {
  await openProfile({}, 'ADMIN');
  const forms = page.getByRole('link', { name: 'Open the forms' });
  await expect.element(forms).toHaveAttribute('href', '#/vrnh?student=child-1');
});

test('a changed child keeps what another window changed while the form was open', async () => {
  await openProfile({}, 'TEACHER');
  await button('Edit details').click();
  await page.getByLabelText('Age').fill('9');
  // Read and written behind the open form, with no `focus` event, so the form still holds the name
  // Ada. Only the age was typed there, and so the stored name has to win.
  const stored = await getStore().students.get('child-1');
  await getStore().students.put({ ...stored!, display_name: 'Adaeze', team_id: 'class-1' });
  await button('Save changes').click();
  await expect.element(page.getByText('Changes saved.')).toBeVisible();
  expect(await getStore().students.get('child-1')).toMatchObject({
    age_years: 9,
    display_name: 'Adaeze',
    team_id: 'class-1',
    igbo_dialect_note: 'ONITSHA',
  });
  // A second round of editing must not begin under the praise for the first.
  await button('Edit details').click();
  await expect.element(page.getByText('Changes saved.')).not.toBeInTheDocument();
});

test('a save that fails leaves the form open with everything typed', async () => {
  await openProfile({}, 'TEACHER');
  await button('Edit details').click();
  await page.getByLabelText('Name', { exact: true }).fill('Adaeze');
  // Only the next write fails; later ones reach the real store again.
  const write = vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('disk full'));
  await button('Save changes').click();
  await expect.element(page.getByText('Could not save: disk full').first()).toBeVisible();
  await expect.element(page.getByLabelText('Name', { exact: true })).toHaveValue('Adaeze');
  write.mockRestore();
});

test('a paused child comes back with one press', async () => {
  await openProfile({}, 'TEACHER');
  await button('Pause').click();
  // The pill is drawn only for a child who is not active, so its text shows that the pause has
  // reached the page before the next press.
  await expect.element(page.getByTestId('profile-state')).toHaveTextContent('Paused');
  await button('Make active').click();
  await expect.element(page.getByText('Active again.')).toBeVisible();
  expect(await getStore().students.get('child-1')).toMatchObject({ active: true });
});

test('only an admin deletes a child, with the PIN, and nothing of the child is left', async () => {
  await openProfile({}, 'ADMIN');
  const store = getStore();
  // Two kinds of trace: the placement must vanish whole, while the session stays and loses only
  // the mark.
  await store.assessments.put(aPlacement());
  await store.classSessions.put(aSession({ attendance_records: marks({ 'child-1': 'P' }) }));
  expect(button('Edit details').elements()).toEqual([]);
  await button('Delete this child').click();
  // A wrong PIN leaves the panel open for another try, and even the right one still needs the
  // confirmation by name.
  await userEvent.keyboard('000000');
  await expect.element(page.getByText('Wrong PIN. 4 tries left.')).toBeVisible();
  await userEvent.keyboard(TEST_PIN);
  await button('Yes, delete Ada').click();
  await expect.poll(() => router.query.get('deleted')).toBe('1');
  expect(await store.students.get('child-1')).toBeUndefined();
  expect(await store.assessments.list()).toEqual([]);
  // A session deleted by mistake would give `undefined` here, not an empty list.
  expect((await store.classSessions.get('session-1'))?.attendance_records).toEqual([]);
  expect((await store.auditLog()).map(entry => entry.action)).toContain('STUDENT_DELETE');
});

test('before a child is deleted, a second record and the book still at home are pointed out', async () => {
  await signInAs('ADMIN');
  await getStore().bankBooks.putMany([aBankBook(), aBankBook({ book_id: 'back', title: 'Back' })]);
  // The second loan was returned, so only the first book may be named as still at home.
  await getStore().bookLoans.putMany([
    aLoan(),
    aLoan({ loan_id: 'loan-2', book_id: 'back', returned_on: '2026-03-14' }),
  ]);
  // Ada Eze may be Ada once more and is pointed out although she is not active; Obi is plainly
  // somebody else.
  await getStore().students.putMany([
    aChild(),
    aChild({
      student_id: 'twice',
      display_name: 'Ada Eze',
      learner_code: 'ZLM-007',
      active: false,
    }),
    aChild({ student_id: 'another', display_name: 'Obi' }),
  ]);
  replaceRoute('/student', { id: 'child-1' });
  await expect.poll(() => router.query.get('id')).toBe('child-1');
  mount(<StudentProfile />);
  await button('Delete this child').click();
  await userEvent.keyboard(TEST_PIN);
  await expect.element(page.getByText('Ada Eze (ZLM-007) stays.')).toBeVisible();
  await expect.element(page.getByText('still has “The Goat” from')).toBeVisible();
  expect(page.getByText(/Obi .*stays/).elements()).toEqual([]);
});

test('a code that another window gave away while the form was open is refused', async () => {
  await openProfile({}, 'TEACHER');
  await button('Edit details').click();
  // Small letters here and capitals in the store: the two must count as the same code.
  await page.getByLabelText('Learner code').fill('zlm-013');
  // Given away after the form was opened, so only a check made while saving can notice it.
  await getStore().students.put(aChild({ student_id: 'other', learner_code: 'ZLM-013' }));
  await button('Save changes').click();
  await expect
    .element(page.getByText('Another child already has this code.').first())
    .toBeVisible();
  expect(await getStore().students.get('child-1')).toMatchObject({ learner_code: 'ZLM-001' });
});

test('on a phone the form opens in sight, not the buttons below it', async () => {
  await page.viewport(360, 640);
  await openProfile({}, 'TEACHER');
  await button('Edit details').click();
  // `toBeVisible` would also pass for a field that has to be scrolled to.
  await expect.element(page.getByLabelText('Name', { exact: true })).toBeInViewport();
});
