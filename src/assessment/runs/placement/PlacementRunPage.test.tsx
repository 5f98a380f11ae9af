/*
 * Drives the assessment page in the browser, together with the store, the router and the session,
 * from the question to the child up to the stored result. Many tests store a run by replaying
 * events, show the page at an address, press what an adult would press, and then look at the
 * screen or the store. Saves run behind the screen, so checks of the store often flush
 * assessmentSaves first or poll. Unmounting the page and mounting it again stands for a lock, a
 * change of adult or a later visit.
 */
import { render } from 'preact';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { formatDate, localDate } from '../../../base/dates.ts';
import type { LiveObservation } from '../../../rules/assessment/notes/observations.ts';
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import { formOf, type PlacementEvent } from '../../../rules/assessment/placement/placement-run.ts';
import type { LessonPlan } from '../../../rules/course/plan/lesson-plan.ts';
import type { Student } from '../../../rules/model/student.ts';
import { markDocument } from '../../../shell/frame/document-markers.ts';
import { FrameBanners } from '../../../shell/frame/FrameBanners.tsx';
import { showSaveFailure } from '../../../shell/frame/save-failures.ts';
import {
  addressParams,
  href,
  openRoute,
  type QueryInit,
  rewriteAddress,
  router,
} from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  placementEvents,
  runPlacement,
  wrongItems,
} from '../../../testing/assessment/placement-runs.ts';
import { letPass, lookElsewhere } from '../../../testing/assessment/reading-time.ts';
import { asksBeforeClosing } from '../../../testing/closing-window.ts';
import { aChild, aClass, aSession } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { daysAgo } from '../../../testing/days.ts';
import { lockAndUnlock } from '../../../testing/lock.ts';
import { effectsDone, mount } from '../../../testing/mount.tsx';
import { microtasks, press } from '../../../testing/on-screen.ts';
import { tapAgain } from '../../../testing/second-click.ts';
import { handOver, signInAs } from '../../../testing/sign-in.ts';
import { resizeWindow } from '../../../testing/window-size.ts';
import { assessmentSaves } from '../assessment-saves.ts';
import { childLooksOn } from '../result/child-looks-on.ts';
import { PlacementRunPage } from './PlacementRunPage.tsx';

/**
 * One moment shared by the replayed events. Tests in which the clock matters make a time of their
 * own or let time pass.
 */
const at = '2026-01-17T09:00:00.000Z';
const ASSENT: PlacementEvent = { type: 'ASSENT', granted: true, at };
/**
 * A fluent paragraph leads to the timed story, which opens waiting for its start.
 */
const READS_STORY: PlacementEvent[] = [
  ASSENT,
  { type: 'PARAGRAPH_DONE', fluent: true, halting: false, at },
];
/**
 * A halting paragraph leads to the lists of words instead of the story.
 */
const READS_WORDS: PlacementEvent[] = [
  ASSENT,
  { type: 'PARAGRAPH_DONE', fluent: false, halting: true, at },
];

// The rejection of the flush is swallowed, because some tests leave a save that failed on purpose,
// and that must not fail the next one. The child is put after the sign-in, so that it lands on the
// new device and not on the one about to be erased.
beforeEach(async () => {
  // The last test's taps are stored before its device is erased.
  await assessmentSaves.flush().catch(() => undefined);
  await signInAs('LEAD_TEACHER');
  await getStore().students.put(aChild());
  // The last test's child has left.
  history.replaceState(null, '');
});

/** Shows the page at its address, as after a tap on a link or after an unlock. */
function showPage(query: QueryInit): HTMLElement {
  // The move is over before the page is there, as in the application: a later one would open it again.
  rewriteAddress('/assess', query);
  // dispatchEvent runs its listeners before it returns, so whatever listens for the move has
  // finished when the page is mounted.
  dispatchEvent(new HashChangeEvent('hashchange'));
  return mount(<PlacementRunPage />);
}

/** Waits for the move itself: the address bar is ahead of it, and an address written meanwhile would be lost. */
const arrivedAt = (address: string) =>
  expect.poll(() => href(router.path, router.query)).toBe(address);

/** A placement of today on which these events have happened, stored as a phone would have it. */
async function storedRun(
  events: PlacementEvent[],
  {
    today = localDate(),
    now,
    ...fields
  }: Partial<Assessment> & { today?: string; now?: string } = {},
) {
  // Spreading undefined adds no key, so anOpenPlacement is given a now only if the test named one.
  const record = anOpenPlacement({ today, ...(now && { now }) });
  // The events go through the rules of the run instead of a state written by hand, so what is
  // stored is a state that these events lead to.
  const machine_state = runPlacement(builtInPlacement(), record.machine_state!, events);
  // The fields of the test come last and win over the rest of the record, even over the replayed
  // machine_state.
  await getStore().assessments.put({ ...record, machine_state, ...fields });
}

/** What happens in a placement that ends at that level, up to its last press. */
const allButLastStep = (level: 'L1' | 'L4') =>
  placementEvents(level, formOf(builtInPlacement(), 'FORM_A')).slice(0, -1);

/**
 * Needs the page to be on its opening question for Ada. The paragraph opens only after this
 * returns, so a test that reads the store next first waits for the step's name.
 */
async function childSaysYes(): Promise<void> {
  await page.getByText('Ada said yes to start').click();
  await press('Start');
}

/**
 * nth counts from zero over all buttons of the grid, and the items don't begin at zero: the first
 * word that is marked, by a key or by wrongItems, is found at word(1).
 */
const word = (index: number) => page.getByTestId('score-grid').getByRole('button').nth(index);
const stepName = () => page.getByTestId('step-name');
/**
 * The cast hides that a deleted child gives undefined, which one test relies on. Each call reads
 * the store anew, so the function can be handed to expect.poll.
 */
const storedChild = () => getStore().students.get('child-1') as Promise<Student>;

