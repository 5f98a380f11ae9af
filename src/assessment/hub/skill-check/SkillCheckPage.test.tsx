/*
 * Drives the skill check page in a real browser, from the first tap to what is left in the store.
 * The helpers play the adult: showPage opens an address, readPart takes the child through one
 * part, and seeResult finishes and reveals the outcome. Saves run in the background through
 * skillCheckSaves, which the tests share, so a test flushes it or polls the store before relying
 * on a stored state. Time is moved by letPass and lookElsewhere instead of being waited for.
 * Failing disks, second windows and other adults are staged by spies, direct writes to the store
 * and a second mount.
 */
import { render } from 'preact';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { formatDate, localDate, nowIso } from '../../../base/dates.ts';
import { saveApprovedPlan } from '../../../data/assessment/next-step-decisions.ts';
import type {
  CheckTrigger,
  LiveObservation,
} from '../../../rules/assessment/notes/observations.ts';
import type { SkillCheckEvent } from '../../../rules/assessment/skill/skill-check-events.ts';
import { FrameBanners } from '../../../shell/frame/FrameBanners.tsx';
import { addressParams, type QueryInit, router } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aNote } from '../../../testing/assessment/class-notes.ts';
import { letPass, lookElsewhere } from '../../../testing/assessment/reading-time.ts';
import {
  aNewSkillCheck,
  aPlanOf,
  aSkillCheck,
  runSkillCheck,
} from '../../../testing/assessment/skill-checks.ts';
import { aChild } from '../../../testing/club/club.ts';
import { daysAgo } from '../../../testing/days.ts';
import { effectsDone, mount } from '../../../testing/mount.tsx';
import { microtasks, press } from '../../../testing/on-screen.ts';
import { handOver, signInAs } from '../../../testing/sign-in.ts';
import { childLooksOn } from '../../runs/result/child-looks-on.ts';
import { SkillCheckPage } from './SkillCheckPage.tsx';
import { skillCheckSaves } from './skill-check-saves.ts';

// The queue of saves outlives a test, so it is drained before the next sign-in. A write that
// failed on purpose in the test before is swallowed here and can't fail this one.
beforeEach(async () => {
  await skillCheckSaves.flush().catch(() => undefined);
  await signInAs('LEAD_TEACHER');
  // The level matters for the numbers below: with L2, a wrong answer on some made-up words is not
  // counted.
  await getStore().students.put(aChild({ current_group: 'UGO_A1', current_level: 'L2' }));
});

/** Shows the page at its address, as after a tap on a link or after an unlock. */
async function showPage(query: QueryInit): Promise<HTMLElement> {
  // The address has to stand before the page is mounted, because the page takes the child, the
  // purpose and the check from it.
  await arriveAt('/student/assess', query);
  return mount(<SkillCheckPage />);
}

/**
 * Counts from 0 across the grid. The locator looks the button up again at each use, so it stays
 * valid when the grid is redrawn.
 */
const item = (index: number) => page.getByTestId('skill-grid').getByRole('button').nth(index);
const lastWeek = () => daysAgo(7);
const storedChecks = () => getStore().diagnostics.list();

/** The clock stands still from here, so that no part runs out of time on a slow machine. */
async function startReading(): Promise<void> {
  // Has to come before the tap, so that the start is taken from the clock that stands still.
  letPass(0);
  await press('Start timer');
}

/** After as long as a child needs for it. */
async function finishReading(): Promise<void> {
  // 20 seconds stay below both the 30 seconds of the made-up word check and the 60 of the letters,
  // so the part ends by the tap and not by the clock.
  letPass(20);
  await press('Finished – stop timer');
}

/** The child reads to the last of these items; some are wrong. */
async function readPart(last: number, ...wrong: number[]): Promise<void> {
  // The order matters: while the timer runs, a tap on an item marks it wrong; after the stop, a
  // tap names the last item read. A wrong index may equal the last one, as in readPart(9, 1, 2, 4,
  // 9).
  await startReading();
  for (const index of wrong) await item(index).click();
  await finishReading();
  await item(last).click();
  await press('Done with this part');
}

/** The child looks on until an adult asks for the result. */
async function seeResult(): Promise<void> {
  // Finishing leads to a thank-you screen without a result, so a second tap is needed to see one.
  await press('Finish skill check');
  await press('Show the result');
}

// Errors on sounds that the child has not been taught yet don't count against it. Items 0, 3, 5,
// 6, 7 and 8 are wrong but not counted, which leaves items 1, 2, 4 and 9: 4 of 4 right, or 100%.
test('a child who reads the made-up words with the sounds it was taught may be sent to the lead teacher', async () => {
  await getStore().assessments.put(
    aPlacement({ assessed_on: localDate(), result: { assigned_level: 'L2' } }),
  );
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await expect
    .element(page.getByTestId('skill-title'))
    .toHaveTextContent('30-second made-up word check: Ada (Fundamental 1)');
  await expect.element(page.getByTestId('skill-timer')).toHaveTextContent('0:30');
  await readPart(9, 0, 3, 5, 6, 7, 8);
  await seeResult();

  await expect
    .element(page.getByTestId('part-view'))
    .toHaveTextContent('4 right, 0 wrong, 6 not counted');
  await expect.element(page.getByTestId('move-up-ready')).toBeVisible();
  await expect.element(page.getByTestId('plan-empty')).toHaveTextContent('The check passed');
  // The result is on the screen before it is sure to be in the store, hence the poll. The plain
  // reads after it rely on this.
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
  const [stored] = await storedChecks();
  expect(stored).toMatchObject({
    status: 'COMPLETED',
    subtests: { subtest3_blend: { nonword_pct: 100 } },
  });
  // The address takes on the id of the stored check, so that opening it again leads to the same
  // check.
  await expect.poll(() => addressParams().get('diag')).toBe(stored?.id);
  expect(await getStore().nextStepPlans.list()).toEqual([]);
});

