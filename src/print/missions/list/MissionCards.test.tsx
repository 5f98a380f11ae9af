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

afterEach(() => {
  vi.useRealTimers();
});

test('the cards of the next session stand above those of the season', async () => {
  vi.setSystemTime(new Date('2026-01-13T10:00:00'));
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass({ level: 'INT' }));
  await store.students.put(aChild({ team_id: 'class-1', current_group: 'ODUM_B' }));
  await store.classSessions.put(sessionOfWeek(2));
  router.query = new URLSearchParams({ week: '2' });
  mount(<MissionCards />);
  const cards = page.getByTestId('lesson-cards');
  await expect.element(cards).toHaveTextContent('Print for Sat 17 Jan 2026: Card #2A (INT)');
  await expect
    .element(cards.getByRole('link'))
    .toHaveAttribute('href', '#/print/club-cards?card=INT-2A');
  await expect.element(cards).toHaveTextContent(/INT: only one child\. For work in pairs/);
  await expect
    .element(page.getByTestId('mission-copies'))
    .toHaveTextContent(/^Mission cards ×1: 1 Intermediate,/);
});

test('whoever prints cards after a rained-off Saturday hears first that its lessons may come next', async () => {
  vi.setSystemTime(new Date('2026-01-20T10:00:00'));
  await signInAs('TEACHER');
  const store = getStore();
  await store.teams.put(aClass({ level: 'INT' }));
  await store.students.put(aChild({ team_id: 'class-1', current_group: 'ODUM_B' }));
  const lesson = { pack: 'SEASON_A', lesson: 'L02', suggested: true } as const;
  const lessons = { 'station_split-1@class-1': lesson };
  const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
  await store.classSessions.putMany([sessionOfWeek(2, {}, { club_plan }), sessionOfWeek(3)]);
  router.query = new URLSearchParams({ week: '3' });
  mount(<MissionCards />);
  await expect
    .element(page.getByTestId('days-without-check-in'))
    .toHaveTextContent(
      /^Nobody was checked in on Sat 17 Jan 2026.* its lessons then come first\.$/,
    );
});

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
  await expect
    .element(page.getByTestId('lesson-cards'))
    .toHaveTextContent('Print for Sat 4 Apr 2026: Card #10A (INT)');
  await expect.element(page.getByTestId('mission-open').first()).toHaveTextContent(/^#1A$/);
});
