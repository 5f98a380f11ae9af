import { expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { seatedAdults } from '../../rules/club/sessions/session-adults.ts';
import { seatAdults } from '../../rules/club/sessions/session-strip.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { Store } from '../../store/store.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../../testing/memory-store.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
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

test('a seat given in one window stays when another window changes the name', async () => {
  const { store: first, name } = await memoryStore();
  const { teacher_id } = first.currentTeacher()!;
  const second = secondWindow(name);
  await second.unlock(teacher_id, TEST_PIN);
  await updateTeacherProfile(teacher_id, { seat: 'T3' }, first);
  await updateTeacherProfile(teacher_id, { display_name: 'Adaeze' }, second);
  expect(await first.listTeachers()).toMatchObject([{ display_name: 'Adaeze', seat: 'T3' }]);
});

test('a deleted adult leaves the sessions to come, not those that have been', async () => {
  const { store } = await memoryStore();
  const grace = await addTeacherProfile(
    { display_name: 'Grace', seat: null, roles: ['TEACHER'] },
    TEST_PIN,
    store,
  );
  const club_plan = aPlan([], { adults: { T3: grace.teacher_id } });
  await store.classSessions.putMany([
    aSession({ class_session_id: 'ended', club_plan, ended_at: '2026-01-17T12:00:00.000Z' }),
    aSession({ class_session_id: 'never ended', club_plan }),
    aSession({ class_session_id: 'next', session_date: localDate(), club_plan }),
  ]);
  await deleteTeacherProfile(grace.teacher_id, store);
  const [ended, left, next] = await Promise.all(
    ['ended', 'never ended', 'next'].map(id => store.classSessions.get(id)),
  );
  expect(ended?.club_plan?.adults).toEqual({ T3: grace.teacher_id });
  expect(left?.club_plan?.adults).toEqual({ T3: grace.teacher_id });
  expect(next?.club_plan?.adults).toBeUndefined();
  // Other devices take the change over.
  expect(next?.details_at).toBeDefined();
});

test('after a restore a deleted adult’s seat goes to the next, but not on a laptop that was not lost', async () => {
  const give = (display_name: string, store: Store) =>
    addTeacherProfile({ display_name, seat: 'T2', roles: ['TEACHER'] }, TEST_PIN, store);
  const { store: old } = await memoryStore();
  const club = await old.cohorts.put(aClub());
  const { teacher_id } = old.currentTeacher()!;
  const { teacher_roles } = aSession();
  const T1 = { ...teacher_roles.T1, teacher_id };
  await old.classSessions.put(
    aSession({ session_date: localDate(), teacher_roles: { ...teacher_roles, T1 } }),
  );
  await give('Chidi', old);

  const { store: restored } = await memoryStore();
  await merge(restored, await buildBundle(club, 'FULL', null, old));
  await restored.updateDevice({ restored_club: club.cohort_id });
  const chidi = await give('Chidi', restored);
  await deleteTeacherProfile(chidi.teacher_id, restored);
  const namesOn = async (store: Store) => {
    const [session] = await store.classSessions.list();
    const teachers = await store.listTeachersForLogin();
    return seatAdults(session!, teachers).map(({ name }) => name);
  };
  expect(await namesOn(restored)).toEqual(['Ada', null, null]);
  await give('Ngozi', restored);
  expect(await namesOn(restored)).toEqual(['Ada', 'Ngozi', null]);

  await merge(old, await buildBundle(club, 'FULL', null, restored));
  expect(await namesOn(old)).toEqual(['Ada', 'Chidi', null]);
});

test('a third adult has a part in a session that was planned before they had a profile', async () => {
  const { store } = await memoryStore();
  const session_date = localDate();
  const club_plan = { ...aPlan([]), staff_mode: '2_ADULTS' as const };
  // Nobody could be A3 when it was said that A3 isn't here.
  const away = { ...club_plan, adults: { T3: null } };
  const running = { ...planFromPreset('week1_baseline', null), staff_mode: '2_ADULTS' as const };
  const timeline_run = startPlanRunAtSegment(running, 1, new Date().toISOString(), 'T1');
  await store.classSessions.putMany([
    aSession({ class_session_id: 'next', session_date, club_plan }),
    aSession({ class_session_id: 'without A3', session_date, club_plan: away }),
    aSession({ class_session_id: 'running', session_date, club_plan: running, timeline_run }),
  ]);
  const add = (display_name: string, seat: 'T2' | 'T3') =>
    addTeacherProfile({ display_name, seat, roles: ['TEACHER'] }, TEST_PIN, store);
  const modeOf = async (id: string) => (await store.classSessions.get(id))?.club_plan?.staff_mode;
  await add('Obi', 'T2');
  expect(await modeOf('next')).toBe('2_ADULTS');
  const uche = await add('Uche', 'T3');
  expect([await modeOf('next'), await modeOf('without A3')]).toEqual(['3_ADULTS', '3_ADULTS']);
  const underWay = (await store.classSessions.get('running'))?.timeline_run;
  expect(underWay).toMatchObject({ pacing: { staff_mode: '3_ADULTS' } });
  // By the name a phone knows who is A3.
  const named = async () => (await store.classSessions.get('next'))?.adult_names;
  const { teacher_id } = uche;
  expect(await named()).toContainEqual({ teacher_id, name: 'Uche' });
  await updateTeacherProfile(teacher_id, { display_name: 'Uchenna' }, store);
  expect(await named()).toContainEqual({ teacher_id, name: 'Uchenna' });
});

test.each([
  ['who had to say so of both seats', { T2: null, T3: null }],
  ['who was asked for A2 alone', { T2: null }],
])('a second adult has a part in a session that was planned by one %s', async (_, adults) => {
  const { store } = await memoryStore();
  const club_plan = aPlan([], { staff_mode: '2_ADULTS', adults });
  await store.classSessions.put(aSession({ session_date: localDate(), club_plan }));
  const obi = await addTeacherProfile(
    { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] },
    TEST_PIN,
    store,
  );
  const [session] = await store.classSessions.list();
  const teachers = await store.listTeachersForLogin();
  expect(session!.club_plan!.staff_mode).toBe('2_ADULTS');
  expect(seatedAdults(session!.club_plan!, session!, teachers)).toMatchObject({
    T2: obi.teacher_id,
    T3: null,
  });
});

