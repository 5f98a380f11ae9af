/*
 * Runs the lesson planner in a real browser page against the app's store, and checks what is shown
 * together with what is stored. setUp signs an adult in and stores one class with the sessions w3
 * and w4; open goes to w4 and mounts the page; the stored helpers wait for pending plan writes
 * before they read. Another window is imitated by a direct write to the store, followed by a focus
 * event or a message on the screen channel. Failures come from a mocked store method or a damaged
 * row.
 */
import { render } from 'preact';
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { updateSession } from '../../data/club/update-session.ts';
import { clubTemplates } from '../../data/planning/plan-templates.ts';
import { listStories } from '../../data/stories/device-stories.ts';
import { planStatusOf } from '../../rules/club/sessions/session-days.ts';
import { addClassBlock } from '../../rules/course/plan/classes/class-part-edits.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { mondayOfWeek } from '../../rules/model/club-weeks.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { GAME_TYPE_DEFAULTS } from '../../rules/planning/game-type-defaults.ts';
import { setStoryReview } from '../../rules/stories/story-reviews.ts';
import { saveFailures } from '../../shell/frame/save-failures.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { otherEndOf } from '../../testing/big-screen.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aBlockType, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { lockAndUnlock } from '../../testing/lock.ts';
import { mount } from '../../testing/mount.tsx';
import { says } from '../../testing/on-screen.ts';
import { handOver, signInAs } from '../../testing/sign-in.ts';
import LessonPlanner from './LessonPlanner.tsx';
import { afterPlanWrites } from './planner.ts';

// The preview's frame loads the page that it stands in: here that would start a second test runner.
vi.mock('../audition/preview-address.ts', () => ({ previewAddress: () => 'about:blank' }));

const byId = (testid: string) => page.getByTestId(testid);
/**
 * The exact match matters: "Delete Handwriting" would otherwise also find "Press again to delete
 * Handwriting".
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * In the order of the page, so the tests that move rows can compare it with an expected order.
 */
const titles = () =>
  byId('row-title')
    .elements()
    .map(title => title.textContent);

async function stored(id = 'w4'): Promise<ClassSession> {
  // Plan edits are written after the press that made them; a read without this wait could still
  // find the old plan.
  await afterPlanWrites();
  return (await getStore().classSessions.get(id))!;
}

/**
 * For sessions that have a stored plan; it throws as long as none has been saved.
 */
const storedBlocks = async () => (await stored()).club_plan!.blocks;
const storedConfig = async () => (await getStore().cohorts.get('club-1'))!.config;

/** As another window would: the signed-in copy of the club stays as it is. */
async function storeConfig(changes: Partial<ClubConfig>): Promise<void> {
  // Puts the changes on top of the stored config, so the rest of it survives. A test whose page
  // must see them calls session.refreshCohort afterwards.
  await getStore().cohorts.put(aClub({ config: { ...(await storedConfig()), ...changes } }));
}

/**
 * The given fields go to w4, the session under test; w3 is there as the session before it, from
 * which the lessons are carried on.
 */
async function setUp(fields: Partial<ClassSession> = {}, role: StaffRole = 'LEAD_TEACHER') {
  await signInAs(role);
  await getStore().teams.put(aClass());
  await getStore().classSessions.putMany([
    sessionOfWeek(3, { ben: 'P' }),
    sessionOfWeek(4, {}, fields),
  ]);
}

async function goTo(id?: string): Promise<void> {
  openRoute('/schedule', { session: id });
  // Waits until the router has taken over both path and query. A missing query parameter reads as
  // null, hence the null for no id.
  await expect
    .poll(() => [router.path, router.query.get('session')])
    .toEqual(['/schedule', id ?? null]);
}

async function open(): Promise<void> {
  await goTo('w4');
  mount(<LessonPlanner />);
  await expect.element(byId('schedule-builder')).toBeVisible();
}

/** Gives what leaves the page, as a lock does. */
function mountPlanner(): () => void {
  const place = mount(<LessonPlanner />);
  // Rendering null makes Preact unmount the tree, so the cleanups of the page run as when a user
  // leaves it.
  return () => render(null, place);
}

async function choose(row: string, action: string): Promise<void> {
  // Presses the action a single time; a deletion still needs its second press.
  await button(`More for ${row}`).click();
  await page.getByRole('menuitem', { name: action }).click();
}

async function openFile(content: unknown): Promise<void> {
  await byId('plan-menu').click();
  // The upload alone replaces nothing: the page first reports problems or asks, and a test
  // confirms with "import-replace".
  await byId('plan-import').upload(new File([JSON.stringify(content)], 'plan.json'));
}

/**
 * Small enough to check whole. The break lasts 10 minutes, which is why one more minute gives 11
 * in the tests below.
 */
const short = aPlan([aBlock('break'), aBlock('custom_card')]);

beforeEach(async () => {
  // The planner remembers the chosen class in localStorage, which would carry over into the next
  // test. The size is set again because one test switches to that of a phone.
  localStorage.clear();
  await page.viewport(1100, 900);
});
afterEach(() => {
  // Without this, a store that was made to fail would go on failing in the next test.
  vi.restoreAllMocks();
});

