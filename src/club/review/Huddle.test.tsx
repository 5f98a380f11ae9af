/*
 * Runs the session review in a real browser page against the store, from sign-in to what the page
 * says and what is saved. Most tests start from openReview, which stores two children, a class, a
 * session and the checks, then waits until the page has drawn them. Tests that change records
 * behind the open page write to the store and then announce a merge, so that the page reads again.
 * The rest store their own records before they mount the page. Decisions are made through the
 * buttons, and some tests also look in the store or the audit log.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { updateSession } from '../../data/club/update-session.ts';
import type { HuddleSummary } from '../../rules/model/class-session.ts';
import type { StaffRole } from '../../rules/model/club-constants.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { announceMerge } from '../../shell/windows/merges.ts';
import { getStore } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { secondClickOn } from '../../testing/second-click.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { Huddle } from './Huddle.tsx';

/**
 * The flag puts a child on the list of moves, with or without a class. Both Ada and Obi carry it,
 * so the tests can tell the two cases apart.
 */
const watched = { active_flags: ['FLAG_PROMOTION_WATCH' as const] };
/**
 * Only Ada gets these fields. Her class and her group UGO_A1 give a move a place to start from,
 * which Obi lacks.
 */
const inF1 = {
  team_id: 'class-1',
  current_group: 'UGO_A1',
  group_assigned_at: '2026-01-10T11:00:00.000Z',
} as const;
/**
 * Rows are found by the child's name, so a test keeps hold of the right one when others are added
 * or decided.
 */
const row = (name: string) => page.getByTestId('promo-row').filter({ hasText: name });
const reason = page.getByLabelText('Why is this child ready now?');
const approveForm = page.getByRole('form', { name: 'Approve Ada' });

/** Ada has passed every check for a move up, Obi has no class yet. */
async function openReview(role: StaffRole): Promise<void> {
  await signInAs(role);
  const store = getStore();
  await store.teams.put(aClass());
  await store.students.putMany([
    aChild({ ...watched, ...inF1 }),
    aChild({ ...watched, student_id: 'obi', learner_code: 'ZLM-002', display_name: 'Obi' }),
  ]);
  // Only Ada is marked. Obi stays without a mark, which is why the totals read “1 of 2 here”
  // further down.
  await store.classSessions.put(aSession({ attendance_records: marks({ 'child-1': 'P' }) }));
  // The first placement belongs to no session and is a week older. The second, with L2, is the one
  // that speaks for the move, and the pair gives the “L1 → L2” on the class card.
  await store.assessments.putMany([
    aPlacement({ assessment_id: 'first', assessed_on: '2026-01-10', class_session_id: null }),
    aPlacement({ result: { assigned_level: 'L2' } }),
  ]);
  // The second half of the evidence: the reason offered on approval quotes both the placement and
  // this check of made-up words.
  await store.diagnostics.put(
    aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } }),
  );
  // Everything is stored before the page is mounted, so its first reading already finds it.
  mount(<Huddle />);
  // Waiting for this text means that the records are loaded and drawn. Without it, a test could
  // act on a page that is still empty.
  await expect.element(page.getByTestId('review-class').first()).toHaveTextContent('L1 → L2');
}

// The address outlives a test, so a session that one test asked for would still be chosen in the
// next.
beforeEach(() => openRoute('/huddle'));

test('a lead teacher approves a move with a reason, which starts as what speaks for it', async () => {
  // Only Date is faked. Real timers must go on, or the waiting inside expect.element would stand
  // still. Months count from 0, so this is noon on 21 January 2026.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 0, 21, 12) });
  onTestFinished(() => void vi.useRealTimers());
  await openReview('LEAD_TEACHER');
  await expect.element(row('Ada')).toHaveTextContent('Ready to move up');
  await row('Ada').getByRole('button', { name: 'Approve' }).click();
  await expect
    .element(reason)
    .toHaveValue(
      'Placement L2 on 17 Jan met the Fundamental 1 → Fundamental 2 mark. Made-up words 100% on 17 Jan (pass is 70%).',
    );
  // This is the keydown of an Enter key that is still held from pressing “Approve”. It must not
  // send the ready-made reason, because the steps below need the form to be open.
  const held = { key: 'Enter', repeat: true, bubbles: true, cancelable: true };
  reason.element().dispatchEvent(new KeyboardEvent('keydown', held));
  // A lone space counts as no reason: the form asks for a sentence instead of approving.
  await reason.fill(' ');
  await userEvent.keyboard('{Enter}');
  await expect
    .element(approveForm)
    .toHaveTextContent('Write one sentence on why this child is ready.');
  await reason.fill('Reads her little book alone.');
  await userEvent.keyboard('{Enter}');
  await expect
    .element(row('Ada'))
    .toHaveTextContent('Approved: moves to Fundamental 2 from Monday 19 Jan 2026.');
  // The adult's own sentence is kept, not the text that the form started with.
  await expect.element(row('Ada')).toHaveTextContent('Why: Reads her little book alone.');

  expect(await getStore().students.get('child-1')).toMatchObject({ current_group: 'UGO_A2' });
  const details = { decision: 'APPROVED', from: 'UGO_A1', to: 'UGO_A2' };
  // Other entries in the log, and other fields of this one, don't matter. The details must match
  // as a whole, including the session in which the move was decided.
  expect(await getStore().auditLog()).toContainEqual(
    expect.objectContaining({
      action: 'PROMOTION_DECISION',
      target_id: 'child-1',
      details: { ...details, class_session_id: 'session-1' },
    }),
  );
});

