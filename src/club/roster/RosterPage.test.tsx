/*
 * Tries the roster page in a real browser against the store: filters, pausing, deleting,
 * suggestions and the move-up dialog. Before each test a teacher is signed in and Ada and Ọbị are
 * stored; a test adds what it needs before mounting the page. Some tests write to the store behind
 * the page's back, to act as another window. Since the page reads and saves asynchronously, the
 * checks mostly poll, and a plain expect follows only where something awaited has already shown
 * that the change is through.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { weekNumberOf } from '../../rules/model/club-weeks.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { damageRow } from '../../testing/damage.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { readDismissedNudges, storeDismissedNudges } from './dismissed-nudges.ts';
import { RosterPage } from './RosterPage.tsx';

/**
 * Ada has a class and Ọbị shows up under “no class”, so the class filter can tell them apart.
 */
const ada = aChild({ student_id: 'ada', display_name: 'Ada', team_id: 'class-1' });
/**
 * The marks in the name are there for the search: plain “obi” has to find him.
 */
const obi = aChild({ student_id: 'obi', display_name: 'Ọbị', learner_code: 'ZLM-002' });

// Closed suggestions are kept in localStorage, so without the clearing one test could hide a
// suggestion from the next.
beforeEach(async () => {
  localStorage.clear();
  replaceRoute('/students');
  await signInAs('TEACHER');
  await getStore().teams.put(aClass());
  await getStore().students.putMany([ada, obi]);
});

const names = () => page.getByTestId('roster-name');
const menuOf = (name: string) => page.getByRole('button', { name: `More for ${name}` });
/**
 * Reads the names at this moment and does not wait, so it is passed to expect.poll wherever the
 * list may still change.
 */
const shownNames = () =>
  names()
    .elements()
    .map(element => element.textContent);

/** The address changes a moment before the router follows it. */
async function openFor(moveup: string): Promise<void> {
  // Roster takes the child from the router's query, so the page must not be mounted before the
  // query holds it.
  replaceRoute('/students', { moveup });
  await expect.poll(() => router.query.get('moveup')).toBe(moveup);
}

test('the list follows status, class and search; the cards count without the search', async () => {
  // Not active, so Eze is missing from the first list and is counted under Paused. He is a copy of
  // Ada and so is in her class.
  await getStore().students.put({ ...ada, student_id: 'eze', display_name: 'Eze', active: false });
  mount(<RosterPage />);
  await expect.poll(shownNames).toEqual(['Ada', 'Ọbị']);
  await page.getByLabelText('Search by name or code').fill('obi');
  await expect.poll(shownNames).toEqual(['Ọbị']);
  // The search leaves one row, yet the card still says 2.
  await expect.element(page.getByTestId('roster-class-ALL')).toHaveTextContent('2 children');
  await page.getByLabelText('Search by name or code').fill('zzz');
  await expect
    .element(page.getByTestId('roster-empty'))
    .toHaveTextContent('No child matches “zzz”.');
  await page.getByLabelText('Search by name or code').fill('');
  await page.getByTestId('roster-class-NONE').click();
  await expect.poll(shownNames).toEqual(['Ọbị']);
  await page.getByTestId('roster-status').selectOptions('Paused (1)');
  // The class filter still stands at “no class”, which would hide Eze; he appears once all classes
  // are chosen.
  await page.getByTestId('roster-class-ALL').click();
  await expect.element(page.getByTestId('roster-state')).toHaveTextContent('Paused');
});

test('a paused child leaves the list at once, and says what that means', async () => {
  mount(<RosterPage />);
  await menuOf('Ada').click();
  await page.getByTestId('menu-PAUSE').click();
  await expect.element(page.getByTestId('roster-notice')).toHaveTextContent(/^Ada is paused: off/);
  // A plain expect on purpose: by the time the notice is there, the row must be gone already.
  expect(shownNames()).toEqual(['Ọbị']);
  // The row is gone: the keyboard goes on from the notice.
  await expect.poll(() => document.activeElement?.textContent).toMatch(/^Ada is paused/);
  // Both fields have to change together, as the store keeps the old flag beside the status.
  expect(await getStore().students.get('ada')).toMatchObject({
    active: false,
    enrollment_status: 'PAUSED',
  });
});