test('nothing is stored until the first change; then every edit is, and the check-in stays', async () => {
  await setUp();
  await open();
  // Looking at a ready-made plan is no edit, so the session stays without one.
  expect((await stored()).club_plan).toBeUndefined();
  // Written after the planner has read the session. It has to survive, so a plan edit must not put
  // back the whole session as it was first read.
  await updateSession('w4', each => ({ ...each, scheduled_assessment_queue: ['ada'] }));

  await button('One minute more for Warm-up').click();
  await says('plan-over', 'Over by 1 min.');
  await page.getByLabelText('Minutes for Class game').fill('99');
  await byId('row-lesson').first().selectOptions('SA-F1-L09');
  await page.getByLabelText('Teacher for Sunrise: Picture book').selectOptions('A2');
  await says('plan-save-state', '✓ Saved on this device.');

  const { club_plan, scheduled_assessment_queue } = await stored();
  // The minutes add up to 121: the 120 of the ready-made plan and the one more for Warm-up. The 99
  // typed for the class game doesn't get into the plan.
  expect(club_plan!.blocks.map(block => block.duration_min)).toEqual([6, 28, 27, 30, 12, 18]);
  // What nobody picked still follows the sessions before.
  const picked = { pack: 'SEASON_A', lesson: 'L09' };
  // One pick in the first row fills both station parts of the class, and "SA-F1-L09" is stored
  // split into pack and lesson.
  expect(club_plan!.lessons).toEqual({
    'station_split-1@class-1': picked,
    'station_split-2@class-1': picked,
  });
  // The seat shown as A2 is stored as T2, under the class and the id of the block.
  expect(club_plan!.who).toEqual({ 'class-1:storytelling-1': 'T2' });
  expect(scheduled_assessment_queue).toEqual(['ada']);

  await goTo('w3');
  await says('plan-total', 'Planned 120 min');
  await expect
    .element(page.getByRole('link', { name: 'Script cards' }))
    .toHaveAttribute('href', expect.stringContaining('length=120'));
  // Going to another session stores nothing there either.
  expect((await stored('w3')).club_plan).toBeUndefined();
});

// Taking the plan as it is counts as a decision: it gets stored without any edit, and the session
// becomes a planned one.
test('a ready-made plan that needs no change is taken with one press', async () => {
  await setUp();
  await open();
  await button('Use this plan').click();
  await says('plan-save-state', '✓ Saved on this device.');
  await expect.element(button('Use this plan')).not.toBeInTheDocument();
  expect(planStatusOf(await stored())).toBe('PLANNED');
});

test('a part for one class is added, named and found again from the grid', async () => {
  await setUp({ club_plan: short });
  await open();
  await byId('add-only').last().click();
  await byId('add-CUSTOM').click();
  await byId('part-name').fill('Drumming');
  await byId('plan-class-all').click();
  await says('grid-extra', 'Sunrise ≈ 10:15 · Drumming · 10 min · On their own');
  // The view of all classes is remembered under this key.
  expect(localStorage.getItem('qv-plan-class')).toBe('ALL');
  // A press on a cell of the grid opens that class with the details of the block. Drumming belongs
  // to another class, so it is missing from the rows here.
  await button('INT, Break: open').click();
  await says('class-title', 'Intermediate');
  await expect.element(byId('row-details')).toBeVisible();
  expect(titles()).toEqual(['Break', 'Custom card']);
});

test('deleting takes two presses on one row, takes the done mark along and spares the last block', async () => {
  await setUp({ club_plan: short });
  await open();
  await button('Mark Break done').click();
  await expect.element(button('Undo done for Break')).toBeVisible();
  await choose('Custom card', 'Delete');
  // Escape closes the menu with the question still open. The press on Custom card must not count
  // for Break, whose own first press then deletes nothing.
  await userEvent.keyboard('{Escape}');
  await choose('Break', 'Delete');
  expect(titles()).toEqual(['Break', 'Custom card']);
  await page.getByRole('menuitem', { name: 'Sure?' }).click();
  await expect.poll(titles).toEqual(['Custom card']);
  // The mark isn't erased but gets a time of undoing, so the record keeps that the block had once
  // been done.
  expect((await stored()).blocks_done!['break-1']!.undone_at).toBeDefined();

  await choose('Custom card', 'Hide');
  // One block is left now, and hiding it would leave a plan without any; the change is refused
  // with a reason and the block stays on.
  await says('plan-error', 'This change was not made. At least one block must be on.');
  expect(await storedBlocks()).toMatchObject([{ enabled: true }]);
});

test('the keyboard stays with a row that moves, and a running session moves along', async () => {
  const club_plan = aPlan([...short.blocks, aBlock('learning_game')]);
  // The session already runs on a copy of the plan. Moving a row has to change that copy too, or
  // the running order would differ from the planned one.
  await setUp({
    club_plan,
    timeline_run: startPlanRunAtSegment(club_plan, 0, '2026-01-31T10:00:00Z', null),
  });
  await open();
  // Works by keyboard from here on: the menu opens with the focus on "Move down", and after the
  // move the focus is back on the button of the same row, now in second place.
  button('More for Break').element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(page.getByRole('menuitem', { name: 'Move down' })).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.poll(titles).toEqual(['Custom card', 'Break', 'Class game']);
  await expect.element(button('More for Break')).toHaveFocus();
  expect((await stored()).timeline_run!.pacing!.blocks).toEqual(await storedBlocks());
});

test('a first day that has slipped becomes week 1, with the plan of a first day', async () => {
  // A Wednesday in the week that begins on Monday 2026-01-26, the start date expected at the end.
  // The real clock returns when the test is over, whether it passes or not.
  vi.setSystemTime('2026-01-28T10:00:00');
  onTestFinished(() => void vi.useRealTimers());
  await setUp({ club_plan: short });
  // Without the session before, w4 is the club's earliest one, which is what brings up the
  // question about the first day.
  await getStore().classSessions.delete('w3');
  await getStore().students.put(aChild());
  await open();
  await says('first-day', "Is this the club's first day?");
  await button('Make this week 1').click();
  await says('plan-assessment-day', 'Assessment day.');
  await expect.element(byId('first-day')).not.toBeInTheDocument();
  expect(await stored()).toMatchObject({ week_number: 1, mode: 'WEEK1_BASELINE' });
  // The old plan was for a later week, so it goes and the ready-made plan of a first day takes
  // over.
  expect((await stored()).club_plan).toBeUndefined();
  expect(session.cohort?.start_date).toBe('2026-01-26');
});

