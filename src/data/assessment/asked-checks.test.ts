/*
 * Follows two class notes through loadAskedChecks, one for the buddy queue and one for next week,
 * before and after their session ends. The notes come from the store, while children and sessions
 * are handed in.
 */
import { expect, test } from 'vitest';
import { localDate } from '../../base/dates.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aSession } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadAskedChecks } from './asked-checks.ts';

test('a check put off until next week is asked for only once the session of its note is over', async () => {
  const { store } = await memoryStore();
  const students = [aChild(), aChild({ student_id: 'child-2' })];
  const asked = async (session: ClassSession) => {
    const known = { students, sessions: [session], results: { assessments: [], diagnostics: [] } };
    return [...(await loadAskedChecks('club-1', known, store)).keys()];
  };
  // The loader takes the current date itself, so the session has to be dated today rather than on
  // a fixed day.
  const today = aSession({ session_date: localDate() });
  await store.liveObservations.putMany([
    aNote({}, { trigger: { type: 'TYPE2_EGRA', mode: 'QUEUE_FOR_BUDDY' } }),
    aNote(
      { id: 'put off', student_id: 'child-2' },
      { trigger: { type: 'TYPE2_EGRA', mode: 'QUEUE_NEXT_WEEK' } },
    ),
  ]);
  expect(await asked(today)).toEqual(['child-1']);
  // Ending the session needs no write: the changed copy is passed in directly, and the stored
  // notes stay the same.
  const ended = { ...today, ended_at: new Date().toISOString() };
  expect(await asked(ended)).toEqual(['child-1', 'child-2']);
});