test('a teacher sees who may move up and leaves the decision to the lead teacher', async () => {
  await openReview('TEACHER');
  const moves = page.getByTestId('huddle-promotions');
  await expect.element(moves).toHaveTextContent('The lead teacher approves moves.');
  await expect.element(row('Ada')).toBeVisible();
  // The locator covers the whole list of moves, so this rules out “Reject” and “Re-assess” as well
  // as “Approve”.
  await expect.element(moves.getByRole('button')).not.toBeInTheDocument();
});

test('the review leads on to “End session” until the session has ended', async () => {
  await openReview('TEACHER');
  const end = page.getByRole('link', { name: 'End session' });
  await expect.element(end).toHaveAttribute('href', '#/sessions?id=session-1');
  // Setting ended_at is enough to end the session for the review; its other fields stay as they
  // were.
  await updateSession('session-1', session => ({ ...session, ended_at: session.updated_at }));
  announceMerge(() => '/huddle');
  await expect.element(end).not.toBeInTheDocument();
});

test('a child who has read worse since the check is not called ready', async () => {
  await openReview('LEAD_TEACHER');
  await expect.element(row('Ada')).toHaveTextContent('Ready to move up');
  // Dated a week after the check and without the L2 of the earlier placement, so the newest result
  // no longer supports the move.
  await getStore().assessments.put(
    aPlacement({ assessment_id: 'again', assessed_on: '2026-01-24', class_session_id: null }),
  );
  announceMerge(() => '/huddle');
  await expect.element(row('Ada')).toHaveTextContent('Watch: check before moving up');
});

test('an approved move is not said to rest on the mark of the next one', async () => {
  await signInAs('LEAD_TEACHER');
  const store = getStore();
  // The child already sits in the group that the move led to, so her row has to describe the
  // decision that was made and not the next step.
  await store.students.put(aChild({ current_group: 'UGO_A2' }));
  // An L4 could speak for a move beyond Fundamental 2. That is what would bring “Intermediate”
  // into the row.
  await store.assessments.put(aPlacement({ result: { assigned_level: 'L4' } }));
  const approved = { decision: 'APPROVED', from_group: 'UGO_A1', to_group: 'UGO_A2' };
  const decision = { student_id: 'child-1', kind: 'WATCH', assessment_id: 'placement-1' };
  const promotion_decisions = [
    { ...decision, ...approved, decided_at: '2026-01-17T12:00:00.000Z' },
  ];
  await store.classSessions.put(aSession({ huddle_summary: { promotion_decisions } as never }));
  mount(<Huddle />);
  await expect.element(row('Ada')).toHaveTextContent('Approved: moves to Fundamental 2');
  await expect.element(row('Ada')).not.toHaveTextContent('Intermediate');
});

test('who was refused by mistake can be sent again', async () => {
  await openReview('LEAD_TEACHER');
  await row('Ada').getByRole('button', { name: 'Reject' }).click();
  await expect.element(row('Ada')).toHaveTextContent('Not this week: stays in the same level.');
  // The link carries the child's id in moveup, so the list of students knows whom to send again.
  await expect
    .element(row('Ada').getByRole('link', { name: 'Send Ada again' }))
    .toHaveAttribute('href', '#/students?moveup=child-1');
});