test('a day of first assessments says so, until a preset with lessons is picked', async () => {
  // Stores the preset as the plan, so the page has to recognise the day by its blocks and not by
  // the week of the session.
  await setUp({ club_plan: planFromPreset('week1_baseline', null) });
  await open();
  await says('plan-assessment-day', 'To teach the lessons instead, pick Standard (120 minutes)');
  await byId('plan-template').selectOptions('Standard (120 minutes)');
  await expect.element(byId('plan-assessment-day')).not.toBeInTheDocument();
});

test('who moves up on the Monday before the session is planned for in the new class', async () => {
  const monday = mondayOfWeek(2, localDate());
  // Five days after a Monday is the Saturday of the same week, so the move to the new group comes
  // before the session.
  await setUp({ session_date: dateOfDay(dayNumberOf(monday) + 5) });
  const group_assigned_at = `${monday}T00:00:00.000Z`;
  // Obi is a copy of Ada in the same class; the group and the time of its assignment are what set
  // them apart.
  const [ada, obi] = [aChild({ team_id: 'class-1', current_group: 'UGO_A1' }), 'obi'];
  await getStore().students.putMany([
    ada,
    { ...ada, student_id: obi, learner_code: obi, current_group: 'ODUM_B', group_assigned_at },
  ]);
  await open();
  // Just Ada still counts for Sunrise, and the mission card for INT shows that Obi is planned for
  // in the other class.
  await expect.element(page.getByRole('button', { name: /^Sunrise/ })).toHaveTextContent('1 child');
  await expect.element(page.getByRole('link', { name: /^Mission card .*INT/ })).toBeVisible();
});

test('what to print is for the lessons of the levels with children, or for first tests', async () => {
  await setUp({ club_plan: aPlan([aBlock('station_split')]) });
  await getStore().students.put(aChild({ team_id: 'class-1', current_group: 'UGO_A1' }));
  await open();
  // Read from the links in their order, so a paper too many or in the wrong place fails as well.
  const papers = () =>
    [...byId('plan-papers').element().querySelectorAll('a')].map(link => link.textContent);
  await expect.poll(papers).toEqual(['Script cards', 'Quick cards', 'Little book SA-F1-L04']);
  // With the preset of first tests the little book of the lesson goes, and placement cards and
  // record sheets come in.
  await byId('plan-template').selectOptions('Week 1: first assessments');
  await expect.poll(papers).toEqual(['Placement cards', 'Record sheets', 'Script cards']);
});

test('what is for a class that is gone is listed, and can be hidden and deleted', async () => {
  // No class "owls" exists. The plan holds two kinds of leftovers for it: a block that is for that
  // class alone, and a part added to that class.
  const song = aBlock('custom_card', { only: 'owls', content: { card_title: 'Owls sing' } });
  const plan = addClassBlock(aPlan([aBlock('break'), song]), 'owls', '', 'HANDWRITING');
  await setUp({ club_plan: plan });
  await open();
  await says('plan-stray-part', 'Handwriting · 10 min');
  await button('Delete Handwriting').click();
  await button('Press again to delete Handwriting').click();
  await expect.element(byId('plan-stray-part')).not.toBeInTheDocument();
  await says('plan-stray', /Owls sing · \d+ min/);
  await byId('plan-stray').getByText('Hide').click();
  await says('plan-stray', /^Hidden · Owls sing/);
  await button('Delete Owls sing').click();
  await button('Press again to delete Owls sing').click();
  await expect.element(byId('plan-strays')).not.toBeInTheDocument();
  // Just the break is left; both leftovers are gone from the store and not merely from the page.
  expect(await storedBlocks()).toHaveLength(1);

  await openFile(aPlan([aBlock('break'), song]));
  await byId('import-replace').click();
  // The song from the file was switched on, yet it comes in hidden, because its class isn't here.
  await says('plan-stray', /^Hidden · Owls sing/);
});

test('a part added for one class is in sight on a phone', async () => {
  await page.viewport(360, 640);
  await setUp();
  await open();
  await byId('add-only').nth(2).click();
  await byId('add-HANDWRITING').click();
  const part = byId('class-block').element().firstElementChild!;
  await expect
    .poll(() => {
      // The page scrolls after the press, so the place is polled until the top of the part lies
      // within the 640 pixels of the screen.
      const { top } = part.getBoundingClientRect();
      return top >= 0 && top < 640;
    })
    .toBe(true);
  // The focus has to be inside the new part, so that a name or minutes can be typed without
  // searching for it.
  expect(part.contains(document.activeElement)).toBe(true);
  await says('plan-save-state', '✓ Saved on this device.');
});

test('a template that is being built outlives its page and another adult’s turn, until it is saved', async () => {
  await setUp();
  // This route builds a template without a session. It starts at 120 minutes, so 121 shows the
  // unsaved change and 120 a fresh start.
  openRoute('/schedule/templates');
  const leave = mountPlanner();
  await button('One minute more for Warm-up').click();
  await says('plan-total', 'Planned 121 min');
  leave();
  // Another adult signs in and must find a fresh template, not the one that a colleague has begun;
  // handBack returns the first adult.
  const handBack = await handOver('LEAD_TEACHER');
  const leaveToHer = mountPlanner();
  await says('plan-total', 'Planned 120 min');
  leaveToHer();
  await handBack();
  const leaveAgain = mountPlanner();
  await says('plan-total', 'Planned 121 min');

  await byId('plan-menu').click();
  await byId('template-name').fill('Long warm-up');
  await byId('template-save').click();
  await says('template-saved', '✓ Saved "Long warm-up".');
  leaveAgain();
  mountPlanner();
  // Saving ends the work on the template, so the next visit starts from the ready-made plan again.
  await says('plan-total', 'Planned 120 min');
});

