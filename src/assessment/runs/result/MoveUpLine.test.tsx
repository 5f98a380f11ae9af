import { beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { getStore } from '../../../store/store.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aChild, aSession } from '../../../testing/club/club.ts';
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
) =>
  mount(
    <MoveUpLine
      record={aPlacement({ class_session_id, result: { promotion_eligible } })}
      childName="Ada"
      firstPlacement={false}
      isSettled={isSettled}
    />,
  );

test('a child who is ready to move up first does the made-up word check', async () => {
  await getStore().students.put(aChild());
  show(true);
  await expect
    .element(page.getByRole('link', { name: 'Open the check' }))
    .toHaveAttribute('href', '#/students?moveup=child-1');
});

test.each([
  ['friday', 'friday'],
  [null, 'saturday'],
])('after the check the review of the week decides (assessed on: %s)', async (own, review) => {
  await getStore().students.put(aChild({ active_flags: ['FLAG_PROMOTION_WATCH'] }));
  show(true, own);
  await expect
    .element(page.getByRole('link', { name: 'Open session review' }))
    .toHaveAttribute('href', `#/huddle?session=${review}`);
});

test('any other child stays in its level', async () => {
  await getStore().students.put(aChild({ active_flags: ['FLAG_PROMOTION_WATCH'] }));
  show(false);
  await expect.element(page.getByTestId('result-promotion')).toHaveTextContent('Not yet.');
});

test('a result speaks for no further move once the level was set', async () => {
  show(true, null, true);
  await expect.element(page.getByTestId('result-promotion')).toHaveTextContent('Settled');
  await expect.element(page.getByRole('link')).not.toBeInTheDocument();
});