// The four wrong items are the ones that count at this level, and a right item counts in any case:
// 6 right of 10 is 60%, under the 70% that a plan depends on.
test('a child who can’t blend gets a plan, which an adult changes', async () => {
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await readPart(9, 1, 2, 4, 9);
  await expect.element(page.getByTestId('memorisation-alert')).toHaveTextContent('60%');
  await seeResult();
  await expect.element(page.getByTestId('plan-focus')).toHaveTextContent('Blending');

  await press('Override + note');
  // An override without a note is refused, and the form stays open for another try.
  await press('Save and approve');
  await expect.element(page.getByText('Write a short note on what you changed')).toBeVisible();
  await page.getByLabelText('Practice at home').selectOptions('HP_SOUNDS');
  await page.getByLabelText('Note (why you changed it)').fill('Sounds first.');
  await press('Save and approve');
  await expect.element(page.getByTestId('plan-note')).toHaveTextContent('Sounds first.');
  const [plan] = await getStore().nextStepPlans.list();
  expect(plan).toMatchObject({ decision: 'OVERRIDDEN', home_pack: { id: 'HP_SOUNDS' } });
  await expect
    .element(page.getByTestId('plan-next'))
    .toHaveTextContent('the family the home practice');
});

// Sounds 0 to 13 are wrong, so the row at position 5 belongs to item 5.
test('what the child said is kept with the result, and its open plan follows', async () => {
  const check = aSkillCheck({
    assessed_on: localDate(),
    parts: { subtest2_sounds: { wrong: [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13] } },
  });
  await getStore().diagnostics.put(check);
  await showPage({ id: 'child-1' });
  const row = page.getByTestId('misread-row').first();
  // A row with neither text nor error type is refused.
  await row.getByRole('button', { name: 'Save' }).click();
  await expect.element(row).toHaveTextContent('Write what the child said or pick an error type.');
  await row.getByPlaceholder('Said…').fill('nnn');
  const inAnotherWindow = { subtest: 'subtest2_sounds', item_index: 5, read_as: 'b' } as const;
  // Stands for a save from another window, made after this page has read the check. The save that
  // follows has to add to the stored misreads; writing the page's own list would lose item 5.
  await getStore().diagnostics.put({ ...check, misreads: [inAnotherWindow] });
  await row.getByRole('button', { name: 'Save' }).click();
  await expect.element(row.getByTestId('misread-saved')).toBeVisible();
  await expect.element(page.getByLabelText('Said instead of').nth(5)).toHaveValue('b');
  const [stored] = await storedChecks();
  // Both misreads are there, in the order of their items and not in that of saving: item 0 was
  // written last and comes first.
  expect(stored?.misreads).toMatchObject([{ item_index: 0, read_as: 'nnn' }, inAnotherWindow]);
});

/** Opens the first of two children whom class notes sent to a check of their sounds. */
async function showRunOfTwo(): Promise<void> {
  await getStore().students.put(aChild({ student_id: 'child-2', display_name: 'Obi' }));
  // The ids of the notes are built from those of the children, because the address names the notes
  // and the page has to find the child of each.
  const notes = ['child-1', 'child-2'].map(student_id => ({
    id: `note-${student_id}`,
    cohort_id: 'club-1',
    student_id,
    session_id: 'session-1',
    trigger: {
      type: 'TYPE2_EGRA',
      mode: 'LAUNCH_NOW',
      status: 'QUEUED',
      prefill_subtests: ['subtest2_sounds'],
    },
  }));
  await getStore().liveObservations.putMany(notes as LiveObservation[]);
  const run = notes.map(({ id }) => id).join(',');
  // The run is the list of note ids, and `at` is the position in it, counted from 0. The label
  // counts from 1, so 0 reads as "1 of 2".
  await showPage({ id: 'child-1', obs: 'note-child-1', run, at: '0' });
  await expect.element(page.getByTestId('run-label')).toHaveTextContent('1 of 2');
}

test('the next child of a run follows, and the class note is settled', async () => {
  await showRunOfTwo();
  await readPart(24);
  // In a run the next child comes up straight away, without the result of the first one in
  // between.
  await press('Finish skill check');
  await expect.element(page.getByTestId('skill-title')).toHaveTextContent('Skill check: Obi');
  const [stored] = await storedChecks();
  expect(stored).toMatchObject({ purpose: 'TRIGGERED', session_id: 'session-1' });
  // The note points to the check that answered it, so it no longer waits in the queue.
  expect((await getStore().liveObservations.get('note-child-1'))?.trigger).toMatchObject({
    status: 'DONE',
    linked_assessment_id: stored?.id,
  });
});