test('running a session and a done mark store no plan, which would outdate another device’s', async () => {
  // Running a session opens a window; the stub keeps a real one from opening and answers as if it
  // were blocked.
  vi.spyOn(window, 'open').mockReturnValue(null);
  await setUp({ session_date: localDate() });
  await open();
  await button('Run the session ↗').click();
  // A plain DOM click returns at once, so the lock follows while the mark is still being written.
  (button('Mark Warm-up done').first().element() as HTMLElement).click();
  await lockAndUnlock();
  const { blocks_done, club_plan, day_at } = await stored();
  expect(blocks_done).toHaveProperty('silent_signal-1');
  // The mark lies beside the plan in the session. Neither the plan nor the time that goes with the
  // day may be written for it.
  expect([club_plan, day_at]).toEqual([undefined, undefined]);
});

test('a failed save says so, also once the page is left, and can be made up for', async () => {
  await setUp({ club_plan: short });
  await open();
  // Fails a single write; the next goes through to the real store, which lets "Save again"
  // succeed.
  const write = vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await button('One minute more for Break').click();
  await says('plan-save-state', 'Not saved!');
  await says('plan-error', 'The disk is full.');
  await button('Save again').click();
  await says('plan-save-state', '✓ Saved on this device.');
  await expect.element(byId('plan-error')).not.toBeInTheDocument();
  expect((await storedBlocks())[0]!.duration_min).toBe(11);

  // Takes the reject function of the promise below, so the test decides when the write fails: here
  // after the page has moved on to w3.
  let failLate = (_: Error) => {};
  // mockClear forgets the earlier calls, so the wait below is for the write of this second press.
  write.mockClear().mockReturnValueOnce(new Promise((_, reject) => (failLate = reject)));
  await button('One minute more for Break').click();
  await expect.poll(() => write).toHaveBeenCalled();
  await goTo('w3');
  await expect.element(byId('schedule-builder')).not.toBeInTheDocument();
  failLate(new Error('Still full.'));
  // The plan of w4 is no longer on show, so its failure is reported in the app's list, which
  // offers to try again.
  await expect.poll(() => saveFailures.value[0]?.text).toContain('Still full.');
  saveFailures.value[0]!.tryAgain();
  // The retry stores both added minutes, 10 to 12, in w4. That w3 still has no plan shows that it
  // didn't end up in the session now open.
  expect((await storedBlocks())[0]!.duration_min).toBe(12);
  expect((await stored('w3')).club_plan).toBeUndefined();
});

test('a plan that could not be saved is still there after a look at another page', async () => {
  await setUp({ club_plan: short });
  await open();
  // All writes fail until mockRestore, so leaving the page can't save the plan by the way.
  const write = vi.spyOn(getStore(), 'write').mockRejectedValue(new Error('The disk is full.'));
  await button('One minute more for Break').click();
  await says('plan-save-state', 'Not saved!');
  await goTo('w3');
  await expect
    .poll(() => saveFailures.value.map(({ text }) => text))
    .toEqual(['Could not save the session plan: The disk is full.']);
  write.mockRestore();
  await goTo('w4');
  // Coming back is enough: the kept edit is saved without another press, and the reported failure
  // disappears.
  await says('plan-save-state', '✓ Saved on this device.');
  expect((await storedBlocks())[0]!.duration_min).toBe(11);
  expect(saveFailures.value).toEqual([]);
});

test('a done mark that could not be stored does not stand beside “Saved”', async () => {
  await setUp({ club_plan: short });
  await open();
  await button('One minute more for Break').click();
  await says('plan-save-state', '✓ Saved on this device.');
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await button('Mark Break done').click();
  await says('plan-error', 'The disk is full.');
  // The plan itself was saved, but its tick beside the message about the mark would read as if
  // that were stored too. So the state is left empty.
  await expect.element(byId('plan-save-state')).toBeEmptyDOMElement();
});

test('a session deleted elsewhere is not reported as saved', async () => {
  await setUp({ club_plan: short });
  await open();
  // Deletes the row behind the planner's back. The edit then has nothing to go into, and it must
  // not create the session anew.
  await getStore().write([{ table: 'classSessions', delete: 'w4' }]);
  await button('One minute more for Break').click();
  await says('plan-error', 'This session is not on this device.');
  await says('plan-save-state', 'Not saved!');
});

test('a stored plan that can’t be read is replaced only after a yes', async () => {
  // The cast is needed because the type doesn't allow an unknown version.
  const newer = { ...short, schema_version: '9.0.0' } as unknown as LessonPlan;
  await setUp({ club_plan: newer });
  await open();
  await says('plan-unreadable', 'Unknown plan version "9.0.0"');
  await button('One minute more for Warm-up').click();
  await button('Cancel').click();
  // After "Cancel" the stored plan is the same to the last field; the edit has not touched it.
  expect((await stored()).club_plan).toEqual(newer);
  await button('One minute more for Warm-up').click();
  await button('Replace it').click();
  // The edit that asked the question is carried out after the yes, so Warm-up needs no third
  // press.
  await says('plan-total', 'Planned 121 min');
  expect((await storedBlocks())[0]!.duration_min).toBe(6);
});

