/*
 * Drives the big assessment page in a browser and checks the screen, the address and the store.
 * Before a test a teacher is signed in and one child is stored. A test then puts a record in the
 * store where it needs one, opens the page by its query, presses buttons as the adult would, and
 * reads back what was kept. Unmounting with `render(null, host)` and mounting again stands for
 * coming back later, so what shows then has to come from the stored record and not from the old
 * page.
 */
import { render } from 'preact';
import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { localDate, nowIso } from '../../../base/dates.ts';
import type { WaveEvent } from '../../../rules/assessment/big/wave-run.ts';
import { addressParams, openRoute, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import {
  aBigAssessment,
  anOpenBigAssessment,
  bigRunContent,
  gateEvents,
  runBig,
  wayOn,
} from '../../../testing/assessment/big-assessments.ts';
import { aChild } from '../../../testing/club/club.ts';
import { daysAgo } from '../../../testing/days.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { noteChild } from '../result/child-looks-on.ts';
import { WaveAssessment } from './WaveAssessment.tsx';

/**
 * Shared by the helpers that build events and those that replay them, so that events made for this
 * form are applied to the same texts.
 */
const CONTENT = bigRunContent();

beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().students.put(aChild());
});

/**
 * Waits until the router holds exactly this query before mounting, so that the page does not start
 * from the query of an earlier step. The returned host is what a test passes to `render(null,
 * host)` to take the page away.
 */
async function open(query: Record<string, string>) {
  openRoute('/assess/wave', query);
  await expect.poll(() => Object.fromEntries(router.query)).toEqual(query);
  return mount(<WaveAssessment />);
}

/** Stores a run of today that stands after the events. */
async function storeRun(...events: WaveEvent[]) {
  // Dated today, so that the page meets it as a run of the present day. The replayed state takes
  // the place of the first one; the other fields of the record stay as they are.
  const record = anOpenBigAssessment({ today: localDate(), now: nowIso() });
  const wave_machine_state = runBig(CONTENT, record.wave_machine_state!, events);
  await getStore().assessments.put({ ...record, wave_machine_state });
}

/** The run of a child at L1, from its first question to the thanks. */
function wholeRun(): WaveEvent[] {
  // Works on a scratch run: `wayOn` looks at the state reached so far to give the next events, so
  // state and list have to grow together. The scratch state is dropped and the events are
  // returned, for `storeRun` to replay on its own record.
  let run = runBig(CONTENT, anOpenBigAssessment().wave_machine_state!, []);
  const events = gateEvents('L1', CONTENT.form);
  run = runBig(CONTENT, run, events);
  while (run.phase !== 'WRAP_UP') {
    const next = wayOn(CONTENT, run);
    events.push(...next);
    run = runBig(CONTENT, run, next);
  }
  return events;
}

/**
 * A function and not a value, so that `expect.poll` can ask the store again until a save has
 * arrived.
 */
