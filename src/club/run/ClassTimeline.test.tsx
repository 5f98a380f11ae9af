/*
 * Runs the whole timeline page in a real browser against the app's store, router and window
 * channels. Most tests build a session with byHand or field overrides, mount the page through
 * open, act by click or key, and then check both the page and the stored session. A write made
 * straight to the store stands for another window; the page learns of it through a channel
 * message, a focus or visibility event, or its own next move, and many tests turn on which of
 * these has happened. The clock is set by hand and stands at START when a test begins.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { updateSession } from '../../data/club/update-session.ts';
import { storePlan } from '../../data/planning/plan-writes.ts';
import { isAssessmentBlock } from '../../rules/assessment/hub/assessment-blocks.ts';
import { withRunMoved } from '../../rules/club/run/run-changes.ts';
import type { PlanAdults } from '../../rules/course/plan/lesson-plan.ts';
import { addBlock, removeBlock, setBlockComment } from '../../rules/course/plan/plan-edits.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { markBlockDone } from '../../rules/course/run/finished-blocks.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { session as signIn } from '../../shell/session/session.ts';
import { ScreenWakeLock } from '../../shell/wake-lock.ts';
import { CLUB_VIEW_CHANNEL } from '../../shell/windows/club-view-channel.ts';
import { SCREEN_CHANNEL } from '../../shell/windows/screen-channel.ts';
import { getStore } from '../../store/store.ts';
import { otherEndOf } from '../../testing/big-screen.ts';
import { aChild, aClass, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { says, texts } from '../../testing/on-screen.ts';
import { secondClickOn } from '../../testing/second-click.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { ClassTimeline } from './ClassTimeline.tsx';

/**
 * Ten in the morning UTC on the day of the session; minutesIn counts from here.
 */
const START = '2026-02-14T10:00:00.000Z';
/**
 * The message by which windows tell each other that the run of this session has changed. Tests
 * post it after a direct store write and also expect it from the page.
 */
const TIMELINE = { kind: 'timeline', class_session_id: 'w6' };
/**
 * Shared by many tests and compared against after edits, so it must not be mutated; addBlock,
 * removeBlock and setBlockComment are used for the plans they return.
 */
const standard = planFromPreset('club_standard_120', null);
/**
 * The fields of a session whose run has been started by an adult. `at` counts from zero while the
 * page counts from one, so 0 is shown as “Block 1” and 6 lies past the end of the six-block
 * standard plan.
 */
const byHand = (plan = standard, at = 0) => ({
  club_plan: plan,
  timeline_run: startPlanRunAtSegment(plan, at, START, 'T1'),
});

const byId = (testid: string) => page.getByTestId(testid);
/**
 * Reads the store afresh at each call, so it shows what was saved and not what the page displays.
 * The `!` only quiets the type: a deleted session would come back undefined.
 */
const stored = async () => (await getStore().classSessions.get('w6'))!;
/**
 * Without fake timers, setSystemTime replaces only the date. Timeouts and polling go on in real
 * time, so the waits in these tests still work.
 */
const minutesIn = (minutes: number) => vi.setSystemTime(Date.parse(START) + minutes * 60_000);

// The laptop size is set again before each test because one of them shrinks the window to a phone.
beforeEach(async () => {
  minutesIn(0);
  await page.viewport(1366, 768);
});
// Gives back the real date, and undoes the spies on the store and on ScreenWakeLock.prototype,
// which would otherwise reach into later tests.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Stores a week 6 session with the given fields and opens its page. `fill` is for records that
 * must be there at the page's first read, so it runs before the mount.
 */
async function open(
  fields: Partial<ClassSession> = {},
  role: StaffRole = 'TEACHER',
  fill = async () => {},
) {
  await signInAs(role);
  await fill();
  await getStore().classSessions.put(sessionOfWeek(6, {}, fields));
  openRoute('/class', { session: 'w6' });
  // The page takes the session id from the router's query, so the route has to have arrived before
  // the mount; otherwise the page would start without an id.
  await expect.poll(() => router.query.get('session')).toBe('w6');
  mount(<ClassTimeline />);
  await expect.element(byId('timeline-template')).toBeVisible();
}