test('a first placement gives a new child its level and its group', async () => {
  await getStore().students.put(aChild());
  await storedRun(allButLastStep('L1'));
  const host = showPage({ id: 'placement-1' });
  await press('Letter sounds done');
  await expect.element(page.getByTestId('thank-you')).toHaveTextContent('Thank you, Ada!Saved.');
  // Between the end of the run and the result another adult signs in. The thank-you has to come
  // back, not the result, since the child may still be looking at the screen.
  render(null, host);
  await handOver('LEAD_TEACHER');
  mount(<PlacementRunPage />);
  await expect.element(page.getByTestId('thank-you')).toBeVisible();
  // elements() looks once and doesn't wait. It is asked only after the thank-you is visible; on a
  // page that is still empty it would pass without proving anything.
  expect(page.getByText(/L1|Fundamental/).elements()).toEqual([]);
  await press('Show the result');
  await expect
    .element(page.getByTestId('result-promotion'))
    .toHaveTextContent('First assessment: Ada joins Fundamental 1.');
  await expect.poll(storedChild).toMatchObject({ current_level: 'L1', current_group: 'UGO_A1' });
  const back = page.getByRole('link', { name: 'Back to To assess' });
  await expect.element(back).toHaveAttribute('href', '#/assessment?session=session-1');
  // The items read fill more than the window.
  expect(document.documentElement.scrollHeight).toBeGreaterThan(innerHeight + 100);
  // Nothing has been scrolled, and the page is over 100 pixels longer than the window. A link that
  // merely stood at the end of the page would lie below the window's edge.
  expect(back.element().getBoundingClientRect().bottom).toBeLessThanOrEqual(innerHeight);
});

test('an answer counts as soon as it is complete', async () => {
  const events = placementEvents('L4', formOf(builtInPlacement(), 'FORM_A'));
  // Five events bring an L4 run to its questions, with the first one still unanswered.
  await storedRun(events.slice(0, 5));
  showPage({ id: 'placement-1' });
  const next = page.getByRole('button', { name: 'Next question' });
  await press('✓ Right');
  // “Right” alone is half an answer, because the language is missing. “No answer” needs no
  // language, so it completes the question with a single press.
  await expect.element(next).toBeDisabled();
  await press('No answer');
  await expect.element(next).toBeEnabled();
  // The child answers after all: until its language is known, "No answer" stands.
  await press('✓ Right');
  await assessmentSaves.flush();
  const answers = async () =>
    (await getStore().assessments.get('placement-1'))?.machine_state?.work.responses;
  // The store is compared, not the screen: the half-given “Right” must not have replaced the
  // complete answer before it. Only with the language do both values change together.
  expect(await answers()).toEqual([{ q_id: 'FA_Q1', is_correct: false, response_lang: 'NONE' }]);
  await press('Igbo');
  await assessmentSaves.flush();
  expect(await answers()).toEqual([{ q_id: 'FA_Q1', is_correct: true, response_lang: 'IG' }]);
});

/**
 * A queued note that asks for an assessment of this child. The cast through unknown lets fields of
 * LiveObservation be left out, so code that begins to read one of those gets undefined here and no
 * type error.
 */
function aNote(id: string, student_id: string): LiveObservation {
  return {
    id,
    cohort_id: 'club-1',
    student_id,
    session_id: 'session-1',
    week_number: 2,
    recorded_at: at,
    tags: [],
    trigger: { type: 'TYPE1_TARL', mode: 'LAUNCH_NOW', status: 'QUEUED', prefill_subtests: [] },
  } as unknown as LiveObservation;
}

test('in a run of several children the next one opens by itself, but not for an adult who left', async () => {
  await getStore().classSessions.put(aSession());
  await getStore().students.put(aChild({ student_id: 'child-2', display_name: 'Obi' }));
  await getStore().liveObservations.putMany([aNote('n1', 'child-1'), aNote('n2', 'child-2')]);
  // The run lists the ids of the notes, not of the children, and at is the place in that list,
  // counted from zero: 0 in “n1,n2” is shown as “1 of 2”.
  const host = showPage({ student: 'child-1', class_session: 'session-1', run: 'n1,n2', at: '0' });
  await expect.element(page.getByTestId('run-label')).toHaveTextContent('1 of 2');
  await press('Child said no');
  await expect.element(page.getByRole('heading', { level: 1 })).toHaveTextContent('Obi');
  await expect.element(page.getByTestId('run-label')).toHaveTextContent('2 of 2');

  // The adult is gone before the answer is stored.
  (page.getByRole('button', { name: 'Child said no' }).element() as HTMLElement).click();
  render(null, host);
  openRoute('/students');
  await assessmentSaves.flush();
  // That nothing happens can't be waited for. A tenth of a second gives a late move to another
  // page the time to show itself in the address.
  await new Promise(resolve => setTimeout(resolve, 100));
  expect(location.hash).toBe('#/students');
});

test('a lead teacher sets another level with a reason; the child moves and the log tells', async () => {
  await getStore().assessments.put(aPlacementRun('L2'));
  showPage({ id: 'placement-1' });
  await press('Override level');
  await page.getByLabelText('Intermediate').click();
  // Refused for want of a reason. The chosen level stays in the form, so the second press needs
  // only the sentence and not the choice again.
  await press('Save level');
  await expect.element(page.getByText('Write one sentence on why.')).toBeVisible();
  await page.getByLabelText('Why?').fill('Reads at home every day');
  await press('Save level');
  await expect
    .element(page.getByTestId('result-override'))
    .toHaveTextContent('Intermediate — Reads at home every day');
  await expect
    .poll(async () => (await getStore().auditLog())[0])
    .toMatchObject({
      action: 'GROUP_OVERRIDE',
      target_id: 'child-1',
      details: { to: 'ODUM_B', assessment_id: 'placement-1' },
    });
  expect((await storedChild()).current_group).toBe('ODUM_B');

  await press('Override level');
  await page.getByLabelText('Fundamental 2').click();
  await press('Save level');
  // Saved once more as it stands, the level has not changed.
  await press('Override level');
  await press('Save level');
  // The button comes back when the form has closed after the save. Reading the log earlier could
  // miss an entry.
  await expect.element(page.getByRole('button', { name: 'Override level' })).toBeVisible();
  const log = await getStore().auditLog();
  const changes = log.filter(({ action }) => action === 'GROUP_OVERRIDE');
  // Two entries for three saves, as the repeated one changed nothing. The later move, from ODUM_B
  // to UGO_A2, is at index 0, so the log gives its newest entry first.
  expect(changes).toHaveLength(2);
  expect(changes[0]!.details).toMatchObject({ from: 'ODUM_B', to: 'UGO_A2' });
});

