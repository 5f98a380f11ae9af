/*
 * Loads the run of two sessions on one Sunday and compares the class that the same child has in
 * each, as `loadRunRecords` works it out for the session's day.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { aChild, aClass } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadRunRecords } from './run-records.ts';

test('on the Sunday after its move up a child is in its new class for the next session', async () => {
  const { store } = await memoryStore();
  onTestFinished(() => {
    vi.useRealTimers();
  });
  // The move is dated Monday the 19th, so on this Sunday it still lies ahead. Ada's own record
  // names `class-1` throughout.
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
