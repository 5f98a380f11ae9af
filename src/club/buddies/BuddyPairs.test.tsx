import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { heldPromise } from '../../testing/held-promise.ts';
import { mount } from '../../testing/mount.tsx';
import { says, texts } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { BuddyPairs } from './BuddyPairs.tsx';

const CHILDREN: [string, Student['current_group'], number][] = [
  ['Ada', 'ODUM_B', 11],
  ['Obi', 'UGO_A1', 8],
  ['Uche', 'UGO_A1', 8],
  ['Temi', 'ENYI_C', 12],
  ['Eze', 'UGO_A2', 9],
  ['Chi', 'UGO_A1', 5],
];
const ALL_HERE = Object.fromEntries(CHILDREN.map(([name]) => [name, 'P' as const]));
const buddy_plan = {
  groups: [
    { buddy_id: 'Ada', reader_ids: ['Obi', 'Uche'], book: 'B1' as const },
    { buddy_id: 'Temi', reader_ids: ['Eze'], book: 'B2' as const },
  ],
  with_a3: ['Chi'],
};

const byId = (testid: string) => page.getByTestId(testid);
const storedPlan = async () => (await getStore().classSessions.get('w9'))!.buddy_plan;
const move = (name: string, to: string) => page.getByLabelText(`Move ${name}`).selectOptions(to);

afterEach(() => vi.restoreAllMocks());

async function open(sessions: ClassSession[], fill?: () => Promise<unknown>) {
  await page.viewport(1366, 768);
  await signInAs('TEACHER');
  await getStore().students.putMany(
    CHILDREN.map(([name, current_group, age_years], i) =>
      aChild({
        student_id: name,
        display_name: name,
        learner_code: `ZLM-00${i + 1}`,
        current_group,
        age_years,
      }),
    ),
  );
  await getStore().classSessions.putMany(sessions);
  await getStore().updateDevice({ default_staff_mode: '3_ADULTS' });
  await fill?.();
  openRoute('/buddies', { session: 'w9' });
  await expect.poll(() => router.query.get('session')).toBe('w9');
  mount(<BuddyPairs />);
  await expect.element(byId('buddy-session')).toBeVisible();
}

test('a saved plan is fitted to who came, and stored only when an adult saves it', async () => {
  const edited = { ...buddy_plan, edited: true };
  await open([sessionOfWeek(9, { ...ALL_HERE, Uche: 'A' }, { buddy_plan: edited })]);
  await says('buddy-status', 'Suggested, not saved yet');
  expect(await storedPlan()).toEqual(edited);
  await byId('buddy-save').click();
  await says('buddy-status', 'Saved, changed by a teacher');
  expect((await storedPlan())?.groups).toContainEqual({
    buddy_id: 'Ada',
    reader_ids: ['Obi'],
    book: 'B1',
  });
  await byId('buddy-again').click();
  await says('buddy-status', /^Saved$/);
});

test('changes tapped while the first is still being saved all count', async () => {
  await open([sessionOfWeek(9, ALL_HERE, { buddy_plan })]);
  const slowDisk = heldPromise();
  void getStore().inTurn(() => slowDisk.promise);
  await page.getByRole('button', { name: 'Make buddy: Eze' }).click();
  await move('Uche', 'P1 (Temi)');
  await move('Ada', 'With A3');
  slowDisk.resolve();
  await says('buddy-a3', /With A3 \(2\).*Ada.*helps A3/);
  expect(await storedPlan()).toMatchObject({
    groups: [
      { buddy_id: 'Obi', reader_ids: [] },
      { buddy_id: 'Eze', reader_ids: ['Temi', 'Uche'] },
    ],
    edited: true,
  });
  await expect.element(page.getByText('On their own: move someone in')).toBeVisible();
});

test('a failed save is said, and so is a session that was deleted meanwhile', async () => {
  await open([sessionOfWeek(9, ALL_HERE)]);
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await byId('buddy-save').click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  await says('buddy-status', 'Suggested, not saved yet');
  await getStore().classSessions.delete('w9');
  await byId('buddy-save').click();
  await expect.element(page.getByText('This session is not on this device.')).toBeVisible();
});

test('the fourth rating brings the question, and a third week together is marked', async () => {
  const buddy_trial = { rating: 'HALF', at: '2026-02-14T11:00:00.000Z', seat: 'T3' } as const;
  const apart = { ...buddy_plan, groups: buddy_plan.groups.slice(1) };
  await open([
    ...[6, 7, 8].map(week => sessionOfWeek(week, ALL_HERE, { buddy_trial, buddy_plan: apart })),
    sessionOfWeek(9, ALL_HERE, { buddy_plan }),
  ]);
  expect(texts('buddy-repeat')).toHaveLength(2);
  await expect.element(byId('buddy-review')).not.toBeInTheDocument();
  await byId('buddy-trial-FEW').click();
  await says('buddy-trial-saved', 'Recorded: Most were not reading.');
  await byId('buddy-stop').click();
  await says('buddy-decision', 'After the 4-week try: you chose to stop buddy reading.');
  await expect.element(byId('buddy-decision')).toHaveFocus();
});

test('an arrow or a letter opens the "Move to…" list and moves nobody', async () => {
  await open([sessionOfWeek(9, ALL_HERE, { buddy_plan })]);
  const opened = vi.spyOn(HTMLSelectElement.prototype, 'showPicker').mockReturnValue();
  const list = page.getByLabelText('Move Obi').element();
  const moved = vi.fn();
  list.addEventListener('change', moved);
  list.focus();
  await userEvent.keyboard('{ArrowDown}{End}w');
  expect([opened.mock.calls.length, moved.mock.calls.length]).toEqual([3, 0]);
});

