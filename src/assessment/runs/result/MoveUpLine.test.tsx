import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { trackAbove } from '../../../rules/club/move-up/move-up-advice.ts';
import { getStore } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, anApprovedMove, aSession } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { MoveUpLine } from './MoveUpLine.tsx';

beforeEach(async () => {
  await signInAs('LEAD_TEACHER');
  await getStore().classSessions.putMany([
    aSession({ class_session_id: 'friday', session_date: '2026-01-16' }),
    aSession({ class_session_id: 'saturday', session_date: '2026-01-17' }),
  ]);
});

const show = (
  promotion_eligible: boolean,
  class_session_id: string | null = null,
  isSettled = false,
  isOutdated = false,
) =>
  mount(
    <MoveUpLine
      record={aPlacement({ class_session_id, result: { promotion_eligible } })}
      childName="Ada"
      firstPlacement={false}
      isSettled={isSettled}
      isOutdated={isOutdated}
    />,
  );

test.each([
  ['2026-01-10', 'Next: the 30-second made-up word check.', 'Open the check', []],
  ['2026-01-17', 'Next: send the child to the lead teacher.', 'Open Students', []],
  // Sent for an earlier result, and asked to read again.
  ['2026-01-10', 'Next: the 30-second', 'Open the check', ['FLAG_PROMOTION_WATCH' as const]],
])('after a made-up word check on %s: %s', async (assessed_on, next, link, active_flags) => {
  await getStore().students.put(aChild({ active_flags }));
  await getStore().diagnostics.put(
    aSkillCheck({ assessed_on, purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } }),
  );
  show(true);
  await expect.element(page.getByTestId('result-promotion')).toHaveTextContent(next);
  await expect
    .element(page.getByRole('link', { name: link }))
    .toHaveAttribute('href', '#/students?moveup=child-1');
});

test.each([
  ['friday', 'friday'],
  [null, 'saturday'],
])('after the check the review of the week decides (assessed on: %s)', async (own, review) => {
  await getStore().students.put(aChild({ active_flags: ['FLAG_PROMOTION_WATCH'] }));
  await getStore().diagnostics.put(
    aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: {} } }),
  );
  show(true, own);
  await expect
    .element(page.getByRole('link', { name: 'Open session review' }))
    .toHaveAttribute('href', `#/huddle?session=${review}`);
});

test.each([
  ['REJECTED', [], 'stay for now'],
  ['REASSESS', ['FLAG_PROMOTION_WATCH'], 'check again'],
] as const)(
  'what the lead teacher has decided on the result holds: %s',
  async (decision, active_flags, text) => {
    await getStore().students.put(aChild({ active_flags: [...active_flags] }));
    const { huddle_summary } = anApprovedMove('child-1', 'UGO_A2', '2026-01-17T12:00:00.000Z');
    const [move] = huddle_summary!.promotion_decisions!;
    const decided = { ...move!, decision, assessment_id: 'placement-1' };
    const summary = { ...huddle_summary!, promotion_decisions: [decided] };
    // Weeks later, in a session of another week.
    await getStore().classSessions.put(aSession({ week_number: 4, huddle_summary: summary }));
    show(true);
    await expect.element(page.getByTestId('result-promotion')).toHaveTextContent(text);
    await expect.element(page.getByRole('link')).not.toBeInTheDocument();
  },
);

test.each([
  ['a later placement', null],
  ['a first one above the class', 'B1'],
] as const)('after failed made-up words %s is no reason to move up', async (_, trackBelow) => {
  const group_assigned_at = '2026-01-09T18:00:00.000Z';
  await getStore().students.put(aChild({ current_group: 'UGO_A1', group_assigned_at }));
  if (!trackBelow) {
    const earlier = { assessment_id: 'first', assessed_on: '2026-01-10' };
    await getStore().assessments.put(aPlacement(earlier));
  }
  await getStore().diagnostics.put(
    aSkillCheck({ purpose: 'MOVE_UP_CHECK', parts: { subtest3_blend: { attempted: 6 } } }),
  );
  mount(
    <MoveUpLine
      record={aPlacement({ result: { assigned_level: 'L2', promotion_eligible: true } })}
      childName="Ada"
      firstPlacement={false}
      isSettled={false}
      isOutdated={false}
      trackBelow={trackBelow}
      onTakeLevel={async () => {}}
    />,
  );
  const line = page.getByTestId('result-promotion');
  await expect
    .element(line)
    .toHaveTextContent(/^Watch: check before moving up.*Hold the move-up.*Open the check$/);
});

test.each([
  ['the latest', false],
  ['its first', true],
])(
  'a child whose class is above %s result may be in the wrong one, or had a bad day',
  async (_, firstPlacement) => {
    const child = aChild({ current_group: 'ENYI_C' });
    await getStore().students.put(child);
    const record = aPlacement({ result: { assigned_level: 'L0' } });
    const facts = { childName: 'Ada', firstPlacement, isSettled: false, isOutdated: false };
    const above = trackAbove(child, [record]);
    mount(<MoveUpLine record={record} {...facts} trackAbove={above} />);
    await expect
      .element(page.getByTestId('result-promotion'))
      .toHaveTextContent('This result is below Advanced: does the class fit?');
    await expect
      .element(page.getByRole('link', { name: 'Move to class…' }))
      .toHaveAttribute('href', '#/groups?student=child-1');
    await expect
      .element(page.getByRole('link', { name: 'Skill check' }))
      .toHaveAttribute('href', '#/student/assess?id=child-1');
  },
);

test('after a skill check without a gap the child is placed again, not moved down', async () => {
  const child = aChild({ current_group: 'ODUM_B' });
  const record = aPlacement({ result: { assigned_level: 'L2' } });
  const parts = {
    subtest1_letters: {},
    subtest2_sounds: {},
    subtest3_blend: {},
    '4A': {},
    '4B': {},
  };
  await getStore().students.put(child);
  await getStore().diagnostics.put(
    aSkillCheck({ parts: { ...parts, subtest5_understand: {}, subtest6_grammar: {} } }),
  );
  const facts = { childName: 'Ada', firstPlacement: false, isSettled: false, isOutdated: false };
  mount(<MoveUpLine record={record} {...facts} trackAbove="INT" />);
  await expect
    .element(page.getByRole('link', { name: 'Placement' }))
    .toHaveAttribute('href', '#/assess?student=child-1');
  await expect.element(page.getByRole('link', { name: 'Move to class…' })).not.toBeInTheDocument();
});

test('any other child stays in its level', async () => {
  await getStore().students.put(aChild({ active_flags: ['FLAG_PROMOTION_WATCH'] }));
  show(false);
  await expect.element(page.getByTestId('result-promotion')).toHaveTextContent('Not yet.');
});

test.each([true, false])(
  'a result speaks for no further move once the level was set: %s',
  async isEligible => {
    show(isEligible, null, true);
    await expect.element(page.getByTestId('result-promotion')).toHaveTextContent('Settled');
    await expect.element(page.getByRole('link')).not.toBeInTheDocument();
  },
);

test('a sheet of an older day doesn’t say that the child stays', async () => {
  show(false, null, false, true);
  await expect
    .element(page.getByTestId('result-promotion'))
    .toHaveTextContent('A later result counts now.');
});