test('an adult is added and deleted although a session can’t be read', async () => {
  const { store } = await memoryStore();
  await store.classSessions.put(aSession());
  await damageRow(store, 'classSessions');
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const obi = await addTeacherProfile(
    { display_name: 'Obi', seat: 'T2', roles: ['TEACHER'] },
    TEST_PIN,
    store,
  );
  await deleteTeacherProfile(obi.teacher_id, store);
  expect(await store.listTeachers()).toMatchObject([{ display_name: 'Ada' }]);
  expect(log).toHaveBeenCalledTimes(2);
  log.mockRestore();
});

test('the only adult takes the sessions to come along into another seat, or out of it', async () => {
  const { store } = await memoryStore();
  const [ada] = await store.listTeachers();
  const { teacher_id } = ada!;
  const { teacher_roles } = aSession();
  await store.classSessions.put(
    aSession({
      session_date: localDate(),
      teacher_roles: { ...teacher_roles, T1: { ...teacher_roles.T1, teacher_id } },
    }),
  );
  await updateTeacherProfile(teacher_id, { ...ada!, seat: 'T2' }, store);
  const seated = async () =>
    Object.values((await store.classSessions.list())[0]!.teacher_roles).map(
      role => role.teacher_id,
    );
  expect(await seated()).toEqual([null, teacher_id, null]);
  await updateTeacherProfile(teacher_id, { ...ada!, seat: null }, store);
  expect(await seated()).toEqual([null, null, null]);
});