test('returnees are told where they sit and what they missed; nominated children come first', async () => {
  const nominated = { student_ids: ['Eze'], trigger: { type: 'TYPE2_EGRA' as const } };
  await open(
    [
      sessionOfWeek(8, { ...ALL_HERE, Ada: 'A', Obi: 'A' }),
      sessionOfWeek(9, ALL_HERE, { buddy_plan, scheduled_assessment_queue: ['Obi', 'Uche'] }),
    ],
    () => getStore().liveObservations.put(aNote({}, nominated, { session_id: 'w8' })),
  );
  expect(texts('returnee-row')).toEqual([
    expect.stringMatching(/^Ada \(Intermediate\) · is a buddy todayCards? from .*last week's card/),
    expect.stringMatching(/^Obi \(Fundamental 1\) · with buddy Ada.*Words: .*First 5 minutes/),
  ]);
  await says(
    'buddy-checks-A1',
    /^A1’s list \(yours\)Eze.*Teacher nominated · skill check.*Uche.*New/,
  );
  await says('buddy-checks-A2', /^A2’s listObi/);

  await page.getByRole('button', { name: 'Not a returnee: Obi' }).click();
  await says('returnee-overruled', /^Obi · not a returnee today/);
  expect(texts('returnee-row')).toHaveLength(1);
  const markOfObi = async () =>
    (await getStore().classSessions.get('w9'))!.attendance_records.find(
      ({ student_id }) => student_id === 'Obi',
    )!.returnee;
  expect(await markOfObi()).toBe(false);
  await expect.poll(() => document.activeElement?.textContent).toMatch(/not a returnee today/);
  await page.getByRole('button', { name: 'Returnee after all: Obi' }).click();
  await expect.poll(() => texts('returnee-row')).toHaveLength(2);
  expect(await markOfObi()).toBeUndefined();
});

test.each([
  { of: 'today', type: 'storytelling', promises: 0 },
  { of: 'an old plan', type: 'buddy_reading', promises: 1 },
] as const)('the page promises of the big screen what the blocks of $of show there', async plan => {
  await open([sessionOfWeek(9, ALL_HERE, { club_plan: aPlan([aBlock(plan.type)]) })]);
  await expect.element(byId('buddy-checks-A1')).toBeVisible();
  expect(page.getByText('only the group shapes').elements()).toHaveLength(plan.promises);
  expect(texts('buddy-checks-screen')).toHaveLength(plan.promises);
});

test('a class that everybody has left doesn’t hold back the others’ book', async () => {
  const lessons = {
    'station_split-1@moon': { pack: 'SEASON_A', lesson: 'L05' },
    'station_split-1@sun': { pack: 'SEASON_A', lesson: 'L09' },
  } as const;
  const club_plan = aPlan([aBlock('station_split')], { lessons });
  await open([sessionOfWeek(9, ALL_HERE, { club_plan })], async () => {
    const teams = ['moon', 'sun'].map(team_id => aClass({ team_id, name: team_id }));
    await getStore().teams.putMany(teams);
    const children = await getStore().students.list();
    await getStore().students.putMany(children.map(child => ({ ...child, team_id: 'sun' })));
  });
  await says('buddy-session', /F1 book \(SA-F1-L09\)/);
});

test.each([
  {
    day: 'of a plan',
    plan: { club_plan: aPlan([], { staff_mode: '2_ADULTS' }) },
    usual: undefined,
  },
  { day: 'of a club for two, not planned yet', plan: {}, usual: '2_ADULTS' },
] as const)('without a third adult $day nobody can check children', async ({ plan, usual }) => {
  await open([sessionOfWeek(9, ALL_HERE, plan)], async () => {
    if (usual) await getStore().updateDevice({ default_staff_mode: usual });
  });
  await says('buddy-duty', /^No third adult today, so no quick checks\. A2 keeps the little ones/);
  await says('buddy-a3', /^With A2 \(1\).*stay with A2/);
  await expect.element(byId('buddy-trial')).toBeVisible();
  await expect.element(byId('buddy-checks-A1')).not.toBeInTheDocument();
});

test('an adult in another seat today has the duty of that seat', async () => {
  const adults = { T1: 'grace-on-laptop', T3: 'ngozi-on-laptop' };
  const adult_names = [
    { teacher_id: adults.T1, name: 'Grace' },
    { teacher_id: adults.T3, name: 'Ngozi' },
  ];
  await open([sessionOfWeek(9, ALL_HERE, { club_plan: aPlan([], { adults }), adult_names })]);
  await says('buddy-duty', /^You \(A3\) watch the room/);
});

test('a club without table captains reads nothing of them', async () => {
  await open([sessionOfWeek(9, ALL_HERE)]);
  await expect.element(byId('buddy-captains')).not.toBeInTheDocument();
});

test('a club whose table captain is away reads that none is here', async () => {
  const captain = aChild({ student_id: 'Ife', learner_code: 'ZLM-009', is_table_captain: true });
  await open([sessionOfWeek(9, ALL_HERE)], () => getStore().students.put(captain));
  await expect.element(byId('buddy-captains')).toHaveTextContent('No table captains here today.');
});
