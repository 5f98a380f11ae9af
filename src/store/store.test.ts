import { expect, test } from 'vitest';
import { aChild, aClub, aSession } from '../testing/club.ts';
import { memoryStore } from '../testing/memory-store.ts';

test('a record comes back as it was stored', async () => {
  const { store } = await memoryStore();
  const stored = await store.students.put(aChild());
  expect(await store.students.get('child-1')).toEqual(stored);
  expect(await store.students.query({ cohort_id: 'club-1' })).toEqual([stored]);
});