const stored = () => getStore().assessments.query({ cohort_id: 'club-1' });
/**
 * The exact match keeps “Stop” apart from “Stop…”, which are pressed one after the other below.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const step = () => page.getByTestId('step-name');

test('nothing is stored before the child has answered; then round and form are those chosen', async () => {
  await open({ student: 'child-1', form: 'WAVE_B', wave: 'SUMMER' });
  await expect.element(page.getByRole('radio', { name: 'Big form 2' })).toBeChecked();
  await page.getByRole('radio', { name: 'Midline' }).click();
  await page.getByRole('radio', { name: 'Big form 3' }).click();
  await expect.element(button('Start')).toBeDisabled();
  // Picking a round and a form has changed the run on screen by now, yet the store must still be
  // empty: it is the answer of the child that makes the record worth keeping.
  expect(await stored()).toEqual([]);

  await page.getByRole('checkbox', { name: 'Ada said yes to start' }).click();
  await button('Start').click();
  await expect.element(step()).toHaveTextContent('Welcome');
  await expect.poll(stored).toHaveLength(1);
  const [record] = await stored();
  expect(record?.wave_machine_state).toMatchObject({ wave: 'MIDLINE', form_id: 'WAVE_C' });
  // Once stored, the run is named by its id in the address, so that a reload finds this record and
  // does not begin a second one.
  expect(addressParams().get('id')).toBe(record?.assessment_id);
});

test('a finished run gives the child its level, and is still there after a lock', async () => {
  await storeRun(...wholeRun());
  const host = await open({ student: 'child-1' });
  // As when it was taken over from another window.
  noteChild(true);
  await button('The child has left').click();
  await button('Save').click();
  await expect.element(page.getByTestId('wave-saved')).toHaveTextContent('Saved.');
  expect(page.getByText('Once the child has left').query()).toBeNull();
  const child = await getStore().students.get('child-1');
  expect(child).toMatchObject({ current_level: 'L1', current_group: 'UGO_A1' });

  // The frame takes the page away while it is locked; the address has moved on meanwhile.
  render(null, host);
  mount(<WaveAssessment />);
  await expect.element(page.getByTestId('wave-level')).toHaveTextContent('L1');
});

test('a child who says no is not scored, and sees no remark beside its name', async () => {
  // The part in brackets is a remark for adults. The page is to call the child “Ada”, since the
  // child can read along.
  await getStore().students.put(aChild({ display_name: 'Ada (slow)' }));
  await open({ student: 'child-1' });
  await button('Child said no').click();
  await expect.element(page.getByText('Ada did not agree to start.')).toBeVisible();
  expect(page.getByText('slow').elements()).toEqual([]);
  await expect.poll(stored).toMatchObject([{ status: 'ABORTED_NO_ASSENT', computed_result: null }]);
});

test('an open run goes on where it was, whatever round and form the link asks for', async () => {
  const at = new Date().toISOString();
  // The timer starts at the present moment, so the timed part is still under way when the page
  // opens. The toggled letter at index 3 is the “i” that has to come back marked as wrong.
  await storeRun(
    ...gateEvents('L2', CONTENT.form),
    { type: 'TIMER_START', at },
    { type: 'TOGGLE', index: 3 },
  );
  // Puts a page into the history before the run, which gives Back at the end of the test a place
  // to go.
  await arriveAt('/assessment');
  await open({ student: 'child-1', wave: 'ENDLINE', form: 'WAVE_C' });
  await expect.element(step()).toHaveTextContent('Letter sounds (timed)');
  await expect.element(button('i, wrong')).toBeVisible();
  // The round and the form of the link are gone from the address: the stored run keeps its own,
  // and the id alone is enough to find it.
  expect(addressParams().toString()).toBe('id=big-1');

  await button('Stop…').click();
  await button('Stop').click();
  await expect.poll(() => router.path).toBe('/student');
  expect(await stored()).toMatchObject([{ status: 'ABANDONED' }]);
  // A stopped run has nothing to show: Back leaves it out.
  history.back();
  await expect.poll(() => router.path).toBe('/assessment');
});

test('habits that an adult has unticked stay so when the run is opened again', async () => {
  const reminder: WaveEvent = { type: 'LETTER_NAME_PROMPT' };
  // The whole run begins with the same gate events, so cutting off as many as `beforeLetters`
  // holds leaves the remainder. The reminder can then be slipped in between, before the letters
  // are read.
  const [beforeLetters, letters] = [gateEvents('L1', CONTENT.form), wholeRun()];
  const rest = letters.slice(beforeLetters.length);
  await storeRun(...beforeLetters, reminder, ...rest);
  const letterNames = page.getByRole('checkbox', { name: 'L1-LET · Letter names' });

  const host = await open({ id: 'big-1' });
  await button('The child has left').click();
  await expect.element(letterNames).toBeChecked();
  await letterNames.click();
  await expect.element(page.getByTestId('wave-flags')).toHaveTextContent('None ticked');
  // The page must not be taken away before the save is reported, or the reopened run could still
  // hold the old tick.
  await expect.element(page.getByText('Saved')).toBeVisible();

  render(null, host);
  await open({ id: 'big-1' });
  await button('The child has left').click();
  // The reminder is still part of what happened in the run, but it must not bring back a tick that
  // the adult has removed.
  await expect.element(letterNames).not.toBeChecked();
});

test('a child who goes on reading sees no level beside the words', async () => {
  await storeRun(...gateEvents('L1', CONTENT.form));
  await open({ id: 'big-1' });
  // Waiting for the button first makes sure that the page is drawn; on an empty page the next
  // check would prove nothing.
  await expect.element(button('Try the passage anyway')).toBeVisible();
  await expect.element(page.getByText('level L1')).not.toBeVisible();
});

test('a child whose device went off just before its level was stored gets it when the result is opened', async () => {
  // The assessment is stored as finished while the child from `beforeEach` has not been given its
  // level, which is the state after a break between the two writes.
  await getStore().assessments.put(aBigAssessment('L3'));
  await open({ id: 'big-1' });
  await page.getByText('Placement details').click();
  await expect.element(page.getByText('First assessment: Ada joins')).toBeVisible();
  expect(await getStore().students.get('child-1')).toMatchObject({ current_level: 'L3' });
});

// An L3 result lies in the band of ODUM_B, so there it is simply the level. For a child in another
// band, lower or higher, it remains a suggestion.
test.each([
  ['ODUM_B', 'Level'],
  ['UGO_A1', 'Suggested level'],
  ['ENYI_C', 'Suggested level'],
] as const)(
  'the level of a big assessment is for a child in %s its “%s”',
  async (current_group, label) => {
    const group_assigned_at = '2026-01-09T18:00:00.000Z';
    await getStore().students.put(aChild({ current_group, group_assigned_at }));
    await getStore().assessments.put(aBigAssessment('L3'));
    await open({ id: 'big-1' });
    const summary = page.getByTestId('wave-summary');
    await expect.element(summary.getByText(label, { exact: true })).toBeVisible();
  },
);

test('after the first 24 weeks a round is named by the week in which it is held', async () => {
  // 35 full weeks have passed, 35 × 7 = 245 days, so today falls in week 36, which is the number
  // expected in the label.
  const start_date = daysAgo(35 * 7);
  await getStore().cohorts.put({ ...session.cohort!, start_date });
  // The session holds its own copy of the cohort, so the new start date has to be loaded into it
  // before the page opens.
  await session.refreshCohort();
  const start = await open({ student: 'child-1', wave: 'MIDLINE' });
  await expect.element(page.getByRole('radio', { name: 'Midline', exact: true })).toBeChecked();
  await expect.element(page.getByTestId('wave-label')).toHaveTextContent('Midline (week 36)');

  render(null, start);
  // Held in week 25 although today is in week 36: the summary has to show the week kept in the
  // record, not the present one.
  await getStore().assessments.put(aBigAssessment('L3', 'BASELINE', { week_number: 25 }));
  await open({ id: 'big-1' });
  const summary = page.getByTestId('wave-summary');
  await expect.element(summary).toHaveTextContent('Baseline (week 25) · Big form 1');
});

test('a run of another device is not begun anew here', async () => {
  // Takes the state of the run out of a record that is still open. Without it there is nothing to
  // go on from here, and the page must say so and not start over.
  const { wave_machine_state: _, ...record } = anOpenBigAssessment();
  await getStore().assessments.put(record);
  await open({ id: 'big-1' });
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('This assessment was started on another device. Finish it there.');
});
