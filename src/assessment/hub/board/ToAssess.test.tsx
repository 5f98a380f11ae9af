import { render } from 'preact';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate } from '../../../base/dates.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import { isAssessmentBlock } from '../../../rules/assessment/hub/assessment-blocks.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import { openRoute, type QueryInit, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import {
  aNewSkillCheck,
  aSkillCheck,
  runSkillCheck,
} from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { onPhoneOf } from '../../../testing/devices/phone.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { buttonClass } from '../../../ui/buttons/button-look.ts';
import { ToAssess } from './ToAssess.tsx';

afterEach(() => vi.restoreAllMocks());

interface Day {
  role?: StaffRole | StaffRole[];
  config?: Partial<ClubConfig>;
  session?: Partial<ClassSession>;
  query?: QueryInit;
  onPhone?: boolean;
}

/** Ada and Obi are here today, Uche is not, and there is time for one of them. */
async function showBoard({ role = 'TEACHER', config, query, onPhone, ...day }: Day = {}) {
  await signInAs(...[role].flat());
  if (onPhone) onPhoneOf();
  const store = getStore();
  await store.cohorts.put(aClub({ config: { ...aClub().config, queue_window_min: 4, ...config } }));
  await session.refreshCohort();
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', name: 'Turtles' })]);
  await store.students.putMany(
    ['Ada', 'Obi', 'Uche'].map((name, i) =>
      aChild({ student_id: name, display_name: name, learner_code: `Z-${i}`, team_id: 'class-1' }),
    ),
  );
  const attendance_records = marks({ Ada: 'P', Obi: 'P', Uche: 'A' });
  await store.classSessions.put(
    aSession({ session_date: localDate(), week_number: 6, attendance_records, ...day.session }),
  );
  await goTo(query);
  const host = mount(<ToAssess />);
  await expect.element(page.getByTestId('assess-board')).toBeVisible();
  return host;
}

async function goTo(query?: QueryInit): Promise<void> {
  const before = router.query;
  openRoute('/assessment', query);
  await expect.poll(() => router.query).not.toBe(before);
}

const stored = async () => (await getStore().classSessions.get('session-1'))!;
const card = (name: string) => page.getByRole('article', { name });
const shownNames = () =>
  page
    .getByTestId('assess-card-name')
    .elements()
    .map(name => name.textContent);
const fillStorage = () =>
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });

test('while the session runs, the board leads back to it', async () => {
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, 1, new Date().toISOString(), 'T1');
  await showBoard({ session: { club_plan: plan, timeline_run } });
  await expect
    .element(page.getByTestId('assess-back-to-run'))
    .toHaveAttribute('href', '#/class?session=session-1');
});

test('a plan without time for placements says so, and what a new child needs', async () => {
  await showBoard({ session: { club_plan: planFromPreset('club_standard_120', null) } });
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent(/^No placement checks are planned\. New children: do their placement/);
});

test.each([
  ['no tests', planFromPreset('club_standard_120', null), /New children: do their placement/],
  ['tests', aPlan([aBlock('one_to_one_tests')]), /Place 1 new child first/],
])(
  'a new child who came after the list was made is not said to have a level, with %s planned',
  async (_, club_plan, forNew) => {
    await showBoard({ session: { club_plan, scheduled_assessment_queue: ['Obi'] } });
    const obi = (await getStore().students.get('Obi'))!;
    const assessed_on = dateOfDay(dayNumberOf(localDate()) - 7);
    await getStore().students.put({ ...obi, last_assessed_at: `${assessed_on}T10:00:00.000Z` });
    await getStore().assessments.put(
      aPlacement({ student_id: 'Obi', assessed_on, week_number: 5 }),
    );
    dispatchEvent(new Event('focus'));
    await expect
      .element(page.getByTestId('assess-capacity'))
      .toHaveTextContent(new RegExp(`${forNew.source}.* The others have a level already`));
  },
);