test('an assessment leaves no trace until the child has answered', async () => {
  const fromBoard = showPage({ student: 'child-1', board: 'next' });
  await press('Cancel');
  await press('Stop');
  await arrivedAt('#/student?id=child-1&board=next');
  // Coming from a board, the child counts as looking on even though it has no level yet. The
  // second visit, without a board, expects the opposite.
  expect(childLooksOn()).toBe(true);
  render(null, fromBoard);
  showPage({ student: 'child-1' });
  const suggestion = page.getByText(/^Use Form A/);
  await expect.element(suggestion).toHaveTextContent(/— first assessment for Ada\.$/);
  await press('Cancel');
  await press('Stop');
  await arrivedAt('#/student?id=child-1');
  expect(childLooksOn()).toBe(false);
  // Both visits ended before the question was answered, so neither may have created a record, not
  // even an abandoned one.
  expect(await getStore().assessments.list()).toEqual([]);
});

test('whoever sits there when the wrong child was picked sees no level of that child', async () => {
  await getStore().students.put(aChild({ current_level: 'L4', current_group: 'ENYI_C' }));
  showPage({ student: 'child-1' });
  await press('Cancel');
  await press('Stop');
  await arrivedAt('#/student?id=child-1');
  // There is no board in this address. What differs from the same way out with a new child, where
  // the value is false, is the L4 that the page behind would show.
  expect(childLooksOn()).toBe(true);
});

test('a child whose only result is a big assessment is not said to have none', async () => {
  // A time without a form: the child has been assessed, but not with one of these forms. The
  // wording must follow both fields, as last_form_used alone would look like a first assessment.
  await getStore().students.put(aChild({ last_assessed_at: at, last_form_used: null }));
  showPage({ student: 'child-1' });
  await expect
    .element(page.getByText(/^Use Form A/))
    .toHaveTextContent(/— Ada has not read it yet\.$/);
});

test('another form than the suggested one needs a reason, which is kept, also over a lock', async () => {
  const host = showPage({ student: 'child-1' });
  await page.getByText('Form B', { exact: true }).click();
  // The yes is given, and still the start is refused: Form A was suggested, Form B is chosen, and
  // no reason stands there yet.
  await childSaysYes();
  await expect.element(page.getByText('Write why you changed the form.')).toBeVisible();
  await page.getByLabelText('Why a different form?').fill('Form A is with Obi');
  await lockAndUnlock(host);
  showPage({ student: 'child-1' });
  // Only the yes is given again after the unlock. Neither Form B nor the reason is entered a
  // second time, so the record can have them only if both outlasted the lock.
  await childSaysYes();
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  await assessmentSaves.flush();
  const [record] = await getStore().assessments.list();
  expect(record).toMatchObject({ form_id: 'FORM_B', form_override_reason: 'Form A is with Obi' });
  await expect.poll(async () => (await getStore().getDevice()).last_form_used).toBe('FORM_B');
});

test('after a lock the page goes on with the run that began there', async () => {
  const host = showPage({ student: 'child-1' });
  await childSaysYes();
  await word(1).click();
  await page.getByText('Halting (word by word)').click();
  await lockAndUnlock(host);
  // Mounted without showPage, so the page opens at whatever address it left behind itself.
  mount(<PlacementRunPage />);
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  await expect.element(page.getByTestId('error-count')).toHaveTextContent('Errors: 1');
  await expect.element(page.getByRole('radio', { name: /^Halting/ })).toBeChecked();
  // Once the run exists, the page no longer keeps the child in the address but names the run. That
  // is how the unlocked page finds the marks again instead of asking the child anew.
  expect(addressParams().get('student')).toBeNull();
});

test('a result names the adult who gave it, also where another one had begun', async () => {
  const adults = async () => {
    // Flushed before each look, so that a seat changed by the last tap is already in the store.
    await assessmentSaves.flush();
    return (await getStore().assessments.list()).map(record => record.assessor_seat);
  };
  const host = showPage({ student: 'child-1' });
  await childSaysYes();
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  expect(await adults()).toEqual(['T1']);
  render(null, host);
  await handOver('TEACHER');
  mount(<PlacementRunPage />);
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  // Opening the run is not yet giving the result, so the seat is still T1. The mark that follows
  // is the second adult's own, and with it the seat becomes T2.
  expect(await adults()).toEqual(['T1']);
  await word(1).click();
  expect(await adults()).toEqual(['T2']);
});

test('the result of somebody who only stands in has the seat of its session, of two on one day', async () => {
  const { teacher_id, display_name, roles } = session.teacher!;
  // Without a seat of her own, the teacher can get one only from the plan of a session. The
  // session object has to take over the changed teacher before the page is shown.
  await getStore().updateTeacher(teacher_id, { display_name, roles, seat: null });
  session.syncTeacher();
  const session_date = localDate();
  const sessionWith = (class_session_id: string, adults: LessonPlan['adults']) =>
    aSession({ class_session_id, session_date, club_plan: aPlan([], { adults }) });
  // The same teacher sits on T3 in one session and on T2 in the other, both today. T2 in the
  // result shows that the session in the address decides, not the first one found for the day.
  await getStore().classSessions.putMany([
    sessionWith('first', { T3: teacher_id }),
    sessionWith('second', { T2: teacher_id }),
  ]);
  showPage({ student: 'child-1', class_session: 'second' });
  await childSaysYes();
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  await assessmentSaves.flush();
  expect(await getStore().assessments.list()).toMatchObject([{ assessor_seat: 'T2' }]);
});

test.each([
  ['phone', 360, 575],
  ['laptop', 1286, 595],
])(
  'on a %s the question to the child and “Start” can be seen without scrolling',
  async (_, width, height) => {
    // What the frame leaves.
    await resizeWindow(width, height);
    showPage({ student: 'child-1' });
    await expect.element(page.getByText('May we begin?')).toBeVisible();
    const start = page.getByRole('button', { name: 'Start', exact: true }).element();
    // The button is measured where it lies, with no scrolling before, so its lower edge can be
    // compared with the window's height directly.
    expect(start.getBoundingClientRect().bottom).toBeLessThan(innerHeight);
  },
);

