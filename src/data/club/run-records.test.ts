import { expect, onTestFinished, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { aChild, aClass, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aPlan } from '../../testing/course/plans.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadRunRecords } from './run-records.ts';

test('a running class stays in view when another device has made a session for the day later', async () => {
  const { store } = await memoryStore();
  const today = { session_date: localDate() };
  const started_at = new Date().toISOString();
  const timeline_run = { template: 'CLUB_120', started_at, events: [] };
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

test('on the Sunday after a move up is approved, who runs the next session finds the child in its new class', async () => {
  const { store } = await memoryStore();
  onTestFinished(() => {
    vi.useRealTimers();
  });
  vi.setSystemTime('2026-01-18T18:00:00');
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', level: 'B2' })]);
  const ada = aChild({
    team_id: 'class-1',
    current_group: 'UGO_A2',
    group_assigned_at: '2026-01-19T00:00:00.000Z',
  });
  await store.students.put(ada);
  await store.classSessions.putMany([sessionOfWeek(2), sessionOfWeek(3)]);
  const classOn = async (id: string) =>
    (await loadRunRecords('club-1', id, store)).students[0]?.team_id;
  expect([await classOn('w2'), await classOn('w3')]).toEqual(['class-1', 'class-2']);
});
