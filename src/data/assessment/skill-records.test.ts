/*
 * Checks that loading a child's skill records filters by child and by club at once.
 */
import { expect, test } from 'vitest';
import { aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadChildSkillRecords } from './skill-records.ts';

test('only the child’s own records of the club are loaded', async () => {
  const { store } = await memoryStore();
  const link = { cohort_id: 'club-1', week_number: 2, issued_at: '2026-01-17T10:00:00.000Z' };
  // Each of the last two differs from the first in one field, the child or the club, so a query
  // that dropped either condition would let one through.
  await store.diagnostics.putMany([
    aSkillCheck({ id: 'hers' }),
    aSkillCheck({ id: 'his', student_id: 'child-2' }),
    aSkillCheck({ id: 'elsewhere', cohort_id: 'club-2' }),
  ]);
  await store.homeLinks.put({ ...link, id: 'link-1', student_id: 'child-1', ref: 'C01' });

  const records = await loadChildSkillRecords(store, 'club-1', 'child-1');
  expect(records.diagnostics.map(({ id }) => id)).toEqual(['hers']);
  expect(records.home_links.map(({ ref }) => ref)).toEqual(['C01']);
  // A table without records gives an empty list, not undefined.
  expect(records.next_step_plans).toEqual([]);
});
