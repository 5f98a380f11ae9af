/*
 * Checks the words and links of MoveUpLine from a child's first result to the decision on its
 * move. Each test puts its records into the store, mounts the line through show and reads it by
 * its test id. The skill check and the decision are stored before show, so they are there when the
 * line first loads its step.
 */
import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { HuddleSummary } from '../../../rules/model/class-session.ts';
import type { Student } from '../../../rules/model/student.ts';
import { getStore } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { MoveUpLine } from './MoveUpLine.tsx';

/**
 * The starting point for each child that show stores; a test overrides single fields, as the one
 * for an approved move does with both.
 */
const inF1 = {
  current_group: 'UGO_A1',
  group_assigned_at: '2026-01-03T10:00:00.000Z',
} as const;
const sent = { active_flags: ['FLAG_PROMOTION_WATCH' as const] };
const line = page.getByTestId('result-promotion');

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  // Two sessions one day apart, so that a test can tell the session of the result from the later
  // one.
  await getStore().classSessions.putMany([
    aSession({ class_session_id: 'friday', session_date: '2026-01-16' }),
    aSession({ class_session_id: 'saturday', session_date: '2026-01-17' }),
  ]);
});

/**
 * By default the result is at the mark, is not the first and belongs to no session. The line gets
 * the child as the store returned it, not the object that was put in.
 */
async function show(
  child: Partial<Student> = {},
  { isEligible = true, isFirst = false, session = null as string | null } = {},
) {
  const stored = await getStore().students.put(aChild({ ...inF1, ...child }));
  const result = { assigned_level: 'L2', promotion_eligible: isEligible } as const;
  const record = aPlacement({ class_session_id: session, result });
  mount(<MoveUpLine record={record} child={stored} childName="Ada" firstPlacement={isFirst} />);
}

/**
 * Stores a move-up check in which only the number of attempted words varies between the tests.
 */
const checkWords = (attempted: number) =>
  getStore().diagnostics.put(
    aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { attempted } } }),
  );

test('a first result says which level the child joins', async () => {
  await show({}, { isFirst: true });
  await expect.element(line).toHaveTextContent('First assessment: Ada joins Fundamental 2.');
});

// The child carries the flag of one who was sent, yet the line must say that it stays: a result
// below the mark settles it before the next step is looked up.
test('a result below the mark says that the child stays', async () => {
  await show(sent, { isEligible: false });
  await expect.element(line).toHaveTextContent('Not yet. Stays in the same level.');
});

// With null no check is stored at all. Of the other two, 6 attempted words must hold the child
// back and 10 must let it through; in all three cases the mark is reached and the link leads to
// the check.
test.each([
  ['nothing yet', null, 'Next: the 30-second made-up word check.'],
  ['a failed word check', 6, 'Hold the move-up'],
  ['a passed one', 10, 'Ready for lead teacher approval.'],
])('a ready child goes on from where it stands: %s', async (_, attempted, text) => {
  if (attempted !== null) await checkWords(attempted);
  await show();
  await expect.element(line).toHaveTextContent('Ready to move up');
  await expect.element(line).toHaveTextContent(text);
  await expect
    .element(page.getByRole('link', { name: 'Open the check' }))
    .toHaveAttribute('href', '#/students?moveup=child-1');
});

// A result from Friday leads to Friday's review although Saturday is later. A result without a
// session leads to 'saturday', the later of the two.
test.each([
  ['friday', 'friday'],
  [null, 'saturday'],
])('who was sent waits for the review of the week (assessed on: %s)', async (session, review) => {
  await checkWords(10);
  await show(sent, { session });
  await expect.element(line).toHaveTextContent('Waiting for the lead teacher to approve it');
  await expect
    .element(page.getByRole('link', { name: 'Open session review' }))
    .toHaveAttribute('href', `#/huddle?session=${review}`);
});

// The child is already in the next group, since 19 January, which is after both sessions. Only a
// sentence is left, without a link.
test('an approved move is not offered again', async () => {
  await show({ current_group: 'UGO_A2', group_assigned_at: '2026-01-19T00:00:00.000Z' });
  await expect.element(line).toHaveTextContent(/^Not at the move-up mark for Fundamental 2 yet/);
  await expect.element(page.getByRole('link')).not.toBeInTheDocument();
});

// The decision names the child and the assessment and lies in the summary of a later session. A
// word check with 10 attempts is stored too, which would otherwise make the line offer the next
// step, so this shows that the decision comes first.
test.each([
  ['APPROVED', 'Moved up'],
  ['REJECTED', 'Stay for now'],
] as const)('once it is %s, the result says so and offers nothing', async (decision, text) => {
  const decided_at = '2026-01-24T12:00:00.000Z';
  const answer = { student_id: 'child-1', decision, assessment_id: 'placement-1', decided_at };
  // Only the decisions are filled in, hence the cast by way of unknown.
  const huddle_summary = { promotion_decisions: [answer] } as unknown as HuddleSummary;
  await getStore().classSessions.put(
    aSession({ class_session_id: 'a-week-later', week_number: 3, huddle_summary }),
  );
  await checkWords(10);
  await show();
  await expect.element(line).toHaveTextContent(text);
  await expect.element(page.getByRole('link')).not.toBeInTheDocument();
});