test('by keyboard alone: down is wrong, up takes it back', async () => {
  await showPage({ id: 'child-1' });
  await press('Start timer');
  // `{ArrowDown>4/}` holds the key down, which sends repeated keydown events. Those repeats must
  // not mark further items: after the step back and the up key, 1 error is left.
  await userEvent.keyboard('{ArrowRight}{ArrowDown}{ArrowDown>4/}{ArrowLeft}{ArrowUp}');
  await expect.element(page.getByTestId('skill-wrong')).toHaveTextContent('1');
  await expect.element(page.getByTestId('grid-announce')).toHaveTextContent('k: not marked');
  await press('Show to child');
  await expect.element(page.getByTestId('student-mask')).toBeVisible();
  // The child's view lies over the grid here. A down key that still reached the grid would raise
  // the count to 2.
  await userEvent.keyboard('{ArrowDown}{Escape}');
  await expect.element(page.getByTestId('skill-wrong')).toHaveTextContent('1');
});

test('what the next part asks for is not hidden under the head of the frame', async () => {
  const { style } = document.documentElement;
  style.setProperty('--shell-top', '100px');
  // The property sits on the root element, which the tests share, so it is removed even when this
  // one fails.
  onTestFinished(() => void style.removeProperty('--shell-top'));
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest2' });
  // Adds a screenful of height. Without it the page might be too short to scroll as far as the
  // next step needs.
  mount(<div style={{ height: '100vh' }} />);
  await startReading();
  await finishReading();
  await item(9).click();
  const top = () => page.getByTestId('part-view').element().getBoundingClientRect().top;
  // Puts the top of the part at 50 pixels, which is under the 100 pixels of the head. The page
  // then has to scroll back by at least 50 to pass.
  scrollBy({ top: top() - 50, behavior: 'instant' });
  await press('Done with this part');
  await expect.element(page.getByRole('button', { name: 'Start timer' })).toBeVisible();
  expect(top()).toBeGreaterThanOrEqual(100);
});

// The way back depends on where the check was opened from: the board if the address names one,
// otherwise the child's own page.
test.each([
  ['the board', { board: 'next' }, '#/assessment'],
  ['the list of children', {}, '#/student?id=child-1'],
])(
  'a check from %s that was only looked at leaves no trace, and leads back',
  async (_, query, way) => {
    await showPage({ id: 'child-1', ...query });
    await page.getByTestId('form-select').selectOptions('C');
    await page.getByText('Choose parts').click();
    // The letters are planned by default, so this tap takes them out and the sounds become the
    // first part.
    await page.getByRole('checkbox', { name: '1. Letters' }).click();
    await expect
      .element(page.getByTestId('part-view'))
      .toHaveAttribute('data-part', 'subtest2_sounds');
    await press('Cancel');
    await press('Stop');
    await expect.poll(() => location.hash).toBe(way);
    // The child's page names its level.
    if (way.startsWith('#/student')) expect(childLooksOn()).toBe(true);
    // Neither the other form nor the other parts were worth a record, as no part had begun.
    expect(await storedChecks()).toEqual([]);
  },
);

// Once the timer has run, the way back leads over the child's page even for a check from the
// board. That page still takes the child to be looking on, and it carries `board=next` along for
// the next step.
test('a child whose check is stopped is thanked before the board is in sight', async () => {
  await showPage({ id: 'child-1', board: 'next' });
  await press('Start timer');
  await press('Stop…');
  await press('Stop');
  await expect.poll(() => location.hash).toBe('#/student?id=child-1&board=next');
  expect(childLooksOn()).toBe(true);
});

test('a check that another adult goes on with names that adult', async () => {
  const first = await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await startReading();
  // The started part has to be in the store before the page goes, or the second adult would begin
  // a new check.
  await skillCheckSaves.flush();
  render(null, first);
  // Read before the handover, because session.teacher is a different person afterwards.
  const ngozi = session.teacher!.teacher_id;
  await handOver('TEACHER');
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await finishReading();
  await item(9).click();
  await press('Done with this part');
  await seeResult();
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
  const [stored] = await storedChecks();
  // The check belongs to the adult who finished it, though another one started the timer.
  expect(stored!.assessor_teacher_id).toBe(session.teacher!.teacher_id);
  expect(stored!.assessor_teacher_id).not.toBe(ngozi);
});

test('a part whose time ran out while the page was closed is stopped when it opens', async () => {
  const { device_id } = await getStore().getDevice();
  const today = aNewSkillCheck({ device_id, assessed_on: localDate() });
  // The events are replayed without a page. The start lies 61 seconds back, one more than the part
  // lasts, and no stop was recorded.
  const check = runSkillCheck(today, [
    { type: 'OPEN', part: 'subtest1_letters' },
    { type: 'START', at: new Date(Date.now() - 61_000).toISOString() },
    { type: 'MARK', index: 1, correct: false },
  ]);
  await getStore().diagnostics.put(check);
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await expect.element(page.getByText('Another skill check is not finished.')).toBeVisible();
  // The time is cut off at the limit: 61 seconds have passed, but the part counts 60.
  await expect.element(page.getByTestId('skill-t')).toHaveTextContent('T = 60 s');
  // Of the two letters that are known to be read.
  await expect.element(page.getByTestId('skill-right')).toHaveTextContent('1');

  // The last item read makes the rest right; an earlier one takes that back.
  await item(7).click();
  // Items 0 to 7 are eight, less the error at item 1: 7 right.
  await expect.element(page.getByTestId('skill-right')).toHaveTextContent('7');
  await item(4).click();
  // Items 0 to 4 are five, less the same error: 4 right.
  await expect.element(page.getByTestId('skill-right')).toHaveTextContent('4');
  // Switches the taps from naming the last item back to marking, so the tap on item 0 adds a
  // second error.
  await page.getByRole('button', { name: 'Fix marks' }).click();
  await item(0).click();
  await expect.element(page.getByTestId('skill-wrong')).toHaveTextContent('2');
});