// The page shows one picture book of 45 minutes in both cases. For an open session the folded plan
// is stored, leaving one block; an ended one keeps its two blocks as a record of the day.
test.each([
  [{}, 1],
  [{ ended_at: '2026-01-31T12:00:00.000Z' }, 2],
])(
  'reading buddies are folded in on opening, and stored unless it has ended (%j)',
  async (fields, count) => {
    await setUp({ club_plan: aPlan([aBlock('storytelling'), aBlock('buddy_reading')]), ...fields });
    await open();
    await expect.element(page.getByLabelText('Minutes for Picture book')).toHaveValue(45);
    expect(await storedBlocks()).toHaveLength(count);
  },
);

test('a planned picture book that was rejected or deleted since is to be replaced', async () => {
  // The story id also serves as the id of the block, which keeps the two books apart in one plan.
  const withBook = (story_id: string) =>
    aBlock('storytelling', {
      instance_id: story_id,
      content: { book: { src: 'LIBRARY', story_id } },
    });
  const blocks = ['asb-9034-my-mother-planted', 'deleted-since'].map(withBook);
  await setUp({ club_plan: aPlan(blocks) });
  await open();
  // A book that is here but not approved is named by its title; for one that is no longer here
  // there is no title to give.
  await says(
    'plan-problems',
    'Part 1 (Picture book) has “Chidi Cannot Wait”, which is not approved',
  );
  await says('plan-problems', 'Part 2 (Picture book) has a book that is not on this device');
});

/** The browser asks whether to leave, and the plan is stored meanwhile. */
async function askToClose(): Promise<void> {
  // dispatchEvent gives false when a listener has called preventDefault, which is how a page makes
  // the browser ask.
  expect(dispatchEvent(new Event('beforeunload', { cancelable: true }))).toBe(false);
}

test.each([
  ['locks', lockAndUnlock],
  ['is about to close', askToClose],
])('a card is stored as typed, even when the window %s meanwhile', async (_, leave) => {
  // Both texts are typed without leaving the page in peace: the leave step runs right after. The
  // word "winner" brings up a problem, but the card is stored nonetheless.
  await setUp({ club_plan: short });
  await open();
  await byId('row-toggle').nth(1).click();
  await byId('card-line-3').fill('The winner is Ada');
  await byId('row-comment').fill('Bring chalk');
  await says('plan-problems', 'Part 2 (custom card), line 3: "winner"');
  await leave();
  // The two empty lines stay in the list, so the text remains the third line of the card.
  expect((await storedBlocks())[1]).toMatchObject({
    comment: 'Bring chalk',
    content: { card_lines: ['', '', 'The winner is Ada'] },
  });
});

test('the plan that a preset has replaced comes back with one press', async () => {
  await setUp({ club_plan: addClassBlock(short, 'INT', '', 'HANDWRITING', 'INT') });
  await open();
  await byId('row-who').first().selectOptions('A2');
  // Kept for the end: undoing has to bring back both the adults and the part for one class.
  const { who, class_blocks } = (await stored()).club_plan!;
  await byId('plan-template').selectOptions('Short (90 minutes)');
  await says('plan-replaced', 'The plan was replaced.');
  expect((await stored()).club_plan).not.toHaveProperty('who');
  // A second preset replaces the first before the undo. What comes back is the plan made by hand,
  // not the short preset in between.
  await byId('plan-template').selectOptions('Long (150 minutes, with a break)');
  await button('Undo').click();
  await expect.element(byId('plan-replaced')).not.toBeInTheDocument();
  // The button with the focus disappears with its message, so the focus goes to the choice of
  // presets instead of getting lost.
  await expect.element(byId('plan-template')).toHaveFocus();
  expect((await stored()).club_plan).toMatchObject({ who, class_blocks });
});

test('who comes to choose the adults finds the list open', async () => {
  await setUp({}, 'ADMIN');
  // The parameter "open" in the address opens the list, without a press on the page.
  openRoute('/schedule', { session: 'w4', open: 'adults' });
  await expect.poll(() => router.query.get('open')).toBe('adults');
  mount(<LessonPlanner />);
  await expect.element(page.getByLabelText('A2 this session')).toBeVisible();
});

test('a card with a child’s name is said to stay off the big screen', async () => {
  await setUp({ club_plan: aPlan([aBlock('custom_card')]) });
  await getStore().students.put(aChild({ display_name: 'Wunmi' }));
  await open();
  await byId('row-text').fill('Happy birthday Wunmi!');
  await userEvent.tab();
  const problem = byId('row-problem');
  await expect.element(problem).toHaveTextContent('title: "Wunmi" cannot go on the big screen');
  await byId('row-toggle').click();
  await byId('card-line-1').fill('Wunmi is 8');
  await userEvent.tab();
  await expect.element(byId('card-problems')).toHaveTextContent(/^Custom card, line 1: "Wunmi"/);
  expect(problem.elements()).toHaveLength(1);
  await byId('row-toggle').click();
  await expect.poll(() => problem.elements()).toHaveLength(2);
});

test('a block of the club’s own that bears a child’s name is said to stay off the big screen', async () => {
  // The name stands in the block type of the club and not in the block, so the check has to look
  // up the type by its id.
  const custom = [aBlockType({ name: 'Praise song' })];
  await setUp({ club_plan: aPlan([aBlock('typed', { type_id: 'bt-1' })]) });
  await storeConfig({ club_block_types: { custom } });
  // The config was changed in the store alone; the planner sees the new type after this refresh.
  await session.refreshCohort();
  await getStore().students.put(aChild({ display_name: 'Praise' }));
  await open();
  await says('row-problem', 'Praise song, title: "Praise" cannot go on the big screen');
});

