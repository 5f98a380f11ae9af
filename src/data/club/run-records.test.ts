import { expect, test } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { aSession } from '../../testing/club/club.ts';
import { aPlan } from '../../testing/course/plans.ts';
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
