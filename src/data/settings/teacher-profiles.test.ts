import { expect, test } from 'vitest';
import type { Store } from '../../store/store.ts';
import { aSession } from '../../testing/club/club.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../../testing/memory-store.ts';
import {
  addTeacherProfile,
  deleteTeacherProfile,
  updateTeacherProfile,
} from './teacher-profiles.ts';

const demote = (id: string, store: Store) =>
  updateTeacherProfile(id, { display_name: 'Eze', seat: null, roles: ['TEACHER'] }, store);

test.each([
  ['delete', deleteTeacherProfile],
  ['demote', demote],
])('two admins who %s each other in two windows at once leave one admin', async (_, remove) => {
  const { store: first, name } = await memoryStore();
  const ada = first.currentTeacher()!;
  const obi = await addTeacherProfile(
    { display_name: 'Obi', seat: 'T2', roles: ['ADMIN'] },
    TEST_PIN,
    first,
  );
  await addTeacherProfile(
    { display_name: 'Uche', seat: null, roles: ['TEACHER'] },
    TEST_PIN,
    first,
  );
  const second = secondWindow(name);
  await second.unlock(obi.teacher_id, TEST_PIN);

  const outcomes = await Promise.allSettled([
    remove(obi.teacher_id, first),
    remove(ada.teacher_id, second),
  ]);

  expect(outcomes).toMatchObject([
    { status: 'fulfilled' },
    { reason: { message: 'At least one profile on this device must be an admin.' } },
  ]);
  const admins = (await first.listTeachers()).filter(({ roles }) => roles.includes('ADMIN'));
  expect(admins).toMatchObject([{ display_name: 'Ada' }]);
});

test('a deleted adult leaves the sessions to come, not those that have ended', async () => {
  const { store } = await memoryStore();
  const grace = await addTeacherProfile(
    { display_name: 'Grace', seat: null, roles: ['TEACHER'] },
    TEST_PIN,
    store,
  );
  const club_plan = aPlan([], { adults: { T3: grace.teacher_id } });
  await store.classSessions.putMany([
    aSession({ class_session_id: 'past', club_plan, ended_at: '2026-01-17T12:00:00.000Z' }),
    aSession({ class_session_id: 'next', club_plan }),
  ]);
  await deleteTeacherProfile(grace.teacher_id, store);
  const [past, next] = await Promise.all([
    store.classSessions.get('past'),
    store.classSessions.get('next'),
  ]);
  expect(past?.club_plan?.adults).toEqual({ T3: grace.teacher_id });
  expect(next?.club_plan?.adults).toBeUndefined();
  // Other devices take the change over.
  expect(next?.details_at).toBeDefined();
});
