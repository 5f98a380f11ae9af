/*
 * Runs profile changes against a store in memory. One test lets two windows on the same store
 * remove each other's admin at the same moment, by deletion and by demotion, and expects the later
 * change to be refused. The other expects a stored session to stay as it is while a profile it
 * names is changed and deleted.
 */
import { expect, test } from 'vitest';
import { localDate } from '../../base/dates.ts';
import type { TeacherProfile } from '../../store/profiles.ts';
import type { Store } from '../../store/store.ts';
import { aSession } from '../../testing/club/club.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../../testing/memory-store.ts';
import {
  addTeacherProfile,
  deleteTeacherProfile,
  updateTeacherProfile,
} from './teacher-profiles.ts';

/**
 * Takes the same arguments as `deleteTeacherProfile`, so that one test body can run both.
 */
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
  // Not an admin: with Ada and Obi both gone a profile would remain, but no admin.
  await addTeacherProfile(
    { display_name: 'Uche', seat: null, roles: ['TEACHER'] },
    TEST_PIN,
    first,
  );
  const second = secondWindow(name);
  await second.unlock(obi.teacher_id, TEST_PIN);

  // Neither call waits for the other, and `allSettled` keeps the refusal as a result instead of
  // throwing it.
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

test('a profile that is stored or deleted changes no session', async () => {
  const { store } = await memoryStore();
  const obi: TeacherProfile = { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] };
  const { teacher_id } = await addTeacherProfile(obi, TEST_PIN, store);
  // The plan names the profile in seat T2; below, the profile moves to T3 and is then deleted.
  const club_plan = aPlan([], { adults: { T2: teacher_id } });
  await store.classSessions.put(aSession({ session_date: localDate(), club_plan }));
  const before = await store.classSessions.list();
  await updateTeacherProfile(teacher_id, { ...obi, display_name: 'Obinna', seat: 'T3' }, store);
  await deleteTeacherProfile(teacher_id, store);
  expect(await store.classSessions.list()).toEqual(before);
});