/** The session on the big screen, as soon as the page has asked for it. */
async function onClubScreen(
  clubScreen: ReturnType<typeof otherEndOf>,
  view: string,
  segment = 4,
  line: string | null = null,
) {
  const class_session_id = 'w6';
  // The page's hello shows that it is listening. A view posted earlier could go unheard, and the
  // test would then wait for nothing.
  await expect.poll(() => clubScreen.heard).toContainEqual({ kind: 'hello', class_session_id });
  clubScreen.post({ kind: 'view', class_session_id, segment, view, line });
}

/**
 * Picks by the option's label or value, such as CLUB_90.
 */
const pick = (label: string) => byId('timeline-choice').selectOptions(label);

// The first two picks replace an untouched preset and need no answer. The renamed plan counts as
// edited, so the same pick now asks first.
test('a template replaces a ready-made plan at once, and an edited one only after asking', async () => {
  await open();
  await pick('CLUB_90');
  await expect
    .element(byId('timeline-choice'))
    .toHaveDisplayValue("Today's plan: Short (90 minutes)");
  await pick('CLUB_150');
  await says('timeline-how', '150 minutes planned.');

  // The page hears nothing of this edit.
  await updateSession('w6', session => ({
    ...session,
    club_plan: { ...session.club_plan!, schedule_name: 'Market day' },
  }));
  // The rename was not announced, so the question can only come from looking at the stored
  // session. After cancelling, the page shows “Market day”: it has caught up with the store
  // without replacing the plan.
  await pick('CLUB_90');
  await byId('confirm-cancel').click();
  await expect.element(byId('timeline-choice')).toHaveDisplayValue("Today's plan: Market day");
  await pick('CLUB_90');
  await byId('confirm-ok').click();
  // A start at 10:00 plus 90 minutes gives 11:30.
  await says('timeline-plan-note', 'Planned for 10:00–11:30.');
  expect((await stored()).club_plan?.preset_id).toBe('compact_90');
});

// Here startRun makes a run that the clock moves, unlike byHand. Minute 4.999 is still block 1,
// minute 5 is block 2 and minute 61 is block 4; the step back to block 3 then ends the clock's
// hold.
test('a run follows the clock, also over a closed lid, until the first move', async () => {
  // Jumps the clock and then reports the page as visible again, as happens when a lid is opened
  // after a while.
  const seenAgain = (minutes: number) => {
    minutesIn(minutes);
    document.dispatchEvent(new Event('visibilitychange'));
  };
  // The page's own timer for the next whole minute is due at once.
  minutesIn(4.999);
  await open({ timeline_run: startRun('CLUB_120', START) });
  // The hold of 600 minutes outlasts the furthest jump, to minute 300. What holdIdleLock returns
  // is called when the test finishes, which releases it.
  onTestFinished(signIn.holdIdleLock(600 * 60_000));
  await says('timeline-status', 'Block 1 of 6');
  minutesIn(5);
  await says('timeline-status', 'Block 2 of 6');
  seenAgain(61);
  await says('timeline-status', 'Block 4 of 6');
  await byId('timeline-prev').click();
  await says('timeline-status', 'Block 3 of 6');
  // By minute 300 a clock-driven run of 120 minutes would be long over. Block 3 must stay, also
  // after the assessment day button is pressed.
  seenAgain(300);
  await byId('assessment-day').click();
  await says('timeline-now', 'Assessment day: assess the children on the queue.');
  await says('timeline-status', 'Block 3 of 6');
});

