/*
 * Checks how the catch-up flag follows the session queues and the results, and that a child's
 * order of forms is kept. Most cases start from clubAfterSession, where two children were queued
 * in week 5 and one of them has a placement from week 6. The refresh at the end of a session can
 * add and clear flags, while opening the assessments can just clear them.
 */
import { expect, test, vi } from 'vitest';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aChild, aSession } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { clearAbsentCatchUpFlags, loadQueueData, refreshAbsentCatchUp } from './queue-data.ts';
import { saveWaveFormSequence } from './wave-form-sequence.ts';

const missed = aChild({ student_id: 'missed', learner_code: 'ZLM-001' });
/**
 * Has a second flag as well, to show that clearing the catch-up flag leaves the others in place.
 */
const assessed = aChild({
  student_id: 'assessed',
  learner_code: 'ZLM-002',
  active_flags: ['FLAG_PROMOTION_WATCH', 'FLAG_ABSENT_CATCHUP'],
});

async function clubAfterSession() {
  const { store } = await memoryStore();
  await store.students.putMany([missed, assessed]);
  await store.classSessions.put(
    aSession({ week_number: 5, scheduled_assessment_queue: ['missed', 'assessed'] }),
  );
  await store.assessments.put(aPlacement({ student_id: 'assessed', week_number: 6 }));
  return store;
}

test('the end of a session marks who was missed and clears who was assessed since', async () => {
  const store = await clubAfterSession();
  expect(await refreshAbsentCatchUp('club-1', 'session-1', store)).toEqual({
    added: 1,
    cleared: 1,
  });
  expect((await store.students.get('missed'))?.active_flags).toEqual(['FLAG_ABSENT_CATCHUP']);
  expect((await store.students.get('assessed'))?.active_flags).toEqual(['FLAG_PROMOTION_WATCH']);
  // A second run finds the stored flags as they should be, so it has nothing to change and both
  // counts are 0.
  expect(await refreshAbsentCatchUp('club-1', 'session-1', store)).toEqual({
    added: 0,
    cleared: 0,
  });
});

test('a session that is ended during the next one marks nobody who waits in that one', async () => {
  const store = await clubAfterSession();
  const today = { class_session_id: 'today', week_number: 7, session_date: '2026-02-21' };
  await store.classSessions.put(aSession({ ...today, scheduled_assessment_queue: ['assessed'] }));
  expect(await refreshAbsentCatchUp('club-1', 'session-1', store)).toEqual({
    added: 1,
    cleared: 1,
  });
  // Now today's own session ends. The placement of week 6 is older than this queue of week 7, so
  // the child who was cleared above is marked again.
  expect(await refreshAbsentCatchUp('club-1', 'today', store)).toEqual({ added: 1, cleared: 0 });
});

test('opening the assessments only clears the mark', async () => {
  const store = await clubAfterSession();
  // Only children who have the flag are handed on, so the missed one isn't looked at and gets no
  // mark, though the queue would give it one.
  expect(await clearAbsentCatchUpFlags('club-1', store)).toBe(1);
  expect((await store.students.get('missed'))?.active_flags).toEqual([]);
});

test('while nobody is marked, opening the assessments reads no results for it', async () => {
  const { store } = await memoryStore();
  await store.students.put(missed);
  const read = vi.spyOn(store, 'queryRecords');
  expect(await clearAbsentCatchUpFlags('club-1', store)).toBe(0);
  expect(read.mock.calls.map(([table]) => table)).not.toContain('assessments');
});

test('a child changed or deleted while the club was loading stays as it is now', async () => {
  const store = await clubAfterSession();
  // Bound before the spy takes the method's place, so the mock can still do the real read.
  const query = store.queryRecords.bind(store);
  const read = vi.spyOn(store, 'queryRecords').mockImplementation(async (...what) => {
    const loaded = await query(...what);
    if (what[0] !== 'assessments') return loaded;
    // Restored at once, so the change below happens a single time, after the results are read and
    // before the flags are written.
    read.mockRestore();
    await store.students.put({ ...missed, display_name: 'Adaeze', current_group: 'ODUM_B' });
    await store.deleteStudent('assessed', { by_seat: 'T1', by_roles: ['ADMIN'] });
    return loaded;
  });
  // The deleted child is gone when the children are read again. It is skipped, not written back,
  // and so not counted as cleared.
  expect(await refreshAbsentCatchUp('club-1', 'session-1', store)).toEqual({
    added: 1,
    cleared: 0,
  });
  expect(await store.students.get('missed')).toMatchObject({
    display_name: 'Adaeze',
    current_group: 'ODUM_B',
    active_flags: ['FLAG_ABSENT_CATCHUP'],
  });
  const { students } = await loadQueueData('club-1', store);
  expect(students.map(child => child.student_id)).toEqual(['missed']);
});

test("a child's order of forms is stored once", async () => {
  const store = await clubAfterSession();
  await saveWaveFormSequence('missed', ['WAVE_B', 'WAVE_C', 'WAVE_A'], store);
  await saveWaveFormSequence('missed', ['WAVE_A', 'WAVE_B', 'WAVE_C'], store);
  await saveWaveFormSequence('nobody', ['WAVE_A', 'WAVE_B', 'WAVE_C'], store);
  const stored = (await store.students.list()).map(child => child.wave_form_sequence?.[0]);
  // The first order stays, and the second call changes nothing. Two entries, not three, show that
  // no child was made for the unknown id; sort puts undefined last.
  expect([...stored].sort()).toEqual(['WAVE_B', undefined]);
});