test('who is to be assessed again says so until there is a new result', async () => {
  const doubted = {
    student_id: 'child-1',
    decision: 'REASSESS',
    kind: 'WATCH',
    assessment_id: 'placement-1',
    decided_at: '2026-01-17T12:00:00.000Z',
  };
  await openReview('LEAD_TEACHER');
  const store = getStore();
  const huddle_summary = { promotion_decisions: [doubted] } as unknown as HuddleSummary;
  // The doubt is stored on one session while a second one stands beside it, so it has to be found
  // among several.
  await store.classSessions.putMany([aSession({ huddle_summary }), sessionOfWeek(3)]);
  announceMerge(() => '/huddle');
  await expect.element(row('Ada')).toHaveTextContent('again before a move up: no new result yet');
  // The new assessment is dated 24 January, after the decision of 17 January. That lifts the doubt
  // and brings the buttons back.
  await store.students.put(
    aChild({ ...watched, ...inF1, last_assessed_at: '2026-01-24T10:00:00.000Z' }),
  );
  announceMerge(() => '/huddle');
  await expect.element(row('Ada')).not.toHaveTextContent('no new result yet');
  await expect.element(row('Ada').getByRole('button', { name: 'Approve' })).toBeVisible();
});

test('a child without a class can be rejected or re-assessed, not approved', async () => {
  await openReview('LEAD_TEACHER');
  await expect.element(row('Obi')).toHaveTextContent('No class yet: place this child in a class');
  // Obi has no group to move from, so approval is not offered, while the other two answers remain.
  await expect.element(row('Obi').getByRole('button', { name: 'Approve' })).not.toBeInTheDocument();
  await row('Obi').getByRole('button', { name: 'Reject' }).click();
  await expect.element(row('Obi')).toHaveTextContent('Not this week: stays in the same level.');
  // Waits until Ada's button works again. A disabled button ignores a click anyway, so the second
  // click below would prove nothing.
  await expect.element(row('Ada').getByRole('button', { name: 'Reject' })).toBeEnabled();
  // A double click decides for one child only: Ada can still be re-assessed.
  secondClickOn(row('Ada').getByRole('button', { name: 'Reject' }));
  await row('Ada').getByRole('button', { name: 'Re-assess' }).click();
  await expect
    .element(row('Ada'))
    .toHaveTextContent('Re-assess: first in the queue for the next session.');
  // Both children now have an answer, so the heading carries no number in brackets.
  await expect
    .element(page.getByRole('heading', { name: /^Still to do/ }))
    .not.toHaveTextContent('(');
});

test('a child deleted in another window is not written back', async () => {
  await openReview('LEAD_TEACHER');
  // No merge is announced here, so the page still shows Obi and his buttons. The decision then
  // meets a child who is gone from the store.
  await getStore().deleteStudent('obi', { by_seat: null, by_roles: [] });
  await row('Obi').getByRole('button', { name: 'Re-assess' }).click();
  await expect
    .element(page.getByRole('alert'))
    .toHaveTextContent('Obi is no longer on this device: the child was deleted.');
  await expect.element(row('Obi')).not.toBeInTheDocument();
  // The alert alone is not enough: saving the decision could have brought the deleted child back.
  expect(await getStore().students.get('obi')).toBeUndefined();
});

test('new records arrive under a reason that is being written', async () => {
  await openReview('LEAD_TEACHER');
  await row('Ada').getByRole('button', { name: 'Approve' }).click();
  await reason.fill('Reads her lit');
  await getStore().students.put(
    aChild({ ...watched, student_id: 'uche', learner_code: 'ZLM-003', display_name: 'Uche' }),
  );
  announceMerge(() => '/huddle');
  // Uche's row proves that the new reading has arrived. Only after that do the checks of the text
  // and the focus mean anything.
  await expect.element(row('Uche')).toBeVisible();
  await expect.element(reason).toHaveValue('Reads her lit');
  await expect.element(reason).toHaveFocus();
});

test('a session without a check-in has its results, and does not say that nobody came', async () => {
  await openReview('TEACHER');
  const totals = page.getByTestId('review-totals');
  // Three results are stored, but the first placement has no session, which leaves 2 checks for
  // this one.
  await expect.element(totals).toHaveTextContent('1 of 2 here · 2 checks');
  // Emptying the marks takes away the check-in but not the results, so the count of checks must
  // stay at 2.
  await updateSession('session-1', session => ({ ...session, attendance_records: [] }));
  announceMerge(() => '/huddle');
  await expect.element(totals).toHaveTextContent('No check-in · 2 checks');
  await expect.element(page.getByTestId('review-class')).toHaveTextContent('· no check-in');
});