test('it counts all who were placed long ago, not only those on the list, and a late joiner as new', async () => {
  // Week 6 of the club, as the session says: on some later days a round would be open.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-02-14T10:00:00') });
  onTestFinished(() => void vi.useRealTimers());
  const config = { wave_windows: DEFAULT_WAVE_WINDOWS };
  await showBoard({ config });
  const store = getStore();
  const [ada, obi] = [(await store.students.get('Ada'))!, (await store.students.get('Obi'))!];
  const placed = { last_assessed_at: '2026-01-10T10:00:00.000Z' };
  await store.students.putMany([ada, obi].map(child => ({ ...child, ...placed })));
  const capacity = page.getByTestId('assess-capacity');
  dispatchEvent(new Event('focus'));
  await expect
    .element(capacity)
    .toHaveTextContent(/^Last placed 4 weeks ago or more: 2 children\./);

  const startRound = { class_session_id: 'first', session_date: '2026-01-10', week_number: 1 };
  await store.classSessions.put(
    aSession({ ...startRound, attendance_records: marks({ Obi: 'P', Uche: 'P' }) }),
  );
  await store.students.put({ ...ada, created_at: new Date().toISOString() });
  dispatchEvent(new Event('focus'));
  await expect.element(card('Ada')).toHaveTextContent('Joined after the start round');
  await expect.element(capacity).toHaveTextContent(/Big assessment first: 1 child/);
});

test('it names those who wait longest, whose cards may stand behind those of another class', async () => {
  const names = ['Dan', 'Ada', 'Obi', 'Chi', 'Emi'];
  const attendance_records = marks(Object.fromEntries(names.map(name => [name, 'P'] as const)));
  await showBoard({ session: { attendance_records, scheduled_assessment_queue: names } });
  const { students, assessments } = getStore();
  const [assessed_on, last_assessed_at] = ['2026-01-10', '2026-01-10T10:00:00.000Z'];
  await assessments.putMany(
    names.map(id => aPlacement({ assessment_id: id, student_id: id, assessed_on, week_number: 1 })),
  );
  await students.putMany(
    names.map((name, i) => {
      const team_id = name === 'Dan' ? 'class-2' : 'class-1';
      const learner_code = `Z-${i}`;
      const named = { student_id: name, display_name: name, learner_code };
      // Obi's class is above his result: his card asks for a skill check, too, and comes first.
      const current_group = name === 'Obi' ? 'ENYI_C' : 'UGO_A1';
      return aChild({ ...named, team_id, current_group, last_assessed_at });
    }),
  );
  dispatchEvent(new Event('focus'));
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent(/ Next: Dan, Ada and Obi\.$/);
});

test('it says so before the session has a plan of its own, but not on an assessment day', async () => {
  await showBoard();
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent(/^No placement checks are planned\./);
  await getStore().classSessions.put({ ...(await stored()), assessment_day: true });
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('assess-capacity')).toHaveTextContent(/^About 1 child in/);
});

test('a check-in on a laptop for which that day is still to come is not called missing', async () => {
  const tomorrow = dateOfDay(dayNumberOf(localDate()) + 1);
  await showBoard({ session: { session_date: tomorrow } });
  await expect
    .element(page.getByTestId('assess-checkin'))
    .toHaveTextContent(/ still to come\. This laptop says today is /);
  // Somebody has only said that a child will not come.
  await getStore().classSessions.put({
    ...(await stored()),
    attendance_records: marks({ Uche: 'A' }, localDate()),
  });
  dispatchEvent(new Event('focus'));
  await expect
    .element(page.getByTestId('assess-checkin'))
    .toHaveTextContent('Check-in not taken yet');
});

