/*
 * Checks in the browser which season's cards the list shows when the club's classes are behind the
 * calendar.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import { router } from '../../../shell/routing/router.ts';
import { getStore } from '../../../store/store.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { MissionCards } from './MissionCards.tsx';

// The test fixes the date. Without this reset the fixed date would stay for whatever runs next in
// this file.
afterEach(() => {
  vi.useRealTimers();
});

// The class had lesson L09 of season A in week 9 and nothing is recorded between that and week 13.
// The address asks for week 13, yet the first card must still be #1A.
test('a club that missed weeks finds the season that its classes are in', async () => {
  vi.setSystemTime(new Date('2026-03-31T10:00:00'));
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass({ level: 'INT' }));
  await store.students.put(aChild({ team_id: 'class-1', current_group: 'ODUM_B' }));
  const lessons = { 'station_split-1@class-1': { pack: 'SEASON_A', lesson: 'L09' } } as const;
  const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
  const ended_at = `${saturdayOf(9)}T12:00:00.000Z`;
  await store.classSessions.putMany([
    sessionOfWeek(9, { 'child-1': 'P' }, { club_plan, ended_at }),
    sessionOfWeek(13),
  ]);
  router.query = new URLSearchParams({ week: '13' });
  mount(<MissionCards />);
  // The pattern is anchored at both ends, so a longer label that merely contains #1A does not
  // pass.
  await expect.element(page.getByTestId('mission-open').first()).toHaveTextContent(/^#1A$/);
});