// Covers four promises of a move: it counts from the store, it drops the big screen's old line, it
// sends one message, and it leaves the focus on the button.
test('a move starts from the stored run, is announced, and keeps the keyboard', async () => {
  const clubScreen = otherEndOf(CLUB_VIEW_CHANNEL);
  await open(byHand());
  await onClubScreen(clubScreen, 'P1', 0, 'Say “tip”.');
  await says('timeline-line', 'Say “tip”.');
  const projector = otherEndOf(SCREEN_CHANNEL);
  // Writes to the store without a message, so the page goes on showing the old block until it is
  // told or makes a move itself.
  const moveThere = (block: number) =>
    updateSession('w6', session => withRunMoved(session, { block }, START, 'T2'));
  await expect.element(byId('timeline-prev')).toBeDisabled();
  // The store is now at index 1 while the page still shows block 1. Enter must lead to block 3:
  // counted from the page's own copy it would only reach block 2.
  await moveThere(1);
  byId('timeline-next-block').element().focus();
  await userEvent.keyboard('{Enter}');
  await says('timeline-status', 'Block 3 of 6');
  expect(byId('timeline-line').query()).toBeNull();
  // No new focus call before this second Enter: if the first move had lost the focus, the key
  // would do nothing.
  await userEvent.keyboard('{Enter}');
  await says('timeline-club-screen', 'Big screen: P2 · Picture book');
  // Exactly two messages for two moves. The direct write by moveThere adds none.
  await expect.poll(() => projector.heard).toEqual([TIMELINE, TIMELINE]);
  // The blocks have the indexes 0 to 5, so 6 means that the class is over. One step back from
  // there is the last block, which has no next one.
  await moveThere(6);
  projector.post(TIMELINE);
  await says('timeline-status', 'Class over');
  await expect.element(byId('end-session-link')).toHaveAttribute('href', '#/sessions?id=w6');
  expect(texts('timeline-goto')).toHaveLength(6);
  await byId('timeline-prev').click();
  await says('notice-HUDDLE_PROMPT', 'Time for the 5-minute adults’ meeting.');
  await expect.element(byId('timeline-next-block')).toBeDisabled();
});

// Covers prompts turned by hand: which keys count, how the prompts fold away and come back, and
// that a move of the run makes them follow again.
test('the prompts turn by key, follow again with the next block, and rest in a list', async () => {
  const showsView = (view: string) =>
    expect.element(byId('club-prompts')).toHaveAttribute('data-view', view);
  await open();
  await showsView('P1');
  // A key pressed in the select must not turn the prompts. Only the last ] does, one step from P1
  // to P3, the view that the second block also has further down.
  byId('timeline-choice').element().focus();
  await userEvent.keyboard(']');
  byId('timeline-open-screen').element().focus();
  await userEvent.keyboard('{Alt>}t{/Alt}]');
  await showsView('P3');

  await updateSession('w6', session => ({ ...session, ...byHand() }));
  otherEndOf(SCREEN_CHANNEL).post(TIMELINE);
  await says('timeline-status', 'Block 1 of 6');
  // The small t folds the prompts away and the capital T brings them back, so the shortcut does
  // not depend on Caps Lock.
  await userEvent.keyboard('t]]]]]]]');
  await expect.element(byId('club-prompts-open')).toBeVisible();
  await userEvent.keyboard('T[[');
  await showsView('QA');
  const title = page.getByRole('heading', { name: 'Teacher prompts · Story questions' });
  await expect.element(title).toBeVisible();
  await says('prompt-facts', 'you turned to this screen');
  // The prompts were turned to QA by hand. The move to block 2 takes them to its view P3, and the
  // move back to P1.
  await byId('timeline-next-block').click();
  await showsView('P3');
  await byId('timeline-prev').click();
  await showsView('P1');
});

/** Of a club that has met before. */
const placedChild = () =>
  getStore().students.put(aChild({ student_id: 'placed', last_assessed_at: START }));

// Seats follow the plan's `adults`: T1 is shown as A1 and T2 as A2, with “(you)” behind whoever is
// signed in.
test('the plan says who sits where today, and how many adults that makes', async () => {
  await open({}, 'TEACHER', async () => {
    const helper = { display_name: 'Chidi', seat: null, roles: ['TEACHER' as const] };
    await getStore().addTeacher(helper, '385062');
    await placedChild();
  });
  // The store gives out the teacher ids, so they are looked up by name and not written down here.
  const idOf = (name: string) =>
    getStore()
      .listTeachersForLogin()
      .then(all => all.find(({ display_name }) => display_name === name)!.teacher_id);
  const [ngozi, chidi] = await Promise.all([idOf('Ngozi'), idOf('Chidi')]);
  const plan = planFromPreset('club_standard_120', null, '10:00', '2_ADULTS');
  // Stores the seats and then announces the change, since the write alone would not reach the open
  // page.
  const seated = async (adults: PlanAdults) => {
    await updateSession('w6', session => ({ ...session, club_plan: { ...plan, adults } }));
    otherEndOf(SCREEN_CHANNEL).post(TIMELINE);
  };
  const seats = page.getByRole('group', { name: 'Whose timeline' });
  await seated({ T1: chidi, T2: ngozi, T3: null });
  // There is no space before A2 because the text of neighbouring elements is joined as it stands.
  await expect.element(seats).toHaveTextContent('A1 · ChidiA2 · Ngozi (you)');
  await says('timeline-two-adults', '2 adults today.');
  // With nobody named for the second seat, A2 stays without a name and the page shows the scripts
  // of both seats.
  await seated({ T1: ngozi, T2: null, T3: null });
  await expect.element(seats).toHaveTextContent(/^A1 · Ngozi \(you\)A2$/);
  await expect.element(page.getByRole('button', { name: 'Both' })).toBeVisible();
  expect(texts('prompt-script')).toEqual(['A1', 'A2']);
  // Starts a run on the plan already stored, seats included. Without a plan, byHand would fall
  // back to the standard one.
  await updateSession('w6', session => ({ ...session, ...byHand(session.club_plan) }));
  otherEndOf(SCREEN_CHANNEL).post(TIMELINE);
  await says('timeline-next', /^Next: A1: Big screen: lead F1 .* · A2: Off-screen corner/);
});

