/*
 * Browser tests that drive the classes page through its roles, labels and test ids, on the store
 * and session the page itself uses. Each test starts with openAs, which signs in, fills the store
 * and mounts the page. Tests that add records afterwards fire a focus event on the window before
 * they expect the page to show them. They check the text on the page and, in places, the stored
 * records and the audit log.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild, aClass, aSession, marks } from '../../testing/club/club.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { Groups } from './Groups.tsx';

/**
 * Exact, because 'Move' would otherwise also match a button such as 'Move up? Ada'.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Keeps the action names only; what else an entry holds is not compared.
 */
const auditActions = async () => (await getStore().auditLog()).map(entry => entry.action);

/**
 * Seeds before mounting, so the first read finds everything. Ada is in Sunrise (class-1), the
 * paused Uche is in Comets (class-2, level B2), and Obi has no class but a placement at L2, which
 * makes him the one child waiting for a class.
 */
async function openAs(role: StaffRole, query = {}): Promise<void> {
  await signInAs(role);
  await getStore().teams.putMany([
    aClass(),
    aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' }),
  ]);
  await getStore().students.putMany([
    aChild({ team_id: 'class-1', current_group: 'UGO_A1' }),
    aChild({ student_id: 'obi', display_name: 'Obi', learner_code: 'ZLM-002' }),
    aChild({
      student_id: 'uche',
      display_name: 'Uche',
      learner_code: 'ZLM-003',
      team_id: 'class-2',
      active: false,
    }),
  ]);
  await getStore().assessments.put(
    aPlacement({ student_id: 'obi', result: { assigned_level: 'L2' } }),
  );
  // The address has to be set before mounting: the page reads the child's id from it once, on its
  // first render.
  await arriveAt('/groups', query);
  mount(<Groups />);
  // Waits for the classes to be drawn, so that the first step of a test does not race the load.
  await expect.element(page.getByTestId('team-card').first()).toBeVisible();
}

test('assessed children without a class are placed with one press, and then the session comes', async () => {
  await openAs('LEAD_TEACHER');
  const attendance_records = marks({ obi: 'P' });
  // Put in after the page has loaded and dated today, so the link to the session can only come
  // from a new read.
  await getStore().classSessions.put(aSession({ session_date: localDate(), attendance_records }));
  window.dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('parity')).toHaveAttribute('data-passed', 'true');
  await button('Put them in classes').click();
  await expect
    .element(page.getByTestId('groups-notice'))
    .toHaveTextContent('1 child was placed in classes.');
  // With Obi placed, nobody is waiting any more, and PlacementPanel draws nothing for an empty
  // list of suggestions.
  await expect.element(page.getByTestId('placement-panel')).not.toBeInTheDocument();
  expect(await getStore().students.get('obi')).toMatchObject({ team_id: 'class-2' });
  await expect
    .element(page.getByRole('link', { name: 'Run the session' }))
    .toHaveAttribute('href', '#/class?session=session-1');
});

test('who moves a child up gets the class of its latest result suggested, and decides', async () => {
  await openAs('LEAD_TEACHER');
  const readsWords = { assigned_level: 'L2', promotion_eligible: true } as const;
  // Two results for one child: the first gets an early date of its own, so that the second is the
  // one the suggestion must follow.
  await getStore().assessments.putMany([
    aPlacement({ assessment_id: 'first', assessed_on: '2026-01-10' }),
    aPlacement({ assessment_id: 'second', result: readsWords }),
  ]);
  window.dispatchEvent(new Event('focus'));
  await button('Move up? Ada').click();
  await expect.element(page.getByText('suggested')).toBeVisible();
  // Only part of the name is matched, because the label also holds the level and the word
  // 'suggested'.
  await page.getByRole('radio', { name: /Comets/ }).click();
  await page.getByLabelText('Why?').fill('Her friends are there.');
  await button('Move').click();
  await expect.element(page.getByTestId('groups-notice')).toHaveTextContent('Ada moved to Comets.');
});

test('a class changes its level only after a question, and takes its children along', async () => {
  await openAs('LEAD_TEACHER');
  await button('Edit Sunrise').click();
  // In lower case on purpose: 'comets' has to clash with the stored 'Comets', so the check must
  // ignore case.
  await page.getByLabelText('Class name').fill('comets');
  await button('Save class').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Another class already has');
  await page.getByLabelText('Class name').fill('Sunrise');
  await page.getByRole('radio', { name: 'Intermediate' }).click();
  await button('Save class').click();
  // Ada is the one child in Sunrise, so one child is taken along and the question opens instead of
  // a save.
  await expect
    .element(page.getByTestId('level-confirm'))
    .toHaveTextContent(/^Change Sunrise to Intermediate\? All 1 child /);
  await button('Change the level').click();
  await expect
    .element(page.getByTestId('groups-notice'))
    .toHaveTextContent('Sunrise is saved. 1 child moved.');
  // The child's group follows the class: seeded as UGO_A1, it is ODUM_B after the change.
  expect(await getStore().students.get('child-1')).toMatchObject({ current_group: 'ODUM_B' });
  // Both the child's move and the save of the class are logged; arrayContaining ignores the order
  // and lets other entries stand beside them.
  expect(await auditActions()).toEqual(expect.arrayContaining(['GROUP_OVERRIDE', 'TEAM_SAVE']));
});

