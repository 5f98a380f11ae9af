/*
 * Makes a later session the first day on one device, then exchanges bundles with a second device
 * that still counts the old weeks. Both must end with the same start date, week numbers, plan and
 * results.
 */
import { expect, test } from 'vitest';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { Store } from '../../store/store.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { makeWeekOne } from './first-day.ts';

const clubOf = async (store: Store) => (await store.cohorts.list())[0]!;

test('phones take the first day over with the list, and their results count for its week', async () => {
  const club_plan = planFromPreset('club_standard_120', null);
  const first = sessionOfWeek(4, { 'child-1': 'P' }, { club_plan });
  const records = { students: [aChild()], class_sessions: [first, sessionOfWeek(5)] };
  const laptop = await deviceWith(records, '2026-01-31T09:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-31T09:05:00.000Z');
  // The phone has begun before it hears of it.
  const { session_date: assessed_on } = first;
  // This result is stored under week 4, the old count. After the exchange it must stand in week 1
  // on both devices.
  await phone.assessments.put(aPlacementRun('L2', { assessed_on, week_number: 4 }));

  await makeWeekOne(first.class_session_id, laptop);
  // The results reach the laptop after its weeks have changed, and the list reaches the phone
  // after its result was stored, so each side has to renumber what the other counted differently.
  await merge(laptop, await buildBundle(await clubOf(phone), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  for (const device of [laptop, phone]) {
    expect((await clubOf(device)).start_date).toBe('2026-01-26');
    const [day, next] = await Promise.all(['w4', 'w5'].map(id => device.classSessions.get(id)));
    expect(day).toMatchObject({ week_number: 1, mode: 'WEEK1_BASELINE' });
    expect(day?.club_plan?.preset_id).toBe('week1_baseline');
    // Week 5 moves by the same three weeks as week 4: 4 becomes 1, 5 becomes 2.
    expect(next).toMatchObject({ week_number: 2, mode: 'ROUTINE' });
    expect(await device.assessments.list()).toMatchObject([{ week_number: 1 }]);
  }
});