/**
 * In contrast to placedChild this passes no last_assessed_at. The tests of the first day build on
 * it.
 */
const newChild = async () => {
  await getStore().students.put(aChild());
};

// Attendance marks alone do not count as a class that has begun, so a session stored as week 6 can
// still be turned into week 1.
test('the first day of a late club can still become week 1 after its check-in', async () => {
  await open({ attendance_records: marks({ 'child-1': 'P' }) }, 'TEACHER', newChild);
  await page.getByRole('button', { name: 'Make this week 1' }).click();
  await says('timeline-template', 'Week 1: first assessments');
  await expect.element(byId('first-day')).not.toBeInTheDocument();
  expect(await stored()).toMatchObject({ week_number: 1, mode: 'WEEK1_BASELINE' });
});

// Waits for the timeline first; otherwise the missing first-day offer could simply mean that the
// page was still loading.
test('a phone that follows a laptop leaves the first day to it', async () => {
  onPhoneOf();
  await open({}, 'TEACHER', newChild);
  await expect.element(byId('timeline-how')).toBeVisible();
  expect(byId('first-day').elements()).toEqual([]);
});

// The run is written without a message, so the page still offers the choice as if nothing had
// begun. The pick must notice the stored run, show it, and leave its plan equal to the standard
// one.
test('a template picked after another window has begun leaves that run and its plan', async () => {
  await open();
  await updateSession('w6', session => ({ ...session, ...byHand() }));
  await pick('CLUB_90');
  await says('timeline-status', 'Block 1 of 6');
  expect((await stored()).club_plan).toEqual(standard);
});

test('a session that was rehearsed the evening before has not begun, also when its plan is changed', async () => {
  // Started at 18:00 on the day before START, at index 3. Such a run must not block a change of
  // plan as a run of the day itself does.
  const timeline_run = startPlanRunAtSegment(standard, 3, '2026-02-13T18:00:00.000Z', 'T1');
  await open({ club_plan: standard, timeline_run });
  await pick('CLUB_90');
  await byId('confirm-ok').click();
  await says('timeline-plan-note', 'Planned for 10:00–11:30.');

  // Puts the rehearsal back to try the second way, storePlan without the page. Storing the changed
  // plan removes the old run with it.
  await updateSession('w6', session => ({ ...session, club_plan: standard, timeline_run }));
  const withoutWarmUp = removeBlock(standard, 0);
  await storePlan('w6', withoutWarmUp, 'T1');
  expect(await stored()).toMatchObject({ club_plan: withoutWarmUp });
  expect(await stored()).not.toHaveProperty('timeline_run');
});

// A run marked from_laptop is led elsewhere. The phone may look ahead in its own window, but the
// stored run changes only after the take-over.
test('on a phone the laptop’s session moves only there, until its adult takes over', async () => {
  onPhoneOf();
  const { timeline_run, ...fields } = byHand();
  const laptops = { ...timeline_run, from_laptop: true };
  await open({ ...fields, timeline_run: laptops });
  await says('timeline-led-elsewhere', 'Buttons here move only this phone.');
  // Two presses take this window from block 1 to block 3, while the stored run stays equal to the
  // laptop's, also after the focus event makes the page read again.
  await byId('timeline-next-block').click();
  await byId('timeline-next-block').click();
  await says('timeline-status', 'Block 3 of 6');
  // As after the phone was put away.
  dispatchEvent(new Event('focus'));
  await says('timeline-status', 'Block 3 of 6');
  expect((await stored()).timeline_run).toEqual(laptops);

  // Taking over keeps the block the phone shows, 3, and not the laptop's block 1. The next move is
  // then stored under this device's id and without the laptop mark.
  minutesIn(20);
  await byId('timeline-take-over').click();
  await expect.element(byId('timeline-led-elsewhere')).not.toBeInTheDocument();
  await says('timeline-status', 'Block 3 of 6');
  await byId('timeline-next-block').click();
  await says('timeline-status', 'Block 4 of 6');
  const own = (await stored()).timeline_run;
  expect(own).toMatchObject({ led_by: await getStore().deviceId() });
  expect(own).not.toHaveProperty('from_laptop');
});