test('whom a class note asks for is named among those who can wait, until the check is done', async () => {
  await showBoard({ session: { scheduled_assessment_queue: ['Ada', 'Obi'] } });
  const { assessments, diagnostics, liveObservations, students } = getStore();
  const assessed_on = dateOfDay(dayNumberOf(localDate()) - 7);
  const last_assessed_at = `${assessed_on}T10:05:00.000Z`;
  for (const student_id of ['Ada', 'Obi']) {
    await students.put({ ...(await students.get(student_id))!, last_assessed_at });
    await assessments.put(
      aPlacement({ assessment_id: student_id, student_id, assessed_on, week_number: 5 }),
    );
  }
  const asked = { trigger: { type: 'TYPE2_EGRA', mode: 'QUEUE_FOR_BUDDY' } } as const;
  await liveObservations.put(aNote({ student_id: 'Ada' }, asked));
  dispatchEvent(new Event('focus'));
  const strip = page.getByTestId('assess-capacity');
  await expect
    .element(strip)
    .toHaveTextContent(
      'Checks asked for: Ada. Check them before or after the session. The others have a level already: their placement can wait.',
    );
  await diagnostics.put(aSkillCheck({ student_id: 'Ada', trigger_observation_id: 'note-1' }));
  dispatchEvent(new Event('focus'));
  await expect.element(strip).toHaveTextContent(/^These children have a level already/);
});

test('a new child counts as new also when a teacher asked for the check', async () => {
  const club_plan = aPlan([aBlock('one_to_one_tests')]);
  await showBoard({ session: { club_plan, scheduled_assessment_queue: ['Ada', 'Obi'] } });
  const obi = (await getStore().students.get('Obi'))!;
  await getStore().students.put({ ...obi, last_assessed_at: '2026-01-10T10:00:00.000Z' });
  await getStore().assessments.put(
    aPlacement({ student_id: 'Obi', assessed_on: '2026-01-10', week_number: 1 }),
  );
  await getStore().liveObservations.put(
    aNote({ student_id: 'Ada' }, { trigger: { type: 'TYPE1_TARL' } }),
  );
  dispatchEvent(new Event('focus'));
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent('Place 1 new child first.');
});

test('a skill check that was left half-way last week is gone on with from the board', async () => {
  await showBoard();
  const assessed_on = dateOfDay(dayNumberOf(localDate()) - 7);
  const { device_id } = await getStore().getDevice();
  const opened = aNewSkillCheck({ student_id: 'Obi', assessed_on, device_id });
  const begun = runSkillCheck(opened, [
    { type: 'OPEN', part: 'subtest1_letters' },
    { type: 'START', at: `${assessed_on}T10:00:00.000Z` },
  ]);
  await getStore().diagnostics.put(begun);
  dispatchEvent(new Event('focus'));
  await expect.element(card('Obi')).toHaveTextContent('Begun 7 days ago');
  await expect
    .element(card('Obi').getByRole('link', { name: 'Resume: Obi' }))
    .toHaveAttribute('href', expect.stringContaining(`diag=${begun.id}`));
});

test('a child taken out of turn is on the list before its placement opens', async () => {
  const tests = aBlock('one_to_one_tests', { duration_min: 10 });
  await showBoard({ session: { club_plan: aPlan([tests]) } });
  await expect
    .element(page.getByTestId('assess-head'))
    .toHaveTextContent(/About 2 children in 10 minutes\..* Check-in taken: 2 here\./);
  await expect.element(card('Ada')).toHaveAttribute('data-slot', 'SESSION');
  await expect.element(page.getByText('Not here today (1)')).toBeVisible();
  await expect.element(page.getByText('Uche')).not.toBeVisible();
  await expect
    .element(page.getByRole('region', { name: 'Turtles' }))
    .toHaveTextContent('Nothing due.');

  await expect
    .element(page.getByTestId('assess-paper'))
    .toHaveTextContent('Press “Start placement”, then “Enter from a paper sheet”.');

  const full = fillStorage();
  await card('Obi').getByRole('link', { name: 'Start placement: Obi' }).click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  expect(location.hash).toBe('#/assessment');

  full.mockRestore();
  await card('Obi').getByRole('link').click();
  await expect.poll(() => location.hash).toBe('#/assess?student=Obi&class_session=session-1');
  expect((await stored()).scheduled_assessment_queue).toEqual(['Ada', 'Obi']);
});