test.each([
  ['the words', false, () => word(4)],
  ['“Start timer”', true, () => page.getByRole('button', { name: 'Start timer' })],
])('on a phone held sideways %s can be seen without scrolling', async (_, fluent, find) => {
  // What the frame's header leaves.
  await resizeWindow(640, 250);
  // The one value decides the step: false is halting and opens the words, true is fluent and opens
  // the story with its timer.
  await storedRun([ASSENT, { type: 'PARAGRAPH_DONE', fluent, halting: !fluent, at }]);
  showPage({ id: 'placement-1' });
  await expect.element(find()).toBeVisible();
  const shown = find().element();
  const { x, y, width, height } = shown.getBoundingClientRect();
  // Being visible to the matcher isn't enough, as another element may lie on top. The topmost
  // element is asked for 2 pixels inside the upper and the lower edge; outside the window that is
  // null, which contains answers with false.
  for (const edge of [y + 2, y + height - 2]) {
    expect(shown.contains(document.elementFromPoint(x + width / 2, edge))).toBe(true);
  }
});

test('a child who reads or has just read sees no remark beside its name', async () => {
  await getStore().students.put(aChild({ display_name: 'Ada F1 (slow)' }));
  await storedRun(allButLastStep('L1'));
  showPage({ id: 'placement-1' });
  // A locator searches anew at each elements(), so this one serves both while the child reads and
  // at the thank-you. Only the result, which the adult asks for, has the full name with its
  // remark.
  const remark = page.getByText(/F1|slow/);
  await expect.element(page.getByRole('heading', { name: 'Ada', exact: true })).toBeVisible();
  expect(remark.elements()).toEqual([]);
  await press('Letter sounds done');
  await expect.element(page.getByTestId('thank-you')).toBeVisible();
  expect(remark.elements()).toEqual([]);
  await press('Show the result');
  await expect.element(page.getByText('Ada F1 (slow)', { exact: true })).toBeVisible();
});

test('a newcomer joins the class of its level, which follows a level set by hand', async () => {
  // One class for each of the two levels that the child gets here: L1 leads to the first, and the
  // Intermediate set by hand to the one with level INT.
  const classes = [
    aClass({ name: 'Lions' }),
    aClass({ team_id: 'int', name: 'Kites', level: 'INT' }),
  ];
  await getStore().teams.putMany(classes);
  await getStore().students.put(aChild());
  await storedRun(allButLastStep('L1'));
  showPage({ id: 'placement-1' });
  await press('Letter sounds done');
  await press('Show the result');
  await expect.poll(storedChild).toMatchObject({ team_id: 'class-1' });
  await press('Override level');
  await page.getByLabelText('Intermediate').click();
  await page.getByLabelText('Why?').fill('Reads at home every day');
  await press('Save level');
  await expect.poll(storedChild).toMatchObject({ current_group: 'ODUM_B', team_id: 'int' });
});

test('a placement left open for weeks counts for the day on which it is finished', async () => {
  const begun = daysAgo(21);
  // Begun 21 days ago, a sheet from 14 days ago, finished today. Counted for the day it began, the
  // run would be older than the sheet, and its L4 would not be the latest result.
  const sheet = aPlacementRun('L1', { assessment_id: 'sheet', assessed_on: daysAgo(14) });
  await getStore().assessments.put({ ...sheet, source: 'PAPER' });
  await storedRun(allButLastStep('L4'), { today: begun, now: `${begun}T09:10:00.000Z` });

  const host = showPage({ student: 'child-1', class_session: 'session-9' });
  await expect
    .element(page.getByTestId('open-since'))
    .toHaveTextContent(`open since ${formatDate(begun)}`);
  // Only looked at: it still waits for its day.
  expect((await getStore().assessments.get('placement-1'))?.assessed_on).toBe(begun);
  // The page found the open run by its child and now names it by its id. The session has left the
  // address too, so the second visit gives it again.
  expect(addressParams().toString()).toBe('id=placement-1');
  render(null, host);

  showPage({ id: 'placement-1', class_session: 'session-9' });
  await expect.element(page.getByTestId('story-of-other-day')).toHaveTextContent('read it again');
  await press('Questions done');
  await expect.poll(storedChild).toMatchObject({ current_level: 'L4' });
  const record = await getStore().assessments.get('placement-1');
  // Finishing moves the run to today and to the session it was finished in, although it was begun
  // elsewhere.
  expect(record).toMatchObject({ assessed_on: localDate(), class_session_id: 'session-9' });
  // The weeks in between must not count: 21 days would be 1,814,400 seconds.
  expect(record?.duration_sec).toBeLessThan(60);
});

test('a result whose child was never brought up to date is made good when it is opened', async () => {
  // Put into the store past the page, so the child still has the state from before its assessment.
  await getStore().assessments.put(aPlacementRun('L2'));
  showPage({ id: 'placement-1' });
  await expect
    .element(page.getByTestId('result-promotion'))
    .toHaveTextContent('First assessment: Ada joins Fundamental 2.');
  // Read without polling: by the time the screen says that Ada joins a group, the child must
  // already be stored with it.
  expect(await storedChild()).toMatchObject({ current_level: 'L2', current_group: 'UGO_A2' });
});

test('a child whom a phone placed while the laptop read with her joins no second level', async () => {
  await storedRun(allButLastStep('L1'));
  showPage({ id: 'placement-1' });
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
  const onPhone = aPlacementRun('L2', { assessment_id: 'on-phone', device_id: 'phone' });
  await getStore().assessments.put(onPhone);
  const { completed_at: time } = onPhone;
  const seat = { current_group: 'UGO_A2', group_assigned_at: time, team_id: 'B2' } as const;
  // The phone's work arrives while the page is open: its result and a child who already has a
  // group. The page opened with the child as it was before, so it must look again when it
  // finishes.
  await getStore().students.put(aChild({ current_level: 'L2', last_assessed_at: time, ...seat }));
  await press('Letter sounds done');
  await press('Show the result');
  await expect.element(page.getByTestId('result-level')).toHaveTextContent('L1');
  // The level follows the laptop's result, which was finished last. The group stays UGO_A2, since
  // a child that already has one isn't placed a second time.
  await expect.poll(storedChild).toMatchObject({ current_level: 'L1', current_group: 'UGO_A2' });
});

