/*
 * This test changes children in the middle of refreshMasteryWatch, between the loading of the
 * scores and the writing of the watch. A spy on the store's queries makes the change at that
 * moment, and the result must build on the children as they are then stored.
 */
import { expect, test, vi } from 'vitest';
import { JOLLY_GROUPS } from '../../rules/course/words/phonemes.ts';
import { anAttempt } from '../../testing/assessment/class-notes.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { refreshMasteryWatch } from './mastery-watch.ts';

const attemptsOf = (student_id: string) =>
  JOLLY_GROUPS[0]!.map(id =>
    anAttempt({
      attempt_id: `${student_id} ${id}`,
      student_id,
      skill_id: `PHONEME_${id}`,
      quiz_context: 'REVIEW_14D_PLUS',
    }),
  );

test('a child moved or deleted while the scores load keeps its new class or stays deleted', async () => {
  const { store } = await memoryStore();
  const ids = ['moved', 'deleted'];
  await store.students.putMany(
    ids.map(student_id => aChild({ student_id, current_group: 'UGO_A1', team_id: 'old' })),
  );
  await store.quizAttempts.putMany(ids.flatMap(attemptsOf));

  // Bound before the spy takes its place, so the mock can still run the real query.
  const query = store.queryRecords.bind(store);
  const read = vi.spyOn(store, 'queryRecords').mockImplementation(async (...what) => {
    const loaded = await query(...what);
    if (what[0] !== 'quizAttempts') return loaded;
    // Restored before the changes, so they happen once and later queries run undisturbed.
    read.mockRestore();
    const moved = await store.students.get('moved');
    await store.students.put({ ...moved!, team_id: 'new' });
    await store.deleteStudent('deleted', { by_seat: 'T1', by_roles: [] });
    return loaded;
  });

  // The first two lessons have taught group 1.
  const at = '2026-02-14T10:00:00.000Z';
  expect(await refreshMasteryWatch(aClub(), store, '2026-02-14', at)).toEqual(['moved']);
  expect(await store.students.list()).toMatchObject([
    { team_id: 'new', mastery_watch: { jolly_group: 1 }, active_flags: ['FLAG_PROMOTION_WATCH'] },
  ]);
  // The child is on the watch already, so a second run with the same scores changes nobody.
  expect(await refreshMasteryWatch(aClub(), store, '2026-02-14', at)).toEqual([]);
});
