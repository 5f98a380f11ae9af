import { afterEach, expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { presetBlocks } from '../../rules/course/plan/session-presets.ts';
import { aClub, aSession, marks } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadCatchUpWeek } from './catch-up-week.ts';

afterEach(() => vi.useRealTimers());

test('between two Saturdays a group practises what the last one taught, not what the next one brings', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-01-21T10:00:00') });
  const { store } = await memoryStore();
  const session = (week_number: number, session_date: string, club_plan?: LessonPlan) =>
    aSession({
      class_session_id: session_date,
      session_date,
      week_number,
      club_plan,
      attendance_records: marks(club_plan ? { ada: 'P' } : {}),
    });
  await store.classSessions.putMany([
    session(
      1,
      '2026-01-10',
      aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' }),
    ),
    session(
      2,
      '2026-01-17',
      aPlan([aBlock('station_split')], {
        schema_version: '1.6.0',
        lessons: { 'station_split-1@B1': { pack: 'SEASON_A', lesson: 'L02' } },
      }),
    ),
    session(3, '2026-01-24'),
  ]);
  const { lessons } = await loadCatchUpWeek(aClub(), undefined, store);
  // Only the first day's lesson is known of the others.
  expect(lessons).toEqual({ B1: 'L02', B2: 'L01', INT: 'L01', ADV: 'L01' });

  // What needs no session must not fail with them.
  await damageRow(store, 'classSessions');
  expect(await loadCatchUpWeek(aClub(), undefined, store)).toEqual({
    lessons: { B1: null, B2: null, INT: null, ADV: null },
    seat: 'A3',
    sessionsFailure: expect.stringContaining('damaged'),
  });
});

test('a catch-up group is led by A3, or by A2 where the next session is planned for two', async () => {
  const { store } = await memoryStore();
  const seat = async () => (await loadCatchUpWeek(aClub(), undefined, store)).seat;
  const plan = (staff_mode: '2_ADULTS' | '3_ADULTS') => {
    const club_plan = aPlan([aBlock('storytelling')], { staff_mode });
    return store.classSessions.put(aSession({ session_date: localDate(), club_plan }));
  };
  await plan('3_ADULTS');
  expect(await seat()).toBe('A3');
  await plan('2_ADULTS');
  expect(await seat()).toBe('A2');
});