test('an empty seat makes it a day of two adults', async () => {
  await setUp({ club_plan: aPlan([aBlock('station_split')]) });
  await getStore().updateDevice({ default_staff_mode: '3_ADULTS' });
  await open();
  await byId('plan-adults').click();
  await page.getByLabelText('A3 this session').selectOptions('Not here');
  // One adult is named, one seat is open and one is empty. That counts as 1 adult, yet the plan
  // goes by 2, and the note says both.
  await says('plan-adults-note', '1 adult today: the plan uses 2 adults.');
  await userEvent.keyboard('{Escape}');
  await expect
    .element(button('Adults this session: A1 Ngozi, A2 not chosen, A3 Not here'))
    .toHaveFocus();
  await says('staff-advice', '2 adults today.');
  await byId('staff-ok').click();
  // The advice changes nothing by itself; the number of adults goes into the plan when it is
  // accepted.
  expect((await stored()).club_plan!.staff_mode).toBe('2_ADULTS');
});

test('a template used on a day without A3 leaves it a day of two adults', async () => {
  const template = { ...aPlan([aBlock('station_split')]), template_id: 't1' };
  // The null marks the third seat as empty for this day. Using the template replaces the plan, but
  // this fact about the day has to outlast it.
  await setUp({ club_plan: { ...template, staff_mode: '2_ADULTS', adults: { T3: null } } });
  await storeConfig({
    club_schedule_templates: [{ ...template, schedule_name: 'Rainy Saturday' }],
  });
  await session.refreshCohort();
  await open();
  await byId('plan-template').selectOptions('Rainy Saturday');
  const { staff_mode, schedule_name } = (await stored()).club_plan!;
  expect([schedule_name, staff_mode]).toEqual(['Rainy Saturday', '2_ADULTS']);
});

test('the details of a game tell of the one that is played, with the lesson of the class', async () => {
  await setUp({ club_plan: aPlan([aBlock('station_split'), aBlock('learning_game')]) });
  await open();
  await byId('row-lesson').selectOptions('SB-F1-L02');
  await byId('row-toggle').last().click();
  // The text depends on the chosen game and on the lesson that the class has, which is why a
  // lesson is picked first.
  await says('block-how-to', 'Spin. Each group reads its word.');
  await byId('row-choice').selectOptions('Sound trail (42 sounds)');
  await says('block-how-to', 'Read the card, then everybody steps');
  await says('block-how-to', 'ticks the card');
});

test('a game is offered by the name that the club has given it', async () => {
  await setUp({ club_plan: aPlan([aBlock('learning_game')]) });
  const { STAND_UP, BINGO_3X3 } = GAME_TYPE_DEFAULTS;
  // Two changes by the club: one game gets a new name, the other just loses its stars and must
  // still be offered under its usual name.
  const games = {
    STAND_UP: { ...STAND_UP, name: 'Kunie' },
    BINGO_3X3: { ...BINGO_3X3, stars: false },
  };
  await storeConfig({ club_game_types: { games } });
  await session.refreshCohort();
  await open();
  await says('row-choice', 'Kunie');
  await says('row-choice', 'Bingo (3 × 3)');
});

test('a template is saved even when the window locks at once', async () => {
  await setUp({ club_plan: short });
  await open();
  await byId('plan-menu').click();
  await byId('template-name').fill('Rainy Saturday');
  // The plain DOM click doesn't wait, so the lock comes while the template is still being saved.
  (byId('template-save').element() as HTMLElement).click();
  await lockAndUnlock();
  expect(clubTemplates(await storedConfig())).toHaveLength(1);
});

test('"No lesson" stays in a template', async () => {
  // null is a decision for no lesson. Had the key been dropped in saving, the class would get a
  // lesson again when the template is used.
  const lessons = { 'station_split-1@class-1': null };
  const club_plan = aPlan([aBlock('station_split')], { lesson: 'L04', lessons });
  await setUp({ club_plan });
  await open();
  await byId('plan-menu').click();
  await byId('template-name').fill('Our Saturday');
  await byId('template-save').click();
  await says('template-saved', '✓ Saved "Our Saturday".');
  expect(clubTemplates(await storedConfig())[0]!.lessons).toEqual(lessons);
});

test('a template is saved beside what another window changed, used on another day and deleted', async () => {
  await setUp({ club_plan: short });
  await open();
  await byId('row-toggle').first().click();
  // Changed in the store while the planner still holds the old config. Saving a template must add
  // to the stored config and not write the old one back.
  await storeConfig({ auto_lock_min: 7 });
  await byId('plan-menu').click();
  await byId('template-save').click();
  await says('plan-error', 'Give the template a name.');
  await byId('template-name').fill('Rainy Saturday');
  await byId('template-save').click();
  await says('template-saved', '✓ Saved "Rainy Saturday".');
  // The save reloads the club's data; the details that were open must not close because of it.
  await expect.element(byId('row-details')).toBeVisible();
  expect((await storedConfig()).auto_lock_min).toBe(7);

  await goTo('w3');
  await says('plan-total', 'Planned 120 min');
  // The template was made from w4 and is used in w3, with its blocks in the same order.
  await byId('plan-template').selectOptions('Rainy Saturday');
  await expect.poll(titles).toEqual(['Break', 'Custom card']);
  await byId('plan-menu').click();
  await byId('template-delete').click();
  await button('Press again to delete').click();
  await expect.element(byId('template-list')).not.toBeInTheDocument();

  // Fills the store up to the limit, with ids from t0 to t29; the next save is refused and the
  // count stays at 30.
  const thirty = Array.from({ length: 30 }, (_, i) => ({ ...short, template_id: `t${i}` }));
  await storeConfig({ club_schedule_templates: thirty });
  await byId('template-name').fill('One more');
  await byId('template-save').click();
  await says('plan-error', 'You have 30 templates. Delete one first.');
  expect(clubTemplates(await storedConfig())).toHaveLength(30);
});