test('a made-up word check that goes on after the placement counts for it', async () => {
  const { device_id } = await getStore().getDevice();
  const begun = { assessed_on: lastWeek(), at: `${lastWeek()}T09:00:00.000Z` };
  // Paused after 5 seconds, so the 20 seconds of finishReading bring the part to about 25 of its
  // 30.
  const check = runSkillCheck(aNewSkillCheck({ device_id, purpose: 'MOVE_UP_CHECK', ...begun }), [
    { type: 'OPEN', part: 'subtest3_blend' },
    { type: 'START', at: begun.at },
    { type: 'PAUSE', at: `${lastWeek()}T09:00:05.000Z` },
  ]);
  await getStore().diagnostics.put(check);
  // The placement is from today and the check was begun last week. Dated by its beginning, the
  // check would lie before the placement.
  await getStore().assessments.put(
    aPlacement({ assessed_on: localDate(), result: { assigned_level: 'L2' } }),
  );
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await expect
    .element(page.getByTestId('open-since'))
    .toHaveTextContent(`open since ${formatDate(lastWeek())}`);
  await press('Resume');
  await finishReading();
  await item(9).click();
  await press('Done with this part');
  await seeResult();
  await expect.element(page.getByTestId('move-up-ready')).toBeVisible();
  // Reading on today moves the date of the check to today, which is why it counts for the new
  // placement.
  await expect.poll(storedChecks).toMatchObject([{ assessed_on: localDate() }]);
  expect((await storedChecks())[0]?.week_number).toBeGreaterThan(2);
});

// The address asks for one purpose but names an open check of another. The open check wins, and
// the notice explains the difference.
test('whoever asked for another kind of check learns which one is still open, until it is finished', async () => {
  const { device_id } = await getStore().getDevice();
  const check = aNewSkillCheck({ device_id, purpose: 'MOVE_UP_CHECK', assessed_on: localDate() });
  await getStore().diagnostics.put(check);
  await showPage({ id: 'child-1', purpose: 'ON_DEMAND', diag: check.id });
  const notice = page.getByText('Another skill check is not finished.');
  await expect.element(notice).toBeVisible();
  await readPart(9, 2);
  await seeResult();
  await expect.element(page.getByTestId('part-view')).toHaveTextContent('9 right, 1 wrong');
  // The notice was about an unfinished check, so it has to go with the finish. A plain query is
  // enough, since the result is already on the screen.
  expect(notice.query()).toBeNull();
});

// Counterpart to the check that is resumed after a pause. Here the clock had run out last week, so
// no reading is left for today and the date stays.
test('a check that was read to its end last week and is closed today counts for last week', async () => {
  const { device_id } = await getStore().getDevice();
  const begun = { assessed_on: lastWeek(), at: `${lastWeek()}T09:00:00.000Z` };
  const check = runSkillCheck(aNewSkillCheck({ device_id, purpose: 'MOVE_UP_CHECK', ...begun }), [
    { type: 'OPEN', part: 'subtest3_blend' },
    { type: 'START', at: begun.at },
    { type: 'TIME_UP', at: `${lastWeek()}T09:00:30.000Z` },
  ]);
  // After the end of the time this mark names item 9 as the last one read.
  const lastRead: SkillCheckEvent = { type: 'MARK', index: 9, correct: true };
  await getStore().diagnostics.put(runSkillCheck(check, [lastRead]));
  await showPage({ id: 'child-1', diag: check.id });
  // Correcting the last item from 9 to 8 is not reading, so it doesn't move the date either.
  await item(8).click();
  await press('Done with this part');
  await seeResult();
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED', assessed_on: lastWeek() }]);
});

test('the clock of a child who reads from the device starts and ends there', async () => {
  await showPage({ id: 'child-1' });
  await press('Show to child');
  const card = page.getByTestId('student-mask');
  // The button on the child's card keeps this name after a pause, so the same helper both starts
  // and resumes.
  const startOnCard = () => card.getByRole('button', { name: 'Start timer' }).click();
  await startOnCard();
  await expect.element(card.getByTestId('student-block')).toBeVisible();
  await press('Teacher view');
  await press('Pause');
  await press('Show to child');
  await startOnCard();
  letPass(61);
  // The anchors at both ends of the pattern prove that no letter is left on the card: its whole
  // text is the button and the thanks.
  await expect.element(card).toHaveTextContent(/^Teacher viewThank you!$/);
  await press('Teacher view');
  await expect.element(page.getByTestId('skill-time-up')).toHaveTextContent('Time!');
});

// With no item marked there is no last item to tap. "None" stands in for it and asks for a
// confirmation, because it gives the part a score of 0.
test('a child who said nothing has a gap and no right letter', async () => {
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest2' });
  await startReading();
  letPass(61);
  await press('None');
  await press('Yes');
  // The part is in the store as soon as it ends, without the check being finished.
  await expect
    .poll(storedChecks)
    .toMatchObject([{ subtests: { subtest1_letters: { score: 0, status: 'GAP' } } }]);
});