// The phone tells what was decided but offers no button to change it. The text is awaited first,
// so the missing button is not just a page still loading.
test('a phone beside the laptop settles no assessment day for the others', async () => {
  onPhoneOf();
  await open({ club_plan: standard, assessment_day: true });
  await says('assessment-day-told', 'Today is assessment day.');
  expect(byId('assessment-day').query()).toBeNull();
});

// The run has started but no child is marked. One mark is enough to remove the warning, once the
// page has been told of the write.
test('a class that began without its check-in says so until somebody is marked', async () => {
  await open(byHand());
  await says('no-check-in', 'Check-in not taken.');
  await expect
    .element(byId('no-check-in').getByRole('link'))
    .toHaveAttribute('href', '#/checkin?id=w6');
  await updateSession('w6', held => ({ ...held, attendance_records: marks({ ada: 'P' }) }));
  otherEndOf(SCREEN_CHANNEL).post(TIMELINE);
  await expect.element(byId('no-check-in')).not.toBeInTheDocument();
});

test('a failed move says so and changes nothing; a deleted session leaves the page', async () => {
  await open(byHand());
  // Only the first write fails; later ones reach the real store. So the same button works at the
  // second press, which also clears the error.
  vi.spyOn(getStore(), 'write').mockRejectedValueOnce(new Error('The disk is full.'));
  await byId('timeline-next-block').click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  await says('timeline-status', 'Block 1 of 6');
  await byId('timeline-next-block').click();
  await says('timeline-status', 'Block 2 of 6');
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();

  // The deletion is not announced. The page finds out when its next move looks for the session.
  await getStore().classSessions.delete('w6');
  await byId('timeline-next-block').click();
  await expect.element(page.getByText('This session is not on this device.')).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'All sessions' })).toBeVisible();
});

// A double tap counts as one tap and only asks for the second. Any move in between takes the
// question back, so two fresh taps are needed afterwards.
test('clearing takes two taps, not one double tap, and keeps the plan', async () => {
  await open(byHand());
  await page.getByText('Start again').click();
  await byId('timeline-clear').dblClick();
  await says('timeline-clear', 'Tap again to clear the timeline');
  await byId('timeline-next-block').click();
  await says('timeline-status', 'Block 2 of 6');
  await says('timeline-clear', /^Clear the timeline/);
  await byId('timeline-clear').click();
  await byId('timeline-clear').click();
  // The run is gone from the store, but the choice still stands on the session's own plan.
  await expect.element(byId('timeline-choice')).toHaveValue('PLAN');
  expect(await stored()).not.toHaveProperty('timeline_run');
});

// The dangerous moment is after the save, when the button is enabled again before the finger's
// second tap arrives.
test('a double tap moves the class on by one block, also when the save is faster than the finger', async () => {
  await open(byHand());
  const next = byId('timeline-next-block');
  await next.click();
  await says('timeline-status', 'Block 2');
  await expect.element(next).toBeEnabled();
  secondClickOn(next);
  // One step back tells the cases apart: from block 2 it shows block 1, but if the second tap had
  // counted it would show block 2.
  await byId('timeline-prev').click();
  await says('timeline-status', 'Block 1');
});