test('a bad file changes nothing; a good one replaces the plan and brings its block types', async () => {
  await setUp({ club_plan: short });
  await open();
  // Two faults in one file, and both are listed, so the file can be put right in one go.
  await openFile({ ...short, start_clock: 'noon', blocks: [] });
  await says('import-problems', 'start_clock: should be a time');
  await says('import-problems', 'blocks: should be a list');
  expect((await stored()).club_plan).toEqual(short);

  // The name travels in the block and the full type in the plan, so a club that doesn't know the
  // type can take it over.
  const typed = aBlock('typed', { type_id: 'bt-1', type_name: 'Drumming' });
  const brought = { lesson: 'L11', start_clock: '14:30', block_types: [aBlockType()] } as const;
  await openFile(aPlan([typed], brought));
  await says('import-confirm', 'Replace this plan with "Saturday" (5 minutes, 1 block)?');
  await says('import-confirm', 'The file was planned for lesson SA-F1-L11');
  await says('import-confirm', 'The session will start at 14:30, not at 10:00.');
  await byId('import-replace').click();
  await expect.poll(titles).toEqual(['Drumming']);
  // The type moves from the file into the club's config, where other plans can use it, and the
  // stored plan no longer carries a copy.
  await expect.poll(() => session.cohort!.config.club_block_types?.custom).toHaveLength(1);
  expect((await stored()).club_plan).not.toHaveProperty('block_types');
});

test('a block type that never came here is not called deleted', async () => {
  const gone = aBlockType({ id: 'bt-gone', deleted_at: '2026-01-20T10:00:00Z' });
  // Two unknown types with one difference: the first is in the config with a time of deletion, the
  // second isn't there at all. So exactly one row may say "deleted".
  const typed = ['bt-gone', 'bt-elsewhere'].map(type_id =>
    aBlock('typed', { type_id, instance_id: type_id }),
  );
  await setUp({ club_plan: aPlan(typed) });
  await storeConfig({ club_block_types: { custom: [gone] } });
  await session.refreshCohort();
  await open();
  const ofDeleted = page.getByTitle('This block type was deleted in Teach › Blocks');
  await expect.poll(() => ofDeleted.elements().length).toBe(1);
  expect(byId('row-toggle').elements()).toHaveLength(2);
});

test('a teacher can choose only a checked book, whose questions then follow', async () => {
  await setUp({}, 'TEACHER');
  const { pack } = (await listStories())[0]!;
  // Approves one story, which leaves the others unchecked.
  await storeConfig({
    story_reviews: setStoryReview({}, pack, 'APPROVED', 'T1', '2026-01-20T10:00:00Z'),
  });
  await session.refreshCohort();
  await open();
  await byId('row-book').click();
  await byId('book-tab-library').click();
  await byId('book-unchecked').click();
  // Unchecked books can be shown on request, but their entries are disabled; the approved one can
  // be pressed.
  await expect.element(byId('book-item-unchecked').first()).toBeDisabled();
  await byId('book-item').click();
  await says('row-book', pack.title);
  await byId('row-toggle').nth(3).click();
  await says('row-book-panel', pack.pages[0]!.text_en);
  await byId('row-toggle').nth(4).click();
  // The question part has no book of its own here and takes the one chosen for the picture book.
  await says('row-book-questions', `Questions from “${pack.title}”`);
});

test('last week’s notes become a suggestion, and its line stands on the groups row', async () => {
  await setUp();
  // Three children of one level with the same note from w3, the session before: together they
  // bring up a single suggestion.
  const ids = ['a', 'b', 'c'];
  await getStore().students.putMany(
    ids.map(id => aChild({ student_id: id, learner_code: id, current_group: 'UGO_A1' })),
  );
  await getStore().liveObservations.putMany(
    ids.map(id =>
      aNote({
        id,
        student_id: id,
        session_id: 'w3',
        week_number: 3,
        tags: ['uh_added'],
        skill_domains: ['grammar'],
      }),
    ),
  );
  await open();
  await says('adapt-item', 'ADAPT suggestion (from class notes): 3 children flagged for');
  await byId('adapt-apply').click();
  await says('row-adapt-note', 'check capital letters');
  await byId('adapt-undo').click();
  await byId('adapt-dismiss').click();
  await expect.element(byId('adapt-banner')).not.toBeInTheDocument();
  // Applying and undoing leave no trace; the dismissal at the end is the one decision stored,
  // under the id made from the tag.
  expect((await stored()).club_plan!.adapt).toEqual([
    { id: 'notes:uh_added', decision: 'DISMISSED' },
  ]);
});