// The 300 seconds go far past the limit while nobody looks at the page. The error on item 2 has to
// survive this, and the adult can still name the last item: ten items less one error give 9 right.
test('a phone that was locked for five minutes in a part has every mark and asks for the last item', async () => {
  await showPage({ id: 'child-1' });
  await startReading();
  await item(2).click();
  lookElsewhere(300);
  await expect.element(page.getByTestId('skill-time-up')).toHaveTextContent('Time!');
  await item(9).click();
  await expect.element(page.getByTestId('skill-right')).toHaveTextContent('9');
  await expect.element(page.getByTestId('skill-wrong')).toHaveTextContent('1');
});

test('a child whose page is open in two windows is checked in one of them', async () => {
  const first = await showPage({ id: 'child-1' });
  await expect.element(page.getByRole('button', { name: 'Start timer' })).toBeVisible();
  // Two pages in one document stand for two windows. The later one takes over, so from here a
  // single "Start timer" button is left to press.
  const second = mount(<SkillCheckPage />);
  await expect.poll(() => first.textContent).toContain('goes on in another window');
  await press('Start timer');
  // The first window goes on from the store, so the start has to be there before it takes the
  // check back.
  await skillCheckSaves.flush();
  await press('Go on here');
  await expect.poll(() => second.textContent).toContain('goes on in another window');
  // "Pause" shows that the running part was taken over. A page with its old state would offer
  // "Start timer", and a check of its own would be a second row.
  await expect.element(page.getByRole('button', { name: 'Pause' })).toBeVisible();
  expect(await storedChecks()).toHaveLength(1);
});

test('what is typed beside a wrong item before the end is kept with the result', async () => {
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await readPart(9, 2, 4);
  await page.getByText('After the child leaves: what did they say?').click();
  // The rows follow the wrong items: row 0 is item 2 and row 1 is item 4.
  const [said, taken] = [0, 1].map(row => page.getByPlaceholder('Said…').nth(row));
  await taken!.fill('ooo');
  await page.getByRole('button', { name: 'Save' }).nth(1).click();
  await expect.element(page.getByTestId('misread-saved')).toBeVisible();
  // Emptying a saved field takes the misread back. Neither this nor the text in the other row is
  // saved by its button; finishing has to do both.
  await taken!.fill('');
  await said!.fill('nnn');
  await seeResult();
  await expect.element(page.getByTestId('misread-saved')).toBeVisible();
  // The list holds item 2 alone: the unsaved text went in and the emptied row went out.
  await expect
    .poll(storedChecks)
    .toMatchObject([{ status: 'COMPLETED', misreads: [{ item_index: 2, read_as: 'nnn' }] }]);
  // The saved sign speaks for the text as stored, so it goes with the next change.
  await said!.fill('mmm');
  await expect.element(page.getByTestId('misread-saved')).not.toBeInTheDocument();
});

test('a stored result stays one when the next child’s note can’t be read', async () => {
  await showRunOfTwo();
  await readPart(24);
  // Puts the content of the first note under the id of the second, which makes the second one
  // unreadable while its record still exists.
  await getStore().change(['liveObservations'], async tx => {
    const notes = tx.objectStore('liveObservations');
    const [first, second] = await notes.getAll();
    await notes.put({ ...second!, enc: first!.enc });
  });
  await press('Finish skill check');
  // The run can't go on, so the adult lands on the queue. The first child's result must not be
  // rolled back by that.
  await expect.poll(() => router.path).toBe('/teacher/queue');
  expect(await storedChecks()).toMatchObject([{ status: 'COMPLETED' }]);
});

/** Two adults have each asked for one part, and a third note has been answered. */
async function askForTwoParts(): Promise<void> {
  // The tags decide which parts a note asks for: `blending_slow` brings "3. Blend" and
  // `literal_gap` brings "5. Understand".
  const asks = { trigger: { type: 'TYPE2_EGRA' } } as const;
  const done = aNote({ id: 'done' }, { ...asks, tags: ['capital_letters'] });
  await getStore().liveObservations.putMany([
    aNote({ id: 'blend' }, { ...asks, tags: ['blending_slow'] }),
    aNote({ id: 'questions' }, { ...asks, tags: ['literal_gap'] }),
    { ...done, trigger: { ...done.trigger, status: 'DONE' } as CheckTrigger },
  ]);
}

async function expectParts(...parts: string[]): Promise<void> {
  // elements() doesn't wait, so the first tab has to be there before the list is read.
  await expect.element(page.getByTestId('part-tab').first()).toBeVisible();
  const tabs = page.getByTestId('part-tab').elements();
  expect(tabs.map(tab => tab.textContent)).toEqual(parts);
}

// From a note, the parts it asks for are the start; from the child's record, the usual letters and
// sounds are. In both cases the open notes add theirs. No "1. Letters" in the first case shows
// that the answered note adds nothing.
test.each([
  ['one of them', { obs: 'blend', prefill: 'subtest3_blend' }, []],
  ['the child’s record', {}, ['1. Letters', '2. Sounds']],
])(
  'a check settles all notes about the child, so opened from %s it holds the parts of each',
  async (_, query, usual) => {
    await askForTwoParts();
    await showPage({ id: 'child-1', ...query });
    await expectParts(...usual, '3. Blend', '5. Understand');
  },
);