test('the first result says which level it gave, also after the child has moved up', async () => {
  const first = aPlacementRun('L1');
  await getStore().assessments.put(first);
  // The child now sits in UGO_A2, which is Fundamental 2. The sentence has to come from the L1 of
  // the result, not from the child's present group.
  await getStore().students.put(
    aChild({
      current_level: 'L1',
      current_group: 'UGO_A2',
      group_assigned_at: '2026-02-09T00:00:00.000Z',
      last_assessed_at: first.completed_at,
    }),
  );
  showPage({ id: 'placement-1' });
  await expect
    .element(page.getByTestId('result-promotion'))
    .toHaveTextContent('First assessment: Ada joins Fundamental 1.');
});

test('a look at an old result leaves the level that a later one on another device gave', async () => {
  // put hands back the child as stored, so that at the end the whole child can be compared and a
  // change to a single field would show.
  const child = await getStore().students.put(
    aChild({
      current_level: 'L3',
      current_group: 'ODUM_B',
      last_form_used: 'FORM_B',
      last_assessed_at: '2026-02-14T09:00:00.000Z',
    }),
  );
  await getStore().assessments.put(aPlacementRun('L1'));
  showPage({ id: 'placement-1' });
  await expect.element(page.getByTestId('result-level')).toHaveTextContent('L1');
  // Saved there, the old level would be the child's again.
  await expect.element(page.getByRole('button', { name: 'This was another child' })).toBeVisible();
  expect(page.getByRole('button', { name: 'Override level' }).elements()).toEqual([]);
  expect(await storedChild()).toEqual(child);
});

test('a child deleted during its assessment does not come back, nor does the assessment', async () => {
  await storedRun(allButLastStep('L1'));
  showPage({ id: 'placement-1' });
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
  // Deleted behind the open page, which still holds the run in memory and could write both back
  // with its last press.
  await getStore().deleteStudent('child-1', { by_seat: null, by_roles: [] });
  await press('Letter sounds done');
  await expect.element(page.getByRole('alert')).toHaveTextContent('not on this device');
  expect(await storedChild()).toBeUndefined();
  // The stored run went with the child. The list stays empty only if the press didn't write it
  // again.
  expect(await getStore().assessments.list()).toEqual([]);
});

test('a story that was left running is over when it is opened too late', async () => {
  // Two minutes ago, twice the time a story has, so the story is over as soon as the page opens. T
  // stands at the limit of 60 seconds, not at 120.
  const started = new Date(Date.now() - 120_000).toISOString();
  await storedRun([...READS_STORY, { type: 'STORY_START', at: started }, ...wrongItems(1)]);
  showPage({ id: 'placement-1' });
  await expect.element(page.getByTestId('story-t')).toHaveTextContent('T = 60 s');
  // With the time over, a tap names the last word read and marks nothing, so the one error from
  // the replayed events stays one. After the next press a tap marks again and makes it two.
  await page.getByRole('button', { name: 'together.', exact: true }).click();
  await expect.element(page.getByTestId('story-errors')).toHaveTextContent('1');
  await press('Fix marks');
  await page.getByRole('button', { name: 'goat.', exact: true }).click();
  await expect.element(page.getByTestId('story-errors')).toHaveTextContent('2');
});

test('a child who was marked on paper is one press away from the sheet', async () => {
  showPage({ student: 'child-1', class_session: 'session-1' });
  await page.getByRole('link', { name: 'Enter from a paper sheet' }).click();
  // The session goes along under another name: class_session in this address is board in that of
  // the sheet.
  await expect.poll(() => location.hash).toBe('#/paper?student=child-1&board=session-1');
  expect(await getStore().assessments.list()).toEqual([]);
});

test('after “Restart” the keys mark the story from its first word, and after “No, go on” the next', async () => {
  await storedRun(READS_STORY);
  showPage({ id: 'placement-1' });
  await press('Start timer');
  // The three ArrowUp move on past the first words. “Restart” has to take the place of the keys
  // back as well, or the next ArrowDown would mark a later word.
  await userEvent.keyboard('{Enter}{ArrowUp}{ArrowUp}{ArrowUp}');
  await press('Restart');
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(word(1)).toHaveAttribute('data-look', 'error');
  await press('Stop…');
  await expect.element(page.getByRole('button', { name: 'No, go on' })).toHaveFocus();
  await press('No, go on');
  // The focus was on a button that has just disappeared. The second error proves that the keys
  // reach the grid again without a click on it.
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(page.getByTestId('story-errors')).toHaveTextContent('2');
});

test('“Saved” goes with the tap whose mark is not stored yet', async () => {
  await storedRun([ASSENT]);
  showPage({ id: 'placement-1' });
  await word(1).click();
  const saveState = page.getByTestId('save-state');
  await expect.element(saveState).toHaveTextContent('Saved');
  await expect.element(saveState).toHaveAttribute('data-state', 'saved');
  // The element's own click returns at once, whereas the locator's click is awaited. Only so can
  // the page be looked at in the moment between the tap and its save.
  (word(2).element() as HTMLElement).click();
  await microtasks();
  expect(saveState.element().firstElementChild).not.toBeVisible();
  await expect.element(saveState.getByText('Saved')).toBeVisible();
});

test('a failing store is reported without moving the words', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await storedRun([ASSENT]);
  showPage({ id: 'placement-1' });
  await word(1).click();
  await assessmentSaves.flush();
  // Measured from the top of the document by adding scrollY, so that scrolling for a click doesn't
  // look like a move of the words.
  const place = () => word(1).element().getBoundingClientRect().top + scrollY;
  const before = place();
  const put = vi.spyOn(getStore().assessments, 'put').mockRejectedValue(new Error('Disk full'));
  await word(2).click();
  await expect.element(page.getByText('Could not save')).toBeVisible();
  expect(place()).toBe(before);
  put.mockRestore();
  // No button is pressed to save again: the next mark starts a save, and when that one works the
  // message goes.
  await word(3).click();
  await expect.element(page.getByText('Could not save')).not.toBeInTheDocument();
});

