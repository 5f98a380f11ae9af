/*
 * Corrects a child's code in a store with two children, then checks what the club remembers of the
 * old one. A taken code is refused whatever its case.
 */
import { expect, test } from 'vitest';
import { newLearnerCode } from '../../rules/club/children/learner-codes.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { editStudent } from './edit-student.ts';

test('a code that was corrected goes to no other child', async () => {
  const { store, setNow } = await memoryStore();
  const club = await store.cohorts.put(aClub());
  await store.students.putMany([
    aChild({ student_id: 'ada', learner_code: 'ZLM-001' }),
    aChild({ student_id: 'obi', learner_code: 'ZLM-002' }),
  ]);
  setNow('2026-03-01T10:00:00.000Z');
  const give = (learner_code: string) =>
    editStudent('obi', child => ({ ...child, learner_code }), store);
  await expect(give('zlm-001')).rejects.toThrow('Another child already has this code.');
  expect(await give('VRNH-17')).toMatchObject({ learner_code: 'VRNH-17' });

  const after = await store.cohorts.get('club-1');
  // ZLM-002 is not in the list given, yet it is skipped: the club itself remembers that obi had
  // it.
  expect(newLearnerCode(after!, ['ZLM-001', 'VRNH-17'])).toBe('ZLM-003');
  // The clock has moved on to March, but the club is written with `keepStamp`, so its own stamp
  // must not move.
  expect(after?.updated_at).toBe(club.updated_at);
});