test.each([
  ['one of them', { obs: 'questions' }],
  ['the child’s record', {}],
])('a check that is still open takes in what later notes ask for, from %s', async (_, query) => {
  const { device_id } = await getStore().getDevice();
  const planned_subtests = ['subtest1_letters'] as const;
  // The open check plans the letters alone, so the other two tabs can come from nowhere but the
  // notes.
  const open = aNewSkillCheck({ device_id, planned_subtests, assessed_on: lastWeek() });
  await getStore().write([{ table: 'diagnostics', put: open }], { keepStamp: true });
  await askForTwoParts();
  await showPage({ id: 'child-1', ...query });
  await expectParts('1. Letters', '3. Blend', '5. Understand');
});

test('a result that could not be stored is not shown as one; the adult finishes again', async () => {
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  await readPart(9);
  // Empties the queue first, so that the one write that is made to fail is that of the finish and
  // not a late save of the marks.
  await skillCheckSaves.flush();
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await press('Finish skill check');
  await expect.element(page.getByTestId('skill-error')).toHaveTextContent('The disk is full.');
  await expect
    .element(page.getByTestId('skill-page'))
    .toHaveAttribute('data-status', 'IN_PROGRESS');
  // The failure was for one write, so the same button now succeeds. The check had to go back to
  // IN_PROGRESS for that button to be there.
  await seeResult();
  await expect.element(page.getByTestId('plan-empty')).toHaveTextContent('The check passed');
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
});

// A failure that arrives after the page has gone has no page to show it. The banner of the frame
// tells it instead, until the check is opened again in either way.
test.each([
  ['“Try again”', () => press('Try again')],
  ['a link', (query: QueryInit) => showPage(query)],
])(
  'a result that could not be stored once its page was left is told until %s opens the check',
  async (_, openAgain) => {
    const shown = await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
    // Mounted on its own, so it stays when the page is removed below.
    mount(<FrameBanners PhonesBanner={null} />);
    await readPart(9);
    await skillCheckSaves.flush();
    let goOn = () => {};
    // Holds the write open until goOn is called. The function passed to a Promise runs at once, so
    // goOn is set before anything can call it.
    const isLeft = new Promise<void>(resolve => {
      goOn = resolve;
    });
    vi.spyOn(getStore(), 'write').mockImplementationOnce(async () => {
      await isLeft;
      throw new Error('The disk is full.');
    });
    await press('Finish skill check');
    // The page leaves while its write is still pending, and its clean-up has run before the write
    // is let fail.
    render(null, shown);
    await effectsDone();
    goOn();
    const failure = page.getByTestId('save-failure');
    await expect.element(failure).toBeVisible();
    // The marks were stored before the failure, so the unfinished check is there under its id.
    const { id: diag } = (await storedChecks())[0]!;
    await openAgain({ id: 'child-1', diag });
    await expect.element(failure).not.toBeInTheDocument();
    await expect.poll(() => router.query.get('diag')).toBe(diag);
    expect(router.query.get('id')).toBe('child-1');
  },
);

test('a child who reads from this screen sees neither its level nor how it went', async () => {
  // Looks for the level, percentages and words of judgement. The filter on visibility is needed
  // because the header keeps the track in the document and merely hides it.
  const seen = () =>
    page
      .getByText(/Fundamental|L2|right,|%|Developing|Gap|Mastered/)
      .elements()
      .filter(element => element.checkVisibility());
  const placed = aPlacement({ assessed_on: localDate(), result: { assigned_level: 'L2' } });
  await getStore().assessments.put(placed);
  // Two parts are planned, so the moment between them is looked at as well as the start and the
  // end.
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest2' });
  await expect.element(page.getByText('Start timer').first()).toBeVisible();
  expect(seen()).toEqual([]);
  await readPart(25, 3, 4);
  await expect
    .element(page.getByTestId('part-view'))
    .toHaveAttribute('data-part', 'subtest2_sounds');
  expect(seen()).toEqual([]);
  await readPart(22, 3);
  await expect.element(page.getByText('All planned parts are done.')).toBeVisible();
  expect(seen()).toEqual([]);

  await press('Finish skill check');
  await expect.element(page.getByText('Thank you, Ada!')).toBeVisible();
  await expect.element(page.getByText('Saved.')).toBeVisible();
  expect(seen()).toEqual([]);
  // The next child sits down, and a new check would be Ada's.
  const ways = page.getByTestId('thank-you').getByRole('link').elements();
  expect(ways.map(link => link.textContent)).toEqual(['All children', 'Back to Ada']);
  await press('Show the result');
  await expect.element(page.getByTestId('skill-title')).toBeVisible();
  // The same search now finds something, which proves that the empty lists before it were not due
  // to a pattern that can't match.
  expect(seen()).not.toEqual([]);
  await press('Approve');
  await expect.element(page.getByTestId('plan-next')).toHaveTextContent('the home practice');
});

