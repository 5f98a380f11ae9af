/*
 * Checks that the dashboard's sessions keep their lesson plan on a phone only where that phone
 * itself wrote the check-in.
 */
import { expect, test, vi } from 'vitest';
import { getStore } from '../../store/store.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { loadDashboardData } from './dashboard-data.ts';

test.each([
  ['made while it stood in for the laptop', true],
  ['got from the laptop', false],
])('a phone counts the lesson of a checked-in Saturday that it %s', async (_, isOwn) => {
  // Lets any media query match, which makes this device count as a phone.
  vi.spyOn(window, 'matchMedia').mockReturnValue({ matches: true } as MediaQueryList);
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(aChild({ team_id: 'class-1' }));
  const held = sessionOfWeek(2, { 'child-1': 'P' });
  // keepStamp holds on to the given device id, the one thing in which the two cases differ.
  await store.classSessions.put(
    { ...held, updated_by_device: isOwn ? await store.deviceId() : 'laptop' },
    { keepStamp: true },
  );
  const { sessions } = await loadDashboardData(aClub(), false);
  expect(!!sessions[0]!.club_plan).toBe(isOwn);
  vi.restoreAllMocks();
});
