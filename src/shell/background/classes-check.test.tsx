/*
 * Follows one page through a week: the check passes, is switched off, fails on a locked session
 * and then succeeds after unlocking. Passing null as the club switches it off, and passing the id
 * again starts it afresh.
 */
import { useSignal } from '@preact/signals';
import { afterEach, expect, test, vi } from 'vitest';
import { getStore } from '../../store/store.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { TEST_PIN } from '../../testing/memory-store.ts';
import { effectsDone, mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { session } from '../session/session.ts';
import { useClassesCheck } from './classes-check.ts';

afterEach(() => vi.useRealTimers());

test('on a laptop that only sleeps, a child who moves up on Monday is in its new class by then', async () => {
  const onDay = (day: string) =>
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T08:00:00Z`) });
  onDay('2026-01-17');
  await signInAs('TEACHER');
  await getStore().teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  let show = (_clubId: string | null) => {};
  const Page = () => {
    const clubId = useSignal<string | null>('club-1');
    show = next => {
      clubId.value = next;
    };
    return useClassesCheck(clubId.value !== null, clubId.value) ? <>Waits</> : <>Ready</>;
  };
  const page = mount(<Page />);
  await expect.poll(() => page.textContent).toBe('Ready');

  // Monday the 19th lies between the two Saturdays, the 17th and the 24th: the move is still to
  // come at the first check and due at the second.
  const group_assigned_at = '2026-01-19T00:00:00.000Z';
  const moving = { current_group: 'UGO_A2', team_id: 'class-1', group_assigned_at } as const;
  await getStore().students.put(aChild(moving));
  show(null);
  onDay('2026-01-24');
  await expect.poll(() => page.textContent).toBe('Ready');
  // Whoever has picked the wrong name locks at once, in the middle of the check.
  const { teacher_id } = session.teacher!;
  const isLogged = vi.spyOn(console, 'error').mockReturnValue();
  await session.lock();
  show('club-1');
  // The failed check is logged once, which also shows that it has ended before the next begins.
  await expect.poll(() => isLogged.mock.calls.length).toBe(1);
  isLogged.mockRestore();
  show(null);
  await session.unlock(teacher_id, TEST_PIN);
  // Lets the effects see the null first; drawn together with the id, it would be no change to
  // them.
  await effectsDone();
  show('club-1');
  await expect
    .poll(async () => (await getStore().students.get('child-1'))!.team_id)
    .toBe('class-2');
  // The earlier failure must not leave the page waiting.
  expect(page.textContent).toBe('Ready');
});