// Naming the last item is a step of its own. The number of items read can't be worked out from the
// errors.
test('a part cannot be finished before its last item is named', async () => {
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  const done = page.getByRole('button', { name: 'Done with this part' });
  await startReading();
  await item(0).click();
  await item(1).click();
  await finishReading();
  // No unmarked item stands before these errors, and still the child may have read on.
  await expect.element(done).toBeDisabled();
  // An error can be the last item read, and naming it so leaves it wrong.
  await item(1).click();
  await expect.element(done).toBeEnabled();

  await press('Fix marks');
  // Item 6 lies beyond item 1, which was named last, so its mark contradicts the end of the
  // reading. The part is blocked until the end is moved.
  await item(6).click();
  await press('Mark last item');
  await expect.element(page.getByTestId('skill-stray-mark')).toBeVisible();
  await expect.element(done).toBeDisabled();
  await item(9).click();
  await done.click();
  // Items 0, 1 and 6 are wrong, but 0 and 6 are among those not counted at this level. That leaves
  // 7 right and 1 wrong: 7 of 8 is 87.5%, shown as 88%.
  await expect.element(page.getByTestId('progress-cell')).toHaveTextContent('88% made-up');
});

test('“Saved” goes with the tap whose mark is not stored yet', async () => {
  await showPage({ id: 'child-1' });
  await press('Start timer');
  const saveState = page.getByTestId('save-state');
  await expect.element(saveState).toHaveTextContent('Saved');
  // A direct click on the element returns at once. The usual locator click takes time, in which
  // the save could already be done and the gap missed.
  (item(2).element() as HTMLElement).click();
  // Lets the page redraw without giving the store time to finish its write.
  await microtasks();
  expect(saveState.element().firstElementChild).not.toBeVisible();
  await expect.element(saveState.getByText('Saved')).toBeVisible();
});

test('after “Restart” the keys mark from the first item', async () => {
  await showPage({ id: 'child-1' });
  await press('Start timer');
  // Moves the keyboard's place away from the first item. If "Restart" cleared the marks but not
  // the place, the down key would hit a later item.
  await userEvent.keyboard('{ArrowUp}{ArrowUp}{ArrowUp}');
  await press('Restart');
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(item(0)).toHaveAttribute('data-look', 'error');
});

test('finishing stores the last part, whose own write had failed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await showPage({ id: 'child-1', purpose: 'MOVE_UP_CHECK' });
  // Fails each save of the marks until it is restored, so the store knows nothing of the finished
  // part.
  const put = vi.spyOn(getStore().diagnostics, 'put').mockRejectedValue(new Error('Disk full'));
  await readPart(9);
  await expect.element(page.getByTestId('save-state')).toHaveTextContent('Not saved!');
  put.mockRestore();
  // The finish has to write the whole check as the page holds it; marking the stored row as
  // completed would lose the part.
  await press('Finish skill check');
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
});

// The second part is read but not closed with its button. Finishing closes it if its last item is
// known, and otherwise asks first.
test('finishing also ends a last part that has been read, but none whose last item nobody has named', async () => {
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest3' });
  await readPart(25);
  await startReading();
  await item(0).click();
  await finishReading();
  // Marked by mistake and taken back, it isn't the last one read.
  await press('Fix marks');
  await item(1).click();
  // The second tap takes the mark back. Neither tap may count as naming the last item, or the
  // question below would not come.
  await item(1).click();
  await press('Finish skill check');
  await expect.element(page.getByText('1 part not done. Finish anyway?')).toBeVisible();
  await press('No, go on');
  // In the mode for fixing marks a tap on item 14 would make it wrong, so the mode is changed
  // first.
  await press('Mark last item');
  await item(14).click();
  await press('Finish skill check');
  await expect.element(page.getByText('Thank you, Ada!')).toBeVisible();
  await expect
    .poll(storedChecks)
    .toMatchObject([{ status: 'COMPLETED', subtests: { subtest3_blend: { real_correct: 4 } } }]);
});

// The store refuses the marks and the stop alike, so the check exists in no table when the page is
// left.
test('a check that was never stored, nor could be stopped, is found again with its marks', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const put = vi.spyOn(getStore().diagnostics, 'put').mockRejectedValue(new Error('Disk full'));
  const shown = await showPage({ id: 'child-1' });
  await press('Start timer');
  await item(2).click();
  await press('Stop…');
  await press('Stop');
  await expect.element(page.getByTestId('skill-error')).toHaveTextContent('could not be saved');
  // Waits until the failed save has settled. Restoring the spy earlier could let it succeed and
  // leave nothing to test.
  await expect.poll(() => skillCheckSaves.state).toBe('error');
  put.mockRestore();

  render(null, shown);
  await showPage({ id: 'child-1' });
  // The store had no row for this check, so the mark comes from what was kept outside it. With the
  // store working again, the check is then written.
  await expect.element(item(2)).toHaveAttribute('data-look', 'error');
  await expect.poll(storedChecks).toMatchObject([{ status: 'IN_PROGRESS' }]);
});

test('the way to the move-up check is in sight until a part begins', async () => {
  await getStore().assessments.put(
    aPlacement({ assessed_on: localDate(), result: { assigned_level: 'L2' } }),
  );
  await showPage({ id: 'child-1' });
  const link = page.getByText('Run 30-second made-up word check');
  await expect.element(link).toBeVisible();
  await press('Start timer');
  // Hidden is enough here; the link may stay in the document.
  await expect.element(link).not.toBeVisible();
});

