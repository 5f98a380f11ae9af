import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { router } from '../../../shell/routing/router.ts';
import { getStore } from '../../../store/store.ts';
import { aChild, aClass } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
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
  await expect
    .element(page.getByTestId('mission-copies'))
    .toHaveTextContent(/^Mission cards ×1: 1 Intermediate,/);
});