test('a phone shows who is due, and leaves the day’s list to the laptop', async () => {
  await showBoard({ onPhone: true });
  await expect.element(card('Ada')).toHaveAttribute('data-slot', 'SESSION');
  expect((await stored()).scheduled_assessment_queue).toEqual([]);
});

test('"Update the list" goes by the check-in as it is stored now', async () => {
  await showBoard();
  const attendance_records = marks({ Ada: 'A', Obi: 'A', Uche: 'P' });
  await getStore().classSessions.put({ ...(await stored()), attendance_records });
  await page.getByRole('button', { name: 'Update the list' }).click();
  await expect.element(card('Uche')).toHaveAttribute('data-slot', 'SESSION');
  await expect.element(page.getByText('✓ Updated')).toBeVisible();
  expect(await stored()).toMatchObject({
    scheduled_assessment_queue: ['Uche'],
    attendance_records,
  });
});

test('week 1: a block shows its half, and a child can change lists', async () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const block = club_plan.blocks.findLast(isAssessmentBlock)!.instance_id;
  const firstDay = { week_number: 1, mode: 'WEEK1_BASELINE', club_plan } as const;
  await showBoard({ session: firstDay, query: { session: 'session-1', block } });
  await expect
    .element(page.getByTestId('assess-from'))
    .toHaveTextContent('From: One-to-one tests (block 4) · Second half');
  await expect.element(page.getByTestId('missing-count')).toHaveTextContent('2');
  expect(shownNames()).toEqual([]);
  // Whoever was not reached in the first half still can be.
  await expect.element(page.getByRole('link', { name: 'Start placement: Ada' })).toBeVisible();
  expect(page.getByTestId('assess-filter').elements()).toHaveLength(4);

  await page.getByRole('link', { name: 'Show both halves' }).click();
  await page.getByLabelText('Move Ada').selectOptions('Second half · A3');
  await expect
    .element(card('Ada').getByTestId('assess-half'))
    .toHaveTextContent('Second half · A3');
  expect((await stored()).scheduled_assessment_queue).toEqual(['Obi', 'Ada']);
  await page.getByRole('button', { name: 'Second half' }).click();
  await expect.poll(shownNames).toEqual(['Ada']);
  await page.getByRole('button', { name: 'Second half' }).click();
  await expect.poll(shownNames).toEqual(['Obi', 'Ada', 'Uche']);
});

test('week 1: a child who checks in while the board is open gets a place on it', async () => {
  const attendance_records = marks({ Ada: 'P' });
  const club_plan = planFromPreset('week1_baseline', null);
  const firstDay = { week_number: 1, mode: 'WEEK1_BASELINE', club_plan } as const;
  await showBoard({ session: { ...firstDay, attendance_records } });
  await page.getByRole('button', { name: 'First half' }).click();
  await expect.poll(shownNames).toEqual(['Ada']);
  await getStore().classSessions.put({
    ...(await stored()),
    attendance_records: marks({ Ada: 'P', Obi: 'P' }),
  });
  // As after check-in in another window.
  dispatchEvent(new Event('focus'));
  await expect.poll(shownNames).toEqual(['Ada', 'Obi']);
  await expect.element(card('Obi').getByTestId('assess-half')).toHaveTextContent('First half · A2');
  // Ngozi is A1: the other adult's children must not look like hers.
  const lookOf = (name: string) => card(name).getByTestId('assess-start').element().className;
  expect(lookOf('Ada')).toBe(buttonClass({ variant: 'primary', size: 'small', wide: true }));
  expect(lookOf('Obi')).toBe(buttonClass({ variant: 'plain', size: 'small', wide: true }));
  const others = page.getByRole('heading', { name: 'On another adult’s list' }).element();
  const isAfterIt = (name: string) =>
    others.compareDocumentPosition(card(name).element()) === Node.DOCUMENT_POSITION_FOLLOWING;
  expect(['Ada', 'Obi'].map(isAfterIt)).toEqual([false, true]);
  await expect.element(card('Ada')).toHaveTextContent('First half · A1 · Ngozi');
});