test('while the child reads from the phone the adult’s choices wait behind', async () => {
  await storedRun([ASSENT]);
  showPage({ id: 'placement-1' });
  await page.getByText('Halting (word by word)').click();
  await press('Show to child');
  const card = page.getByRole('dialog', { name: 'Student reading view' });
  await expect.element(card).toHaveTextContent('Obi has a big red bag.');
  // ArrowDown would mark a word wrong on the page behind. While the card is open it must not get
  // there; once Escape has closed the card, the same key counts again.
  await userEvent.keyboard('{ArrowDown}{Escape}');
  await expect.element(card).not.toBeInTheDocument();
  await expect.element(page.getByTestId('error-count')).toHaveTextContent('Errors: 0');
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(page.getByTestId('error-count')).toHaveTextContent('Errors: 1');
  // “Halting” was chosen before the card was opened. That the words come next shows that the
  // choice outlasted the card.
  await press('Paragraph done');
  await expect.element(stepName()).toHaveTextContent('Words');
});

test('the clock of a child who reads from the device stops there, before anything is marked', async () => {
  await storedRun(READS_STORY);
  showPage({ id: 'placement-1' });
  await press('Show to child');
  letPass(0);
  await press('Start timer');
  await expect.element(page.getByTestId('student-block')).toBeVisible();
  // A stop right after the start would be refused as faster than a child can read, so half a
  // minute passes first. The seconds are taken at the press, not when the adult closes the card.
  letPass(30);
  await press('Finished – stop timer');
  await expect.element(page.getByTestId('student-mask')).toHaveTextContent('Thank you!');
  await press('Teacher view');
  await expect.element(page.getByTestId('story-t')).toHaveTextContent('T = 30 s');
});

test('a child who reads from the device is timed there, and sees no word after the minute', async () => {
  await storedRun(READS_STORY);
  showPage({ id: 'placement-1' });
  await press('Show to child');
  const card = page.getByTestId('student-mask');
  await card.getByRole('button', { name: 'Start timer' }).click();
  await expect.element(card).toHaveTextContent('Chidi had a little brown goat.');
  // 95 seconds pass, but the time is cut at the limit, so T is 60.
  letPass(95);
  // The pattern covers the whole text of the card, with the label of its button, so a single word
  // left over from the story would fail it.
  await expect.element(card).toHaveTextContent(/^Teacher viewThank you!$/);
  await press('Teacher view');
  await expect.element(page.getByTestId('time-up')).toBeVisible();
  await expect.element(page.getByTestId('story-t')).toHaveTextContent('T = 60 s');
  // Now the child may point to the last word.
  await press('Show to child');
  await expect.element(card).toHaveTextContent('Chidi had a little brown goat.');
});

test('a child who says nothing in the minute of the story has read no word', async () => {
  await storedRun(READS_STORY);
  showPage({ id: 'placement-1' });
  letPass(0);
  await press('Start timer');
  letPass(61);
  await press('Fix marks');
  await expect.element(page.getByText('Then choose Place ]')).toBeVisible();
  await press('Place ]');
  // “None” stands for no word at all, which gives a speed of 0. After the “Yes” the run is
  // complete at L3: there are no questions about a story that wasn't read.
  await press('None');
  await press('Yes');
  await expect
    .poll(() => getStore().assessments.get('placement-1'))
    .toMatchObject({
      status: 'COMPLETED',
      subtasks: { story_orf: { cwpm: 0 } },
      computed_result: { assigned_level: 'L3' },
    });
});

test('a phone that was locked for five minutes in the story has every mark and asks for the last word', async () => {
  await storedRun(READS_STORY);
  showPage({ id: 'placement-1' });
  letPass(0);
  await press('Start timer');
  await word(1).click();
  await word(3).click();
  // Five minutes against a limit of one: the end of the time must be found on coming back, however
  // few ticks the hidden page had.
  lookElsewhere(300);
  await expect.element(page.getByTestId('time-up')).toBeVisible();
  await expect.element(page.getByTestId('story-t')).toHaveTextContent('T = 60 s');
  // This tap answers which word was the last. The count stays at the two errors marked before the
  // phone was locked.
  await word(21).click();
  await expect.element(page.getByTestId('story-errors')).toHaveTextContent('2');
});

test('Back closes the card that the child holds, and only the next one leaves the page', async () => {
  await storedRun([ASSENT]);
  await arriveAt('/student', { id: 'child-1' });
  await arriveAt('/assess', { id: 'placement-1' });
  mount(<PlacementRunPage />);
  const card = page.getByTestId('student-mask');
  await press('Show to child');
  await expect.element(card).toBeVisible();
  // The open card has an entry of its own in the history, so this first step back removes the card
  // and leaves the page.
  history.back();
  await expect.element(card).not.toBeInTheDocument();
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  await press('Show to child');
  await press('Teacher view');
  await expect.element(card).not.toBeInTheDocument();
  // Closed by its button, the card has to take its history entry away too. If that stayed, the
  // next Back would only use it up and seem to do nothing. Going back takes a moment, hence the
  // poll.
  await expect.poll(() => history.state?.isChildCard).toBeUndefined();
  expect(location.hash).toBe('#/assess?id=placement-1');
  history.back();
  await arrivedAt('#/student?id=child-1');
});

test('a start that is tapped again on a slow phone marks no word wrong', async () => {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  showPage({ student: 'child-1' });
  await page.getByText('Ada said yes to start').click();
  // The second tap of the pair is meant for the button but falls on the word that has come up in
  // its place. It must be ignored there.
  await tapAgain(button('Start'), word(3));
  await expect.element(word(3)).toHaveAttribute('data-look', 'correct');

  await page.getByText('Halting (word by word)').click();
  await press('Paragraph done');
  await press('Words done');
  await tapAgain(button('Practice done — start'), word(3));
  await expect.element(word(3)).toHaveAttribute('data-look', 'correct');
  // The protection has to end soon: a later tap on the same word is meant and must mark it.
  await word(3).click();
  await expect.element(word(3)).toHaveAttribute('data-look', 'error');
});

test('the child’s view shows the word to practise with, and the others only after it', async () => {
  await storedRun([...READS_WORDS, { type: 'REAL_WORDS_DONE', at }]);
  showPage({ id: 'placement-1' });
  // Taken from the form itself, so the test still holds when the words of the form change.
  const { practice_item, items } = formOf(builtInPlacement(), 'FORM_A').nonwords;
  const card = page.getByTestId('student-block');
  await press('Show to child');
  // Anchored at both ends: the card has to show the word to practise with and nothing else.
  await expect.element(card).toHaveTextContent(new RegExp(`^${practice_item}$`));
  await press('Teacher view');
  await press('Practice done — start');
  await press('Show to child');
  // Inside the callback word is the text of an item and hides the helper of the same name.
  const words = items.map(({ word }) => word).join(' ');
  await expect.element(card).toHaveTextContent(new RegExp(`^${words}$`));
});