test('class scores that the table of sounds leaves out are found in the child’s record', async () => {
  await signInAs('TEACHER');
  const store = getStore();
  await store.students.putMany(
    ['Uche', 'Obi', 'Ify', 'Ada'].map(name => aChild({ student_id: name, display_name: name })),
  );
  const blending = { skill_id: 'BLEND_CCVC' };
  // Only Uche should be named. Obi's score keeps the helper's own skill, Ify's is dated 18 January
  // and Ada's was removed.
  await store.quizAttempts.putMany([
    anAttempt({ attempt_id: '1', student_id: 'Uche', ...blending }),
    anAttempt({ attempt_id: '2', student_id: 'Obi' }),
    anAttempt({ attempt_id: '3', student_id: 'Ify', ...blending, answered_on: '2026-01-18' }),
    anAttempt({ attempt_id: '4', student_id: 'Ada', ...blending, removed_at: '2026-01-17' }),
  ]);
  await store.classSessions.put(aSession());
  mount(<Huddle />);
  const scores = page.getByTestId('review-scores');
  // The pattern is tied to both ends of the text, so any further name would fail the test.
  await expect.element(scores).toHaveTextContent(/^Class scores: Students › Sounds, Uche$/);
  await expect
    .element(scores.getByRole('link', { name: 'Uche' }))
    .toHaveAttribute('href', '#/student/record?id=Uche&type=SCORE');
  await expect
    .element(page.getByTestId('review-empty'))
    .toHaveTextContent('Only class scores were recorded for this session.');
});

test('what was written in class is found in the child’s record, praise too', async () => {
  await openReview('TEACHER');
  // Praise calls for no action, yet it has to be found again, so it is listed under the class
  // notes.
  await getStore().liveObservations.put(
    aNote({ student_id: 'child-1', session_id: 'session-1' }, { signal: 'STRONG_PROGRESS' }),
  );
  announceMerge(() => '/huddle');
  const notes = page.getByTestId('review-notes');
  await expect.element(notes).toHaveTextContent(/^Class notes: Ada$/);
  const record = '#/student/record?id=child-1&type=NOTE';
  await expect.element(notes.getByRole('link', { name: 'Ada' })).toHaveAttribute('href', record);

  // This note keeps the helper's own signal. It shows up as a link of its own, leading to the same
  // record.
  const gap = aNote({ id: 'gap', student_id: 'child-1', session_id: 'session-1' });
  await getStore().liveObservations.put(gap);
  announceMerge(() => '/huddle');
  await expect
    .element(page.getByRole('link', { name: 'Suspected gap' }))
    .toHaveAttribute('href', record);
});

test('a session that was deleted is said to be gone', async () => {
  await openReview('TEACHER');
  // The page is already open, so the change of address alone must make it let go of the session it
  // showed.
  openRoute('/huddle', { session: 'deleted' });
  await expect.element(page.getByText('This session is not on this device.')).toBeVisible();
  await expect.element(page.getByRole('link', { name: 'All sessions' })).toBeVisible();
});

test('a class that ran its plan in part is told what it left out', async () => {
  await openReview('TEACHER');
  // Nothing has been ticked so far, and a class without ticks is not told that it left things out.
  await expect.element(page.getByTestId('review-not-done')).not.toBeInTheDocument();
  // The key ends in the class's id, so the tick belongs to class-1 alone. That leaves the picture
  // book as the one block not done.
  await updateSession('session-1', session => ({
    ...session,
    club_plan: aPlan([aBlock('storytelling'), aBlock('station_split')]),
    blocks_done: { 'station_split-1@class-1': { at: '2026-01-17T10:00:00.000Z', by: null } },
  }));
  announceMerge(() => '/huddle');
  await expect
    .element(page.getByTestId('review-not-done'))
    .toHaveTextContent('Not done Picture book');

  // An older class has two rows for a group round.
  await getStore().teams.put(aClass({ level: 'INT' }));
  // Now the picture book is ticked and the group round is not. Its two rows must give one
  // “Groups”, which the closed pattern checks.
  await updateSession('session-1', session => ({
    ...session,
    blocks_done: { 'storytelling-1': { at: '2026-01-17T10:00:00.000Z', by: null } },
  }));
  announceMerge(() => '/huddle');
  await expect.element(page.getByTestId('review-not-done')).toHaveTextContent(/^Not done Groups$/);
});

test('the session names its own adults, whoever has their seats by now', async () => {
  await signInAs('LEAD_TEACHER');
  const { teacher_roles: roles } = aSession();
  await getStore().students.put(aChild());
  // The name comes with the session itself, since no adult called Chidi is stored anywhere else in
  // this test. T2 appears as A2.
  await getStore().classSessions.put(
    aSession({
      attendance_records: marks({ 'child-1': 'P' }),
      teacher_roles: { ...roles, T2: { ...roles.T2, teacher_id: 'chidi' } },
      adult_names: [{ teacher_id: 'chidi', name: 'Chidi' }],
    }),
  );
  mount(<Huddle />);
  await expect.element(page.getByTestId('review-adults')).toHaveTextContent(/^Adults: A2 Chidi$/);
});
