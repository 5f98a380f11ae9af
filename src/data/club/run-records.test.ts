import { expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import type { PlanBlockType } from '../../rules/course/plan/block-types/block-catalogue.ts';
import { aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadRunRecords } from './run-records.ts';

test('a running class stays in view when another device has made a session for the day later', async () => {
  const { store } = await memoryStore();
  const today = { session_date: localDate() };
  const timeline_run = { template: 'CLUB_120', started_at: '', events: [] };
  const shown = async () => (await loadRunRecords('club-1', null, store)).session?.class_session_id;
  const running = { ...today, class_session_id: 'laptop', created_at: '1', timeline_run };
  const spare = { ...today, class_session_id: 'phone', created_at: '2' };
  await store.classSessions.putMany([aSession(running), aSession(spare)]);
  expect(await shown()).toBe('laptop');
  await store.classSessions.put(aSession({ ...running, ended_at: '3' }));
  expect(await shown()).toBe('laptop');
  await store.classSessions.put(aSession({ ...spare, club_plan: aPlan([]) }));
  expect(await shown()).toBe('phone');
});

test('class notes are read only for a plan without time for checks, and the class opens without them', async () => {
  const { store } = await memoryStore();
  const read = store.queryRecords.bind(store);
  vi.spyOn(store, 'queryRecords').mockImplementation((table, ...rest) =>
    table === 'liveObservations' ? Promise.reject(new Error('Damaged')) : read(table, ...rest),
  );
  const failureWith = async (type: PlanBlockType) => {
    const club_plan = aPlan([aBlock(type)]);
    await store.classSessions.put(aSession({ session_date: localDate(), club_plan }));
    return (await loadRunRecords('club-1', null, store)).askedFailure;
  };
  expect(await failureWith('storytelling')).toBe('Damaged');
  expect(await failureWith('one_to_one_tests')).toBeUndefined();
});
