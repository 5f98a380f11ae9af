import { expect, test } from 'vitest';
import { aChild } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { ensureTeams } from './teams.ts';

test('a club’s first classes are written once and keep the stamps that every device gives them', async () => {
  const { store } = await memoryStore();
  const child = await store.students.put(aChild({ current_group: 'UGO_A1' }));
  expect(await ensureTeams('club-1', store)).toBe(true);
  expect(await store.teams.list()).toMatchObject([
    { team_id: 'team-b1-club-1', updated_by_device: 'auto-teams' },
  ]);
  expect(await store.students.get('child-1')).toEqual({ ...child, team_id: 'team-b1-club-1' });
  expect(await ensureTeams('club-1', store)).toBe(false);
});

test('a child that another window deletes while the classes are checked stays deleted', async () => {
  const { store } = await memoryStore();
  await store.students.put(aChild({ current_group: 'UGO_A1' }));
  const { check } = await store.inTurn(async () => {
    const check = ensureTeams('club-1', store);
    await store.students.delete('child-1');
    return { check };
  });
  await check;
  expect(await store.students.list()).toEqual([]);
});