test('a teacher sees the classes and where children would go, but changes nothing', async () => {
  // Starts as lead teacher and loses the role later, so that a page already open has to drop its
  // controls without being mounted again.
  await openAs('LEAD_TEACHER');
  await expect.element(button('New class')).toBeVisible();
  const { teacher_id, ...profile } = session.teacher!;
  // The store gets the new role first, since the session is synced right after it.
  await getStore().updateTeacher(teacher_id, { ...profile, roles: ['TEACHER'] });
  session.syncTeacher();
  await expect.element(page.getByTestId('teams-read-only')).toBeVisible();
  await expect.element(page.getByTestId('placement-row')).toHaveTextContent('Obi→ Fundamental 2:');
  await expect.element(page.getByText('The lead teacher can place them.')).toBeVisible();
  // She keeps the class from being deleted.
  await expect.element(page.getByText('Still in this class: 1 paused child.')).toBeVisible();
  // elements() does not wait. It has to come after the expectations above, which have already seen
  // the read-only page.
  expect(page.getByRole('button').elements()).toEqual([]);
});

test('a child who was marked in the list of children is found here, ready to be moved', async () => {
  await openAs('LEAD_TEACHER');
  const child = (await getStore().students.get('child-1'))!;
  // Ada joins Comets and gets a result of L4. The one other class, Sunrise, is not above Comets,
  // and that brings out the hint that a higher class is missing.
  const inHighest = { team_id: 'class-2', current_group: 'UGO_A2' } as const;
  await getStore().students.put({
    ...child,
    ...inHighest,
    active_flags: ['FLAG_PROMOTION_WATCH'],
  });
  const result = { assigned_level: 'L4' } as const;
  await getStore().assessments.put(aPlacement({ assessment_id: 'of-child-1', result }));
  window.dispatchEvent(new Event('focus'));
  await button(`Watch ${child.display_name}`).click();
  await expect
    .element(page.getByRole('heading', { name: `Move ${child.display_name} to` }))
    .toBeVisible();
  await expect.element(page.getByText(/^No class of a higher level yet/)).toBeVisible();
});

// One name repeats a level, the other holds a child's name. 'Ọbi' is written with a dot below,
// while the stored name is 'Obi', so the comparison has to see past such marks.
test.each([
  ['its level', 'Level 1 beginners'],
  ['a child', 'Ọbi’s friends'],
])(
  'a class may be named after %s, but its adults hear that children would read it',
  async (_, name) => {
    await openAs('LEAD_TEACHER');
    await button('Edit Sunrise').click();
    const warning = page.getByText('Children would read this on the big screen.');
    // Checked before typing, or the warning seen later would not prove that the name caused it.
    await expect.element(warning).not.toBeInTheDocument();
    await page.getByLabelText('Class name').fill(name);
    await expect.element(warning).toBeVisible();
    // The warning informs and does not block: the save has to go through under the same name.
    await button('Save class').click();
    await expect.element(page.getByTestId('groups-notice')).toHaveTextContent(`${name} is saved.`);
  },
);

test('a child named in the address is moved, with a reason when the level changes', async () => {
  // The id in the query opens the move panel without a press on the child's own button.
  await openAs('LEAD_TEACHER', { student: 'child-1' });
  // The first two presses are refused, one for want of a class and one for want of a reason; the
  // third goes through.
  await button('Move').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Choose a class.');
  await page.getByRole('radio', { name: 'Comets' }).click();
  await button('Move').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('Write one sentence on why.');
  await page.getByLabelText('Why?').fill('Reads words.');
  await button('Move').click();
  await expect.element(page.getByTestId('groups-notice')).toHaveTextContent('Ada moved to Comets.');
  expect(await getStore().students.get('child-1')).toMatchObject({ team_id: 'class-2' });
});

test('a change to the draft takes the level question back', async () => {
  await openAs('LEAD_TEACHER');
  await button('Edit Sunrise').click();
  await page.getByRole('radio', { name: 'Intermediate' }).click();
  await button('Save class').click();
  await expect.element(page.getByTestId('level-confirm')).toBeVisible();
  // Picking another level changes the edit while the question is open. EditorActions compares it
  // with the edit it asked about and puts the ordinary buttons back.
  await page.getByRole('radio', { name: 'Fundamental 1' }).click();
  await expect.element(button('Save class')).toBeVisible();
  await expect.element(page.getByTestId('level-confirm')).not.toBeInTheDocument();
});