test('“Keep going” lasts until the first words are no longer all wrong', async () => {
  await storedRun([...READS_WORDS, ...wrongItems(5)]);
  showPage({ id: 'placement-1' });
  const banner = page.getByTestId('early-stop');
  await press('Keep going');
  await expect.element(banner).not.toBeInTheDocument();
  await userEvent.keyboard('{ArrowUp}');
  // The ArrowUp before made one of the five words right, which ended the “Keep going”. Going back
  // and marking it wrong makes all five wrong again, so the advice returns and can be followed.
  await userEvent.keyboard('{ArrowLeft}{ArrowDown}');
  await press('Step down');
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
});

test('letters that nobody asked don’t count as right for a child who knew none of the first five', async () => {
  // With its first five words wrong, the end of the real words leads straight to the letter
  // sounds. The second five wrong items are therefore letters.
  await storedRun([
    ...READS_WORDS,
    ...wrongItems(5),
    { type: 'REAL_WORDS_DONE', at },
    ...wrongItems(5),
  ]);
  showPage({ id: 'placement-1' });
  await press('Letter sounds done');
  // The run isn't over at the press: the letters after the fifth have no mark and would count as
  // right. So the page asks first, and “End” says that the child got no further, which gives L0.
  await expect.element(page.getByTestId('all-read')).toBeVisible();
  await press('End');
  await expect.element(stepName()).toHaveTextContent('Result');
  await expect.poll(storedChild).toMatchObject({ current_level: 'L0' });
});

test('the advice to stop early leaves a failed save of another page in reach on a small phone', async () => {
  await resizeWindow(360, 640);
  await storedRun([...READS_WORDS, ...wrongItems(5)]);
  showPage({ id: 'placement-1' });
  mount(<FrameBanners PhonesBanner={null} />);
  // markDocument and showSaveFailure each return what takes them back. Handed to onTestFinished,
  // it also runs when the test fails, and the next test finds neither.
  onTestFinished(markDocument('/assess', true, false));
  const advice = page.getByTestId('early-stop');
  await expect.element(advice).toBeVisible();
  const tryAgain = vi.fn();
  onTestFinished(showSaveFailure({ text: 'The check-in was not saved: Disk full.', tryAgain }));
  // On a window this small the advice and the banner compete for the same room. The click has to
  // reach the button; advice lying over it would keep tryAgain from being called.
  await page.getByRole('button', { name: 'Try again' }).click();
  expect(tryAgain).toHaveBeenCalled();
  await press('Keep going');
});

test('of two children opened one after the other only the second is shown', async () => {
  await getStore().students.put(aChild({ student_id: 'child-2', display_name: 'Obi' }));
  showPage({ student: 'child-1' });
  // Opened without waiting for the first child, whose loading may then end after that of the
  // second.
  openRoute('/assess', { student: 'child-2' });
  await expect.element(page.getByRole('heading', { level: 1 })).toHaveTextContent('Obi');
  // Time for a late answer about the first child, which would put the wrong name back after the
  // right one was shown.
  await new Promise(resolve => setTimeout(resolve, 100));
  await expect.element(page.getByRole('heading', { level: 1 })).toHaveTextContent('Obi');
});

test('a child whose marks could not be stored from the start is found again with all of them', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const put = vi.spyOn(getStore().assessments, 'put').mockRejectedValue(new Error('Disk full'));
  const shown = showPage({ student: 'child-1' });
  await childSaysYes();
  await word(1).click();
  await expect.element(page.getByText('Could not save')).toBeVisible();
  expect(asksBeforeClosing()).toBe(true);
  put.mockRestore();

  render(null, shown);
  // The store has no run of this child, since each save was refused. The page must find it among
  // what is still waiting to be saved and not begin a second one.
  showPage({ student: 'child-1' });
  await expect.element(word(1)).toHaveAttribute('data-look', 'error');
  await assessmentSaves.flush();
  expect(asksBeforeClosing()).toBe(false);
  // Exactly one record: what waited was stored as the same run, not beside a new one.
  expect(await getStore().assessments.list()).toHaveLength(1);
});

test('a result that found no room on the disk can still be stored from the next page', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await storedRun(allButLastStep('L1'));
  const shown = showPage({ id: 'placement-1' });
  mount(<FrameBanners PhonesBanner={null} />);
  // The message is empty, so the advice to free some space can come only from the name of the
  // error.
  const full = new DOMException('', 'QuotaExceededError');
  const put = vi.spyOn(getStore(), 'write').mockRejectedValue(full);
  await press('Letter sounds done');
  await expect.element(page.getByText('storage is full. Free some space')).toBeVisible();
  const banner = page.getByTestId('save-failure');
  // As long as the run is on the screen it reports its own failure. The banner of the frame takes
  // over when that page is gone.
  expect(banner.elements()).toEqual([]);

  render(null, shown);
  openRoute('/assessment');
  await expect.element(banner).toHaveTextContent(/a child’s assessment\. .* storage is full/);
  put.mockRestore();
  // The page that gave the result no longer exists, so all that the retry needs is kept outside
  // it, including the step that gives the child its level.
  await press('Try again');
  await expect.element(banner).not.toBeInTheDocument();
  expect(await storedChild()).toMatchObject({ current_level: 'L1', current_group: 'UGO_A1' });
});

test('a stored result whose child could not take its level is told until it does', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await arriveAt('/assessment');
  mount(<FrameBanners PhonesBanner={null} />);
  let isReadable = false;
  // Stands for what follows once a record is stored. It fails until the flag is set, while the
  // record itself can be stored without trouble.
  const giveLevel = async () => {
    if (!isReadable) throw new Error('Ada can’t be read');
  };
  const given = assessmentSaves.onceStored(anOpenPlacement(), 'level', giveLevel);
  // The caller gets the error, and yet the work isn't forgotten: the banner offers it again, and
  // the retry runs the same function.
  await expect(given).rejects.toThrow('Ada');
  const banner = page.getByTestId('save-failure');
  await expect.element(banner).toHaveTextContent('Could not save a child’s assessment.');
  isReadable = true;
  await press('Try again');
  await expect.element(banner).not.toBeInTheDocument();
});

