/*
 * Locks a mounted shell, moves the clock and unlocks it again, to see which page
 * `useDashboardOnNewDay` leaves open.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { arriveAt } from '../testing/arrive.ts';
import { TEST_PIN } from '../testing/memory-store.ts';
import { effectsDone, mount } from '../testing/mount.tsx';
import { signInAs } from '../testing/sign-in.ts';
import { useDashboardOnNewDay } from './dashboard-on-new-day.ts';
import { router } from './routing/router.ts';
import { session } from './session/session.ts';

function Shell() {
  useDashboardOnNewDay(session.status === 'unlocked');
  return null;
}

test.each([
  ['later that day', '2026-03-07T15:00', null, '/checkin'],
  ['a week later', '2026-03-14T09:00', null, '/'],
  ['a week later, by a link', '2026-03-14T09:00', '/import', '/import'],
] as const)('a window left on a check-in and unlocked %s', async (_, time, link, shown) => {
  onTestFinished(() => void vi.useRealTimers());
  vi.setSystemTime(new Date('2026-03-07T10:00'));
  await signInAs('LEAD_TEACHER');
  const { teacher_id } = session.teacher!;
  await arriveAt('/checkin', { id: 'last' });
  mount(<Shell />);
  await effectsDone();
  // The shell stays mounted while locked, so the hook still knows the day on which `/checkin` was
  // opened.
  await session.lock();
  await effectsDone();
  vi.setSystemTime(new Date(time));
  // The link changes the route before the unlock, so the hook notes the new date for it and finds
  // no difference afterwards. Without a link the noted date is still 7 March.
  if (link) await arriveAt(link);
  await session.unlock(teacher_id, TEST_PIN);
  await effectsDone();
  await expect.poll(() => router.path).toBe(shown);
});