test('the plan follows the classes, children and lessons that another window has changed', async () => {
  await setUp();
  await open();
  const sunrise = () => page.getByRole('button', { name: /^Sunrise/ });
  await expect.element(sunrise()).toHaveTextContent('0 children');
  const { classSessions, students, teams } = getStore();
  await students.put(aChild({ team_id: 'class-1' }));
  await teams.put(aClass({ team_id: 'class-2', name: 'Comets', level: 'B2' }));
  const club_plan = aPlan([aBlock('station_split')], {
    lessons: { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L07' } },
  });
  await classSessions.put(sessionOfWeek(3, { ben: 'P' }, { club_plan }));
  // The page reads the store again when its window gets the focus, so this event stands for coming
  // back from the other window.
  dispatchEvent(new Event('focus'));
  await expect.element(page.getByRole('button', { name: /^Comets/ })).toBeVisible();
  await expect.element(sunrise()).toHaveTextContent('1 child');
  // The session before now has lesson L07, and nobody picked one here, so the row moves on to L08.
  await expect.element(byId('row-lesson').first()).toHaveValue('SA-F1-L08');

  // What can't be read any more stays as it was.
  await damageRow(getStore(), 'teams');
  dispatchEvent(new Event('focus'));
  await says('plan-unread', 'Could not read the classes:');
  await expect.element(sunrise()).toBeVisible();
});

test('a window beside this one that plans the session before gives the plan its new lessons at once', async () => {
  const planWith = (lesson: LessonId) => {
    const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A' as const, lesson } };
    return aPlan([aBlock('station_split')], { lessons });
  };
  await setUp({ club_plan: planWith('L07') });
  await open();
  await updateSession('w4', now => ({ ...now, club_plan: planWith('L08') }));
  // The message names w3 and not the open session: a change to the session before can alter the
  // lessons here, so it has to make the page read again too. No focus event helps in this test.
  otherEndOf(SCREEN_CHANNEL).post({ kind: 'timeline', class_session_id: 'w3' });
  await expect.element(byId('row-lesson').first()).toHaveValue('SA-F1-L08');
});

test('another window that moves the rows ends a drag, which would drop another row than the held one', async () => {
  const blocks = ['break', 'custom_card', 'station_split'] as const;
  await setUp({ club_plan: aPlan(blocks.map(type => aBlock(type))) });
  await open();
  const before = titles();
  const pointer = (type: string, at: Element) => {
    const { x, y, height } = at.getBoundingClientRect();
    // Coordinates near the lower edge of the target. Over the second row, that puts the held first
    // row below it.
    const place = { clientX: x + 1, clientY: y + height - 1 };
    at.dispatchEvent(new PointerEvent(type, { bubbles: true, cancelable: true, ...place }));
  };
  byId('plan-block').elements()[1]!.scrollIntoView({ block: 'center' });
  pointer('pointerdown', byId('row-grip').elements()[0]!);
  pointer('pointermove', byId('plan-block').elements()[1]!);
  // The rows have changed places on the page, but the pointer is still down and the drag isn't
  // over.
  await expect.poll(titles).toEqual([before[1], before[0], before[2]]);

  const moved = aPlan([...blocks].reverse().map(type => aBlock(type)));
  await updateSession('w4', now => ({ ...now, club_plan: moved }));
  dispatchEvent(new Event('focus'));
  await expect.poll(titles).toEqual([...before].reverse());
  // Letting go now must do nothing. A drop by the old positions would move a row that the user
  // never held.
  pointer('pointerup', byId('plan-block').elements()[1]!);
  expect((await storedBlocks()).map(block => block.block_type)).toEqual([...blocks].reverse());
});

test('a refresh that fails is said, and the next one brings the other window’s plan', async () => {
  await setUp();
  await open();
  await updateSession('w4', now => ({ ...now, club_plan: aPlan([aBlock('break')]) }));
  const { classSessions } = getStore();
  // Copied before the damage, so the test can clear the table and put the good rows back.
  const intact = await classSessions.list();
  await damageRow(getStore(), 'classSessions');
  dispatchEvent(new Event('focus'));
  // The failed read is reported; the plan of the other window comes with the next successful one.
  await says('plan-unread', 'Could not read the latest changes:');
  await getStore().change(['classSessions'], tx => tx.objectStore('classSessions').clear());
  await classSessions.putMany(intact);
  await button('Try again').click();
  await expect.poll(titles).toEqual(['Break']);
  await expect.element(byId('plan-unread')).not.toBeInTheDocument();
});

test('adults, classes and books that can’t be read are said, not shown as none', async () => {
  await setUp();
  await damageRow(getStore(), 'teams');
  // Fails once, so the second try finds the adults. The books below keep failing until they are
  // restored.
  vi.spyOn(getStore(), 'listTeachersForLogin').mockRejectedValueOnce(new Error('Busy.'));
  const books = vi.spyOn(getStore(), 'listStoryMeta').mockRejectedValue(new Error('Gone.'));
  await open();
  await says('plan-unread', 'Could not read the classes:');
  await says('plan-unread', 'Could not read the adults: Busy.');
  // Without the list of adults the control is left out, rather than offering an empty choice.
  await expect.element(byId('plan-adults')).not.toBeInTheDocument();
  await button('Try again').click();
  await expect.element(byId('plan-adults')).toBeVisible();

  await byId('row-book').first().click();
  await byId('book-tab-library').click();
  await says('books-unread', 'Could not read the books: Gone.');
  // A failed read must not claim that there are no books; that text is right just after the later
  // read, which succeeds and finds none.
  expect(byId('book-picker').element().textContent).not.toContain('No checked books');
  books.mockRestore();
  await byId('book-picker').getByTestId('read-again').click();
  await says('book-picker', 'No checked books yet.');
});

test('an admin who doesn’t teach is sent to a teacher for the next session', async () => {
  await setUp({}, 'ADMIN');
  // No id in the address means the next session, which doesn't exist yet.
  await goTo();
  mount(<LessonPlanner />);
  await says('plan-next-hint', 'A teacher can add it under Teach › Sessions.');
});

test('without a plan to show, the page says why', async () => {
  // Three separate reasons follow: no next session yet, an id that isn't in the store, and a store
  // that can't be read. Each has its own text.
  await setUp({}, 'TEACHER');
  await goTo();
  mount(<LessonPlanner />);
  await says('plan-next-class', 'not created yet');
  await expect.element(byId('schedule-builder')).not.toBeInTheDocument();
  await goTo('gone');
  await says('planner-page', 'This session is not on this device.');
  await damageRow(getStore(), 'classSessions');
  await goTo('w4');
  await says('planner-page', 'Could not open the plan:');
});
