/*
 * These tests check which lesson each track counts as taught and which adult seat leads a catch-up
 * group, midway between two class days. Each one fills an in-memory store with sessions, passes it
 * to loadCatchUpWeek and reads the lessons, the seat or the failure text from the result. The
 * clock has to be fixed first, because the loader takes today from the device.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { presetBlocks } from '../../rules/course/plan/session-presets.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadCatchUpWeek } from './catch-up-week.ts';

beforeEach(() => {
  // Only Date is faked, so real timers still run for the store; 21 January 2026 is a Wednesday.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-01-21T10:00:00') });
});
afterEach(() => void vi.useRealTimers());

test('between two Saturdays a catch-up group practises what the last one taught', async () => {
  const { store } = await memoryStore();
  const firstDay = aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' });
  const lesson = { pack: 'SEASON_A', lesson: 'L02' } as const;
  // The key ends in B1, so the second week's lesson counts for that track alone.
  const lessons = { 'station_split-1@B1': lesson };
  await store.classSessions.putMany([
    sessionOfWeek(1, { ada: 'P' }, { club_plan: firstDay }),
    sessionOfWeek(2, { ada: 'P' }, { club_plan: aPlan([aBlock('station_split')], { lessons }) }),
    sessionOfWeek(3),
  ]);
  // Only the first day's lesson is known of the others.
  const week = await loadCatchUpWeek(aClub(), undefined, store);
  expect(week.lessons).toEqual({ B1: 'L02', B2: 'L01', INT: 'L01', ADV: 'L01' });

  // What needs no session must not fail with them.
  await damageRow(store, 'classSessions');
  // The failed read leads to the catch branch, where empty lists give null for each track and the
  // seat falls back to A3.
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
    return store.classSessions.put(aSession({ session_date: '2026-01-24', club_plan }));
  };
  await plan('3_ADULTS');
  expect(await seat()).toBe('A3');
  await plan('2_ADULTS');
  expect(await seat()).toBe('A2');
});