/** As on a slow device: nothing is stored until it is set free. `stored` names the tables written to. */
function holdWrites() {
  const store = getStore();
  // Taken and bound before the spy replaces it. Looked up later, write would be the held version
  // and would call itself without end.
  const write = store.write.bind(store);
  const stored: string[] = [];
  let free = () => {};
  const isFree = new Promise<void>(resolve => {
    // The function given to a promise runs at once, so free is already the real resolve when it is
    // returned below.
    free = resolve;
  });
  vi.spyOn(store, 'write').mockImplementation(async changes => {
    await isFree;
    const written = await write(changes);
    // Noted only after the real write has succeeded. The caller holds the same array and sees it
    // grow. A promise that is resolved stays so, which lets writes after free() through without a
    // wait.
    stored.push(...changes.map(({ table }) => table));
    return written;
  });
  return { free, stored };
}

/** Assesses Obi, whose answer stores what was left behind. */
async function assessObi(): Promise<void> {
  await getStore().students.put(aChild({ student_id: 'child-2', display_name: 'Obi' }));
  showPage({ student: 'child-2' });
  await press('Child said no');
}

test('a page that was opened before the result was stored shows the child as it is after that', async () => {
  await storedRun(allButLastStep('L1'));
  const shown = showPage({ id: 'placement-1' });
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
  // Held only now that the run is open, so that the result is the first thing that has to wait.
  const { free } = holdWrites();
  await press('Letter sounds done');
  render(null, shown);

  function NextPage() {
    const { value } = useRecords(storedChild, []);
    return value && <p data-testid="level">{value.current_level}</p>;
  }
  mount(<NextPage />);
  // The new page has read the store while the write is held, so it shows the old level. It isn't
  // mounted again: after free() the change has to reach it by itself.
  await expect.element(page.getByTestId('level')).toHaveTextContent('UNASSESSED');
  free();
  await expect.element(page.getByTestId('level')).toHaveTextContent('L1');
});

test('a result that is stored with the next child’s still gives its own child the level', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await storedRun(allButLastStep('L1'));
  const shown = showPage({ id: 'placement-1' });
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
  const put = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('Disk full'));
  await press('Letter sounds done');
  await expect.element(page.getByText('Could not save')).toBeVisible();
  // The store works again, but nobody presses anything for Ada. The save of the next child has to
  // take hers along, and with it the level that follows from her result.
  put.mockRestore();
  render(null, shown);

  await assessObi();
  await expect.poll(storedChild).toMatchObject({ current_level: 'L1', current_group: 'UGO_A1' });
});

test('a level that is stored with the next child still moves its own child, and the log tells', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await getStore().assessments.put(aPlacementRun('L2'));
  const shown = showPage({ id: 'placement-1' });
  await press('Override level');
  await page.getByLabelText('Intermediate').click();
  await page.getByLabelText('Why?').fill('Reads at home every day');
  const put = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('Disk full'));
  await press('Save level');
  await expect.element(page.getByText('The assessment could not be saved.')).toBeVisible();
  put.mockRestore();
  // “Cancel” closes the form only. The level whose save failed still waits, and the next save
  // carries it out, with its entry in the log.
  await press('Cancel');
  render(null, shown);

  await assessObi();
  await expect.poll(storedChild).toMatchObject({ current_group: 'ODUM_B' });
  await expect
    .poll(async () => (await getStore().auditLog())[0])
    .toMatchObject({ action: 'GROUP_OVERRIDE', roles: ['LEAD_TEACHER'] });
});

test('a run that could not be stopped is still open when the child is opened again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await storedRun([ASSENT, ...wrongItems(2)]);
  const shown = showPage({ student: 'child-1' });
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  const put = vi.spyOn(getStore().assessments, 'put').mockRejectedValue(new Error('Disk full'));
  await press('Stop…');
  await press('Stop');
  await expect.element(page.getByText('Could not save')).toBeVisible();
  // A stop that couldn't be stored doesn't count, so the run stays on its step and can go on.
  await expect.element(stepName()).toHaveTextContent('Paragraph');
  // Wait until the attempt has really failed. If the store worked again earlier, the stop might
  // still get through, and there would be no open run to find.
  await expect.poll(() => assessmentSaves.state).toBe('error');
  put.mockRestore();

  render(null, shown);
  showPage({ student: 'child-1' });
  await expect.element(word(1)).toHaveAttribute('data-look', 'error');
});

test('a long name stays whole on a small phone', async () => {
  await resizeWindow(360, 640);
  const name = 'Ọnyedịkachukwu';
  await getStore().students.put(aChild({ display_name: name }));
  await storedRun([ASSENT]);
  showPage({ id: 'placement-1' });
  const heading = page.getByRole('heading', { name });
  await expect.element(heading).toBeVisible();
  const text = document.createRange();
  // A range has a rectangle for each line that its text takes up, so exactly one means that the
  // name, a single word without a space, isn't broken.
  text.selectNodeContents(heading.element());
  expect(text.getClientRects()).toHaveLength(1);
});

test('a result in which another child read is taken out for good, and the child is new again', async () => {
  await getStore().assessments.put(aPlacementRun('L2'));
  showPage({ id: 'placement-1' });
  await press('This was another child');
  await press('Take it out');
  await expect.poll(() => router.path).toBe('/student');
  // It was the child's only result, so nothing is left to give it a level or a group.
  expect(await storedChild()).toMatchObject({ current_level: 'UNASSESSED', current_group: null });
  // Taken out doesn't mean deleted: the record stays in the store, with a status that no longer
  // counts.
  expect(await getStore().assessments.get('placement-1')).toMatchObject({ status: 'ABANDONED' });
});

test('a lock right after the page was left waits for the result', async () => {
  await storedRun(allButLastStep('L1'));
  const shown = showPage({ id: 'placement-1' });
  await expect.element(stepName()).toHaveTextContent('Letter sounds');
  const { free, stored } = holdWrites();
  await press('Letter sounds done');
  render(null, shown);
  await effectsDone();
  // Not awaited yet, because the lock is expected to wait for the held write; awaiting it before
  // free() would block the test for good.
  const locking = session.lock();
  await effectsDone();
  free();
  await locking;
  // The write that has the child in it went through before the lock ended, so the level wasn't
  // lost with the page.
  expect(stored).toContain('students');
});
