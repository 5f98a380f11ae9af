import { expect, test } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { trackSlots } from '../../rules/course/calendar/lesson-sets.ts';
import { aClub, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { damageRow } from '../../testing/damage.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadCatchUpWeek } from './catch-up-week.ts';

test('a catch-up group is led by A3, or by A2 where the next session is planned for two', async () => {
  const { store } = await memoryStore();
  const club = aClub();
  const seat = async () => (await loadCatchUpWeek(club, 1, store)).seat;
  const plan = (staff_mode: '2_ADULTS' | '3_ADULTS') => {
    const club_plan = aPlan([aBlock('storytelling')], { staff_mode });
    return store.classSessions.put(aSession({ session_date: localDate(), club_plan }));
  };
  expect(await seat()).toBe('A3');
  await plan('3_ADULTS');
  expect(await seat()).toBe('A3');
  await plan('2_ADULTS');
  expect(await seat()).toBe('A2');

  // The table of sounds, which needs no session, must not fail with them.
  await damageRow(store, 'classSessions');
  const slots = trackSlots(club.config, 1);
  expect(await loadCatchUpWeek(club, 1, store)).toEqual({ slots, seat: 'A3' });
});