test('questions count only when each that can be asked has its answer', async () => {
  const { device_id } = await getStore().getDevice();
  // The passage has to be read before its questions, and how far the child got decides which can
  // be asked. Here 28 right items, 0 to 27, are followed by the stop and the end of the part.
  const events: SkillCheckEvent[] = [
    { type: 'OPEN', part: '4B' },
    { type: 'START', at: nowIso() },
    ...Array.from({ length: 28 }, (_, index) => ({ type: 'MARK', index, correct: true }) as const),
    { type: 'STOP', at: nowIso() },
    { type: 'FINISH_PART', at: nowIso() },
  ];
  const planned_subtests = ['subtest4_read', 'subtest5_understand'] as const;
  const check = aNewSkillCheck({ device_id, assessed_on: localDate(), planned_subtests });
  await getStore().diagnostics.put(runSkillCheck(check, events));
  await showPage({ id: 'child-1' });
  await page.getByRole('tab', { name: '5. Understand' }).click();
  await press('Start');

  const done = page.getByRole('button', { name: 'Done with this part' });
  // The exact name keeps "Question 1" from also matching a longer name that begins the same way.
  const answer = (question: number) =>
    page.getByRole('group', { name: `Question ${question}`, exact: true }).getByText('✓ Right');
  await answer(1).click();
  await expect
    .element(page.getByTestId('skill-unanswered'))
    .toHaveTextContent('Question 2 has no answer yet.');
  await expect.element(done).toBeDisabled();
  await answer(2).click();
  // Questions 3 to 5 are passed over, yet the button becomes active: after 1 and 2, question 6 is
  // the one still open.
  await answer(6).click();
  await done.click();
  await page.getByRole('tab', { name: '5. Understand' }).click();
  // The retelling is not scored.
  await expect.element(page.getByTestId('part-result')).toHaveTextContent('2 right, 0 wrong');
  // The other three were never asked.
  const understand = page.getByTestId('progress-cell').nth(4);
  // Two answers are scored and both are right, so the cell reads 2/2. That is too few for a
  // judgement, and the status stays NONE.
  await expect.element(understand).toHaveTextContent('2/2');
  await expect.element(understand).toHaveAttribute('data-status', 'NONE');
});

// One answered question is not a finished part. It may be left by the tabs and come back with its
// gap, and finishing after a confirmation drops it while the letters stay.
test('a child who runs off in the middle of the questions keeps the parts before them', async () => {
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest5' });
  await readPart(25);
  await press('Start');
  await page.getByRole('group', { name: 'Question 1', exact: true }).getByText('✓ Right').click();
  // The questions have no clock on the screen that would have to be stopped first.
  await page.getByRole('tab', { name: '1. Letters' }).click();
  await page.getByRole('tab', { name: '5. Understand' }).click();
  await expect.element(page.getByText('Question 2 has no answer yet.')).toBeVisible();
  await press('Finish skill check');
  await press('Yes, finish');
  await expect.element(page.getByText('Thank you, Ada!')).toBeVisible();
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
  expect(Object.keys((await storedChecks())[0]!.subtests)).toEqual(['subtest1_letters']);
});

// The reverse case: the questions have all their answers but were never closed with the button,
// and the letters were not begun. Finishing keeps the first and leaves out the second.
test('a part that was left by the tabs with all its marks is kept, too', async () => {
  await showPage({ id: 'child-1', prefill: 'subtest1,subtest5' });
  await page.getByRole('tab', { name: '5. Understand' }).click();
  await press('Start');
  for (const answer of page.getByText('✓ Right').all()) await answer.click();
  const finish = page.getByRole('button', { name: 'Finish skill check' });
  // While the questions are open and running, the check can't be finished from there; the adult
  // has to change to another part first.
  await expect.element(finish).not.toBeInTheDocument();
  await page.getByRole('tab', { name: '1. Letters' }).click();
  await press('Finish skill check');
  await press('Yes, finish');
  await expect.poll(storedChecks).toMatchObject([{ status: 'COMPLETED' }]);
  expect(Object.keys((await storedChecks())[0]!.subtests)).toEqual(['subtest5_understand']);
});

test('a plan that was decided on in another window says so on return, and keeps what is typed', async () => {
  const check = aSkillCheck({ parts: { subtest2_sounds: { wrong: [3] } } });
  const plan = aPlanOf(check);
  await getStore().diagnostics.put(check);
  await getStore().nextStepPlans.put(plan);
  await showPage({ id: 'child-1', diag: check.id });
  await press('Override + note');
  const note = page.getByLabelText('Note (why you changed it)');
  await note.fill('Knows s, but not sh.');
  // Writes the decision past the page, as another window would. The page still shows the plan as
  // open.
  await saveApprovedPlan(plan, 'teacher-2');
  // Coming back to the window is what makes the page read the plans again. The plan keeps its id
  // and so does the card, which is why the typed note survives.
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByTestId('plan-status')).toHaveTextContent('Approved');
  // The form is still open over a plan that is decided by now. Saving has to be refused, as it
  // would otherwise replace the other teacher's decision.
  await press('Save and approve');
  await expect.element(page.getByText('This plan was already decided.')).toBeVisible();
  await expect.element(note).toHaveValue('Knows s, but not sh.');
  await press('Cancel');
  await expect.element(page.getByTestId('plan-approve')).not.toBeInTheDocument();
});