test('done marks name a class by its level, or by its name where two share one', async () => {
  await open(byHand());
  // Boats has the same level as the first class, so only its name tells it apart. Drummers is
  // alone at INT, so its level is enough.
  await getStore().teams.putMany([
    aClass(),
    aClass({ team_id: 'boats', name: 'Boats' }),
    aClass({ team_id: 'drums', name: 'Drummers', level: 'INT' }),
  ]);
  // Pairs of block index and class id. A null class marks the whole block, which shows as plain “✓
  // Done”.
  const done = [
    [0, null],
    [1, 'boats'],
    [1, 'drums'],
  ] as const;
  // The marks are stored one after the other, so each is added to the session that holds those
  // before it.
  for (const [index, key] of done) {
    const id = standard.blocks[index]!.instance_id;
    await updateSession('w6', session => markBlockDone(session, id, key, START, 'T1'));
  }
  dispatchEvent(new Event('focus'));
  await expect.poll(() => texts('timeline-part-done')).toEqual(['✓ Done', '✓ Done: Boats, INT']);
});

test('the first week leads to the assessments, then to the merge, then to the first lesson', async () => {
  const plan = planFromPreset('week1_baseline', null);
  // Starts at the last of the assessment blocks, so a single move leads out of them and to the
  // merge.
  const tests = plan.blocks.findLastIndex(isAssessmentBlock);
  const clubScreen = otherEndOf(CLUB_VIEW_CHANNEL);
  await open(byHand(plan, tests));
  await expect.element(byId('notice-BASELINE_GAP_CHECK')).toBeVisible();
  await says('prompt-quiet', 'Two adults test children one by one');
  await expect
    .element(byId('timeline-start-assessment'))
    .toHaveAttribute('href', `#/assessment?session=w6&block=${plan.blocks[tests]!.instance_id}`);
  await byId('timeline-next-block').click();
  await says('notice-MERGE_PROMPT', 'Send your results to the lead teacher.');
  await expect.element(byId('notice-send')).toHaveAttribute('href', '#/export');
  await expect.element(byId('notice-BASELINE_GAP_CHECK')).not.toBeInTheDocument();
  await says('timeline-last', 'For the first lesson, press → on the big screen.');
  // Once the big screen shows a lesson view, the hint about pressing → has done its work and only
  // the first sentence remains.
  await onClubScreen(clubScreen, 'P1');
  await expect.element(byId('timeline-last')).toHaveTextContent(/^This is the last part\.$/);
});

// The same lead teacher is sent to the import on the laptop but to sync on a phone that follows
// it. Each change of device or store needs a focus event before the page reads again.
test('a lead teacher merges the results on the laptop, and sends them from a phone that follows it', async () => {
  const plan = planFromPreset('week1_baseline', null);
  await open(byHand(plan, plan.blocks.length - 1), 'LEAD_TEACHER');
  await expect.element(byId('notice-merge')).toHaveAttribute('href', '#/import?next=groups');
  onPhoneOf();
  dispatchEvent(new Event('focus'));
  await expect.element(byId('notice-merge')).not.toBeInTheDocument();
  await expect.element(byId('notice-send')).toHaveAttribute('href', '#/teacher/sync');
  // As soon as a class is stored, the notice goes away.
  await getStore().teams.put(aClass());
  dispatchEvent(new Event('focus'));
  await expect.element(byId('notice-send')).not.toBeInTheDocument();
});

// The comment belongs to index 1, so it is absent from the first prompts and appears after one
// turn. The only child is in UGO_A1, which leaves the three other levels to be named as empty.
test('a comment in the plan stands with the prompts of its part, and empty levels above them all', async () => {
  await open({ club_plan: setBlockComment(standard, 1, 'Bring the drum') }, 'TEACHER', async () => {
    await getStore().students.put(aChild({ current_group: 'UGO_A1', last_assessed_at: START }));
  });
  await says('prompt-levels', 'No children in Fundamental 2, Intermediate and Advanced yet');
  expect(byId('prompt-comment').query()).toBeNull();
  await userEvent.keyboard(']');
  await says('prompt-comment', 'Bring the drum');
  await expect.element(byId('prompt-levels')).toBeVisible();
});

// Ada was absent in week 5 and is present in week 6, which makes her a returnee. The buddy reading
// block is put at index 0, where byHand starts, and the next block no longer shows her.
test('the prompts of buddy reading name the returnees, and those of other blocks do not', async () => {
  const { attendance_records } = sessionOfWeek(6, { ada: 'P' });
  const plan = addBlock(standard, 'buddy_reading', 0);
  await open({ ...byHand(plan), attendance_records }, 'TEACHER', async () => {
    await getStore().students.put(aChild({ student_id: 'ada', display_name: 'Ada' }));
    await getStore().classSessions.put(sessionOfWeek(5, { ada: 'A', obi: 'P' }));
  });
  await says('returnee-row', /^Ada /);
  await byId('timeline-next-block').click();
  await expect.element(byId('returnee-catchup')).not.toBeInTheDocument();
});