test('a paused child is made active again from its row', async () => {
  mount(<RosterPage />);
  await menuOf('Ada').click();
  await page.getByTestId('menu-PAUSE').click();
  await expect.poll(shownNames).toEqual(['Ọbị']);
  // A paused child has left the active list, so its row menu can be reached only under this
  // status. The option is found by its whole label, count included.
  await page.getByTestId('roster-status').selectOptions('Paused (1)');
  await menuOf('Ada').click();
  await page.getByTestId('menu-ACTIVATE').click();
  await expect.element(page.getByTestId('roster-notice')).toHaveTextContent('Ada is active again');
});

test('far down a long list on a phone, what a change did and why one failed are in sight', async () => {
  await page.viewport(360, 740);
  // With Ada and Ọbị this makes 32 rows, far more than fit on a screen 740 pixels high. The codes
  // run from ZLM-110 to ZLM-139, so that no two are alike.
  const more = Array.from({ length: 30 }, (_, i) =>
    aChild({ student_id: `c${i}`, display_name: `Child ${i}`, learner_code: `ZLM-1${i + 10}` }),
  );
  await getStore().students.putMany(more);
  mount(<RosterPage />);
  await menuOf('Child 29').click();
  await page.getByTestId('menu-PAUSE').click();
  // Being visible would not be enough, since an element scrolled out of sight passes for visible
  // too.
  await expect.element(page.getByTestId('roster-notice')).toBeInViewport();
  // Fails one write only: the pause of Child 28 that follows. The pause before it went through.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('disk full'));
  await menuOf('Child 28').click();
  await page.getByTestId('menu-PAUSE').click();
  await expect.element(page.getByText('Could not save: disk full')).toBeInViewport();
});

test('a child deleted in another window never comes back from this one', async () => {
  mount(<RosterPage />);
  // Waits for the row before the delete; otherwise the page might load without Ada and there would
  // be no outdated row to click.
  await expect.element(menuOf('Ada')).toBeVisible();
  // Goes straight to the store, so the page still shows Ada and offers her menu.
  await getStore().deleteStudent('ada', { by_seat: null, by_roles: [] });
  await menuOf('Ada').click();
  await page.getByTestId('menu-ALUMNI').click();
  await expect
    .element(page.getByTestId('roster-notice'))
    .toHaveTextContent('the child was deleted');
  expect(shownNames()).toEqual(['Ọbị']);
  // Saving the outdated child must not write it back.
  expect(await getStore().students.get('ada')).toBeUndefined();
});

test('an adult who runs no skill checks gets the way to the child instead', async () => {
  // This role lacks the right to run assessments, so NextActionChip falls back to the profile
  // link.
  await signInAs('ADMIN');
  await getStore().students.put(ada);
  mount(<RosterPage />);
  const action = page.getByRole('row', { name: 'Ada' }).getByTestId('roster-action');
  await expect.element(action).toHaveTextContent('View profile');
  await expect.element(action).toHaveAttribute('href', '#/student?id=ada');
});

test('coming back to the window shows what another one changed', async () => {
  mount(<RosterPage />);
  // The first load has to be over, or the new child could arrive with it and the focus event would
  // prove nothing.
  await expect.poll(shownNames).toHaveLength(2);
  await getStore().students.put(aChild({ student_id: 'new', display_name: 'Ifeọma' }));
  // Stands for the return to the window, on which the page reads its records again.
  window.dispatchEvent(new Event('focus'));
  await expect.poll(shownNames).toContain('Ifeọma');
});