test('week 1: the half that was chosen is still shown after a child’s placement', async () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const host = await showBoard({
    session: { week_number: 1, mode: 'WEEK1_BASELINE', club_plan },
  });
  await page.getByRole('button', { name: 'First half' }).click();
  await expect.poll(shownNames).toEqual(['Ada', 'Obi']);
  render(null, host);
  render(<ToAssess />, host);
  await expect.poll(shownNames).toEqual(['Ada', 'Obi']);

  // The link of a block chooses its half, and the way back from a child names no block.
  const block = club_plan.blocks.findLast(isAssessmentBlock)!.instance_id;
  await goTo({ session: 'session-1', block });
  await expect.element(page.getByTestId('assess-from')).toHaveTextContent('Second half');
  await goTo({ session: 'session-1' });
  await expect
    .element(page.getByRole('button', { name: 'Second half' }))
    .toHaveAttribute('aria-pressed', 'true');
});

test('week 1: whoever chose the first half goes on with the second once the session does', async () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const runAt = (block: number, daysAgo: number) => {
    const start = new Date(Date.now() - daysAgo * 86_400_000).toISOString();
    return startPlanRunAtSegment(club_plan, block, start, 'T1')!;
  };
  const tests = club_plan.blocks.flatMap((block, i) => (isAssessmentBlock(block) ? i : []));
  // Rehearsed to its end before the day.
  const timeline_run = runAt(tests[1]!, 2);
  await showBoard({
    session: { week_number: 1, mode: 'WEEK1_BASELINE', club_plan, timeline_run },
  });
  const half = (name: string) => page.getByRole('button', { name });
  await half('First half').click();
  await expect.element(half('First half')).toHaveAttribute('aria-pressed', 'true');

  await getStore().classSessions.put({ ...(await stored()), timeline_run: runAt(tests[1]!, 0) });
  dispatchEvent(new Event('focus'));
  await expect.element(half('Second half')).toHaveAttribute('aria-pressed', 'true');
  // Somebody may still have been left out.
  await half('First half').click();
  await expect.element(half('First half')).toHaveAttribute('aria-pressed', 'true');
});

test('week 1, before check-in: nobody is called assessed, and a half says why it is empty', async () => {
  // A phone has added a child whom only that phone knows.
  const attendance_records = marks({ newcomer: 'P' });
  await showBoard({ session: { week_number: 1, mode: 'WEEK1_BASELINE', attendance_records } });
  const missing = page.getByRole('region', { name: 'Not assessed yet' });
  await expect.element(missing).toHaveTextContent(/Nobody is checked in yet\.$/);
  await page.getByRole('button', { name: 'Second half' }).click();
  await expect.element(page.getByTestId('assess-no-halves')).toBeVisible();
});

test('after a round those who missed the big assessment come first', async () => {
  const club_plan = aPlan([aBlock('one_to_one_tests')]);
  const config = { wave_windows: DEFAULT_WAVE_WINDOWS };
  await showBoard({ config, session: { club_plan } });
  const at = '2026-01-10T10:00:00.000Z';
  const kemi = {
    latest_wave: { at, week_number: 1, wave: { wave: 'BASELINE', form_id: 'WAVE_A' } },
    last_assessed_at: at,
  } as const;
  await getStore().students.put(aChild({ student_id: 'Kemi', learner_code: 'Z-9', ...kemi }));
  dispatchEvent(new Event('focus'));
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent(/^About .* Big assessment first: /);
});