// The spy replaces the real wake lock, so only the last wish counts: true while a block is
// running, false at index 6, when the class is over.
test('the display stays awake while the session runs', async () => {
  const want = vi.spyOn(ScreenWakeLock.prototype, 'want').mockResolvedValue();
  await open(byHand());
  await expect.poll(() => want.mock.lastCall).toEqual([true]);
  await updateSession('w6', session => withRunMoved(session, { block: 6 }, START, 'T1'));
  otherEndOf(SCREEN_CHANNEL).post(TIMELINE);
  await says('timeline-status', 'Class over');
  await expect.poll(() => want.mock.lastCall).toEqual([false]);
});

// The anchored pattern rules out a further sentence such as the one saying that there are no
// placement checks today.
test('a first day with two adults has tests, and leads to the children to assess', async () => {
  await open(byHand(planFromPreset('week1_baseline', null, '10:00', '2_ADULTS'), 1));
  await says('timeline-two-adults', /^2 adults today\.$/);
  await expect
    .element(page.getByRole('link', { name: 'Assess children' }))
    .toHaveAttribute('href', '#/assessment?session=w6');
});

// Index 4 is the last card of the first day, and onClubScreen reports segment 4 unless told
// otherwise, so these views belong to the block now running.
test('the prompts follow the big screen from the first day’s last card into the first lesson', async () => {
  const projector = otherEndOf(CLUB_VIEW_CHANNEL);
  await open(byHand(planFromPreset('week1_baseline', null), 4));
  const shows = (view: string, segment?: number) => onClubScreen(projector, view, segment);
  await says('prompt-custom', 'Our first lesson');
  await says('timeline-club-screen', 'Big screen: Our first lesson');

  await shows('P3');
  await says('timeline-club-screen', 'Big screen: P3');
  await says('prompt-A2', /first INT lesson/);
  await says('prompt-A3', /first ADV lesson, then 5 min: close/);
  // Prompts that an adult has turned stay.
  await byId('prompt-back').click();
  // The line about the big screen changes to P4, while the prompts stay on QUIET because an adult
  // turned them there. Following again brings them to P4.
  await shows('P4');
  await says('timeline-club-screen', 'Big screen: P4');
  await expect.element(byId('club-prompts')).toHaveAttribute('data-view', 'QUIET');
  await byId('prompt-follow').click();
  await expect.element(byId('club-prompts')).toHaveAttribute('data-view', 'P4');
  // This view is reported for segment 2, not for the running one at index 4, so the prompts return
  // to the card of the run itself.
  await shows('P3', 2);
  await says('prompt-custom', 'Our first lesson');
});

test('while the class runs on a small phone, “Next block” is in sight', async () => {
  await page.viewport(360, 740);
  await open(byHand());
  await says('timeline-status', 'Block 1 of');
  // On a screen 740 pixels high the button has to end above 680, without scrolling.
  expect(byId('timeline-next-block').element().getBoundingClientRect().bottom).toBeLessThan(680);
});

// Without children the page adds that there are no placement checks; after a child is stored and
// the page has read again, that sentence is gone.
test('two adults have two seats, two script cards and prompts for both', async () => {
  await open(byHand(planFromPreset('club_standard_120', null, '10:00', '2_ADULTS'), 1));
  await says('timeline-two-adults', '2 adults today. No placement checks today (2 adults).');
  await getStore().students.put(aChild());
  dispatchEvent(new Event('focus'));
  await says('timeline-two-adults', /^2 adults today\.$/);
  expect(page.getByRole('group', { name: 'Whose timeline' }).element().textContent).toBe(
    'A1 · Ngozi (you)A2',
  );
  expect(texts('prompt-script')).toEqual(['A1', 'A2']);
  await expect.element(byId('prompt-A3')).not.toBeInTheDocument();
  // Taking the second seat and choosing “Only A2” leaves one script, which also covers what A3
  // would do.
  await byId('timeline-seat-T2').click();
  await page.getByRole('button', { name: 'Only A2' }).click();
  await says('prompt-A2', 'Also (no A3 today)');
  await expect.element(byId('prompt-A1')).not.toBeInTheDocument();
});