test('a suggestion from class notes stays closed when the page opens again', async () => {
  // Taken from today's date, so that the notes belong to the current week whenever the test runs.
  const week_number = weekNumberOf(localDate(), aClub().start_date);
  await getStore().liveObservations.putMany(
    ['a', 'b'].map(id =>
      aNote({ id, week_number }, { student_ids: ['ada'], tags: ['th_to_t_d'] }, { week_number }),
    ),
  );
  const first = mount(<RosterPage />);
  await page.getByRole('button', { name: 'Dismiss “Suggested: skill check” for Ada' }).click();
  await expect.element(page.getByTestId('roster-nudge')).not.toBeInTheDocument();
  // The page is taken away and mounted anew, so the closed suggestion can't just be remembered by
  // the old components.
  first.remove();
  mount(<RosterPage />);
  // A missing suggestion means nothing while the rows are still filling, so the test first waits
  // for a cell that stays blank until its records are read.
  await expect.element(page.getByTestId('roster-home').first()).not.toBeEmptyDOMElement();
  await expect.element(page.getByTestId('roster-nudge')).not.toBeInTheDocument();
});

// Works on the stored list directly, without a page. Of note-0 to note-500, which are 501, note-0
// went in first and is the one dropped.
test('the oldest of more than 500 closed suggestions is forgotten, a damaged list too', () => {
  storeDismissedNudges(new Set(Array.from({ length: 501 }, (_, i) => `note-${i}`)));
  expect([...readDismissedNudges()]).toHaveLength(500);
  expect(readDismissedNudges().has('note-0')).toBe(false);
  // Text that is not JSON has to read as an empty set and not throw, or the whole roster would
  // fail over a few closed suggestions.
  localStorage.setItem('qv-nudges-dismissed', '{damaged');
  expect(readDismissedNudges().size).toBe(0);
});

// Two visits to the same child: without a check the dialog offers to run one, and with a passed
// check it offers to send.
test('a ready child goes to the lead teacher once the made-up words are right', async () => {
  const store = getStore();
  await store.students.put({ ...ada, current_group: 'UGO_A1' });
  await store.assessments.put(aPlacement({ student_id: 'ada', result: { assigned_level: 'L4' } }));
  await openFor('ada');
  const first = mount(<RosterPage />);
  await expect.element(page.getByTestId('move-up-run')).toBeVisible();
  first.remove();

  // The purpose is what makes this skill check count for the move-up.
  await store.diagnostics.put(
    aSkillCheck({ student_id: 'ada', purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } }),
  );
  // The page takes `moveup` out of the address once it has read it, so the second visit has to set
  // it again.
  await openFor('ada');
  mount(<RosterPage />);
  await page.getByTestId('move-up-send').click();
  await expect.element(page.getByTestId('move-up-sent')).toBeVisible();
  await expect.element(page.getByTestId('move-up-note')).toHaveTextContent('made-up words 100%');
  // Looks in the store too, as the dialog alone would not show that the flag was saved.
  expect((await store.students.get('ada'))?.active_flags).toContain('FLAG_PROMOTION_WATCH');
  // Who opens the check from an assessment has the next child beside them.
  expect(shownNames()).toEqual([]);
  // Closing the dialog brings back the list that was hidden for a child opened by address.
  await page.getByRole('button', { name: 'Close' }).click();
  await expect.poll(shownNames).toEqual(['Ada', 'Ọbị']);
});

// The reverse case: the placement lies below the class. The expected link carries no purpose, as
// this is an ordinary skill check.
test('a child whose class is too high is led to its skill check', async () => {
  await getStore().students.put({ ...ada, current_group: 'ODUM_B' });
  await getStore().assessments.put(
    aPlacement({ student_id: 'ada', result: { assigned_level: 'L1' } }),
  );
  await openFor('ada');
  mount(<RosterPage />);
  const dialog = page.getByTestId('move-up-dialog');
  await expect
    .element(dialog.getByRole('link', { name: 'Skill check' }))
    .toHaveAttribute('href', '#/student/assess?id=ada');
});

test('a link to a child whose results can’t be read still leads to the list', async () => {
  await getStore().assessments.put(aPlacement({ student_id: 'ada' }));
  // The evidence for the dialog can't be had now. The list must appear all the same, with the
  // failure told above it.
  await damageRow(getStore(), 'assessments');
  await openFor('ada');
  mount(<RosterPage />);
  await expect.element(page.getByRole('alert')).toHaveTextContent('Could not read');
  await expect.poll(shownNames).toEqual(['Ada', 'Ọbị']);
});