test('in a round: the day is marked and unmarked, and a first start keeps the order of forms', async () => {
  const tests = aBlock('one_to_one_tests', { duration_min: 10 });
  const club_plan = aPlan([tests], { staff_mode: '2_ADULTS' });
  const config = { wave_windows: DEFAULT_WAVE_WINDOWS };
  await showBoard({ config, session: { week_number: 12, club_plan } });
  await expect
    .element(page.getByTestId('wave-progress'))
    .toHaveTextContent('Big assessment · Middle (weeks 12–13): 0 of 3 done · 3 left');
  const ada = (await getStore().students.get('Ada'))!;
  const placed = { display_name: 'Adaeze', last_assessed_at: '2026-01-10T10:00:00.000Z' };
  await getStore().students.put({ ...ada, ...placed });
  dispatchEvent(new Event('focus'));
  await expect.element(card('Adaeze')).toBeVisible();
  await expect
    .element(page.getByTestId('assess-capacity'))
    .toHaveTextContent('About 1 child in 10 minutes.');
  const day = page.getByTestId('assessment-day');
  await day.click();
  await expect.poll(stored).toHaveProperty('assessment_day', true);

  const full = fillStorage();
  await day.click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  await expect.element(day).toBeChecked();
  full.mockRestore();
  await day.click();
  await expect.poll(stored).not.toHaveProperty('assessment_day');

  await card('Obi').getByRole('link').click();
  await expect.poll(() => router.path).toBe('/assess/wave');
  const obi = await getStore().students.get('Obi');
  expect(obi?.wave_form_sequence?.[0]).toBe(router.query.get('form'));
});

test('a link to one child finds it on the board, also out of the fold of the absent', async () => {
  await page.viewport(360, 640);
  const before = await showBoard();
  await page.getByRole('button', { name: 'Skill check' }).click();
  await expect.element(card('Uche')).not.toBeInTheDocument();
  render(null, before);
  await goTo({ student: 'Uche' });
  mount(<ToAssess />);
  await expect.element(card('Uche')).toBeInViewport();
});

test('a slow read for the session shown before does not replace the one asked for since', async () => {
  await showBoard({ query: { session: 'gone' } });
  await expect.element(page.getByTestId('assess-unknown-session')).toBeVisible();
  const store = getStore();
  await store.classSessions.put(aSession({ class_session_id: 'old' }));
  const teachers = await store.listTeachers();
  let release = () => {};
  const slow = vi.spyOn(store, 'listTeachers').mockImplementationOnce(
    () =>
      new Promise(resolve => {
        release = () => resolve(teachers);
      }),
  );
  await goTo({ session: 'session-1' });
  await expect.poll(() => slow.mock.calls.length).toBe(1);
  await goTo({ session: 'old' });
  await expect.element(card('Ada')).toBeVisible();
  release();
  await expect
    .element(page.getByTestId('assess-session'))
    .toHaveTextContent(/^Session: Sat 17 Jan 2026$/);
});

test('a child just placed is done, no longer called not placed, and led to a class', async () => {
  await showBoard({ role: 'LEAD_TEACHER' });
  const { students } = getStore();
  await students.put({ ...(await students.get('Ada'))!, team_id: null });
  await getStore().assessments.put(
    aPlacement({ student_id: 'Ada', assessed_on: localDate(), week_number: 6 }),
  );
  dispatchEvent(new Event('focus'));
  await expect.element(card('Ada')).toHaveTextContent('✓ Done');
  await expect.element(card('Ada')).not.toHaveTextContent('Not placed yet');
  await expect.element(card('Ada')).toHaveTextContent('Put in a class');
  await expect.element(card('Obi')).toHaveTextContent('Not placed yet');
});

test('an adult who does not assess sees who is due, and nothing to press', async () => {
  await showBoard({ role: 'ADMIN' });
  await expect.element(card('Ada')).toHaveTextContent('Not placed yet');
  expect(page.getByRole('link').elements()).toEqual([]);
  expect(page.getByTestId('assess-update').elements()).toEqual([]);
});

test('a phone that lacks the next session can get it from the laptop', async () => {
  const lastWeek = localDate(new Date(Date.now() - 7 * 86_400_000));
  await showBoard({ onPhone: true, session: { session_date: lastWeek, attendance_records: [] } });
  const ways = page.getByTestId('assess-session').getByRole('link');
  await expect.element(ways.first()).toBeVisible();
  expect(ways.elements().map(link => link.textContent)).toEqual([
    'Create a session',
    'Sync with the laptop',
  ]);
});
