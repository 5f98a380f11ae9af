/*
 * Takes one club of two children through a round in a memory store and asks isRoundOpen after each
 * change. The steps build on each other: the windows open the round, results close it child by
 * child, and a failed read comes last.
 */
import { expect, test, vi } from 'vitest';
import { DEFAULT_WAVE_WINDOWS } from '../../rules/assessment/big/assessment-windows.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aChild, aClub, aSession } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { isRoundOpen } from './open-round.ts';

test('a round is open until the last child has had the big assessment', async () => {
  const { store } = await memoryStore();
  const children = [aChild(), aChild({ student_id: 'obi' })];
  const isOpen = (week_number: number) =>
    isRoundOpen(aSession({ week_number }), { students: children }, store);
  const club = aClub();
  await store.cohorts.put(club);
  expect(await isOpen(12)).toBe(false);

  const config = { ...club.config, wave_windows: DEFAULT_WAVE_WINDOWS };
  await store.cohorts.put({ ...club, config });
  expect(await isOpen(11)).toBe(false);
  expect(await isOpen(12)).toBe(true);

  const finish = (student_id: string, week_number: number) =>
    store.assessments.put(
      aBigAssessment('L2', 'MIDLINE', { assessment_id: student_id, student_id, week_number }),
    );
  await finish('child-1', 12);
  // One of two is done: obi is still counted as due, so the count is 1 and the round stays open.
  expect(await isOpen(13)).toBe(true);
  // So short a time before the round, it counts for the round.
  await finish('obi', 10);
  expect(await isOpen(13)).toBe(false);

  // Week 13 was closed a moment ago. Now the read behind loadClubFromWeek fails, and the catch
  // answers true.
  vi.spyOn(store, 'queryFromWeek').mockRejectedValue(new Error('Damaged'));
  expect(await isOpen(13)).toBe(true);
});
