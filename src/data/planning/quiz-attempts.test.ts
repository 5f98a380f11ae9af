/*
 * Runs the scoring functions against a store in memory. The tests follow a score from the call to
 * its stored record, then check what loading makes of groups and rehearsed runs, and that a
 * failure after the save does not reach the caller. The fixtures at the top are shared, so tests
 * spread them into new objects instead of changing them.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { Score } from '../../rules/planning/companion/build-quiz-attempt.ts';
import { aChild, aClass, aClub, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { loadCompanionData, saveQuizAttempt } from './quiz-attempts.ts';

const club = aClub();
const child = aChild({ current_group: 'UGO_A1' });
const taught = aSession({ week_number: 2, attendance_records: marks({ 'child-1': 'P' }) });
const session = aSession({ class_session_id: 'later', week_number: 3, session_date: '2026-01-24' });
/**
 * Without sessions there is no earlier lesson to count from; the first test puts its own in.
 */
const records = { students: [child], teams: [], sessions: [] };
const score: Score = {
  session,
  skill_id: 'PHONEME_s',
  lesson_id: 'G1W2',
  item: null,
  rating: 'NEEDS_SUPPORT',
  tags: [],
  rater_seat: 'T1',
};

/**
 * Stores no session: a test passes or puts those it needs.
 */
async function storeWithChild() {
  const { store } = await memoryStore();
  await store.cohorts.put(club);
  await store.students.put(child);
  return store;
}

test('a score belongs to the day of its session, and knows how long ago the skill was taught', async () => {
  const store = await storeWithChild();
  const ofLastLesson = { ...score, skill_id: 'PHONEME_i' };
  // The expected 7 days run from `taught` to the later session on 2026-01-24.
  const held = { ...records, sessions: [taught, session] };
  const called = await saveQuizAttempt(club, ofLastLesson, child, held, store);
  expect(await store.quizAttempts.list()).toEqual([called]);
  expect(called).toMatchObject({
    source: 'CALL',
    quiz_item_id: null,
    answered_on: '2026-01-24',
    week_number: 3,
    quiz_context: 'REVIEW_7D',
    days_since_last_taught: 7,
  });
  // With no tags given, the tag fields are left out instead of being stored as empty lists.
  expect(Object.keys(called).filter(key => key.endsWith('_tags'))).toEqual([]);

  const item = { quiz_item_id: 'q1', is_transfer_item: true };
  // The E tags and the A tag end up in separate lists, `other` in neither, and E-cd comes out
  // before E-bd although it was given last.
  const tags = ['E-bd', 'A-vw', 'other', 'E-cd'];
  expect(
    await saveQuizAttempt(club, { ...score, item, tags }, child, records, store),
  ).toMatchObject({
    ...item,
    source: 'QUIZ',
    quiz_context: 'SAME_DAY_LEARN',
    exempt_tags: ['A-vw'],
    error_tags: ['E-cd', 'E-bd'],
  });
});

test('a child who moves up on Monday is still scored with its class', async () => {
  const store = await storeWithChild();
  await store.teams.put(aClass({ level: 'B2' }));
  const current_group = 'ODUM_B';
  await store.students.put({ ...child, team_id: 'class-1', current_group });
  const { students } = await loadCompanionData(club.cohort_id, store);
  // The group is worked out from the class on loading, so the stored ODUM_B does not show.
  expect(students).toMatchObject([{ student_id: 'child-1', current_group: 'UGO_A2' }]);
});

test('a session that was rehearsed the days before has not begun', async () => {
  const store = await storeWithChild();
  // Only `Date` is faked, so real timers keep running while the store is awaited.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-01-24T10:00:00.000Z') });
  onTestFinished(() => void vi.useRealTimers());
  // Start of the run, and how many runs are left after loading: two days before the session gives
  // 0, on its day 1.
  for (const [startedAt, runs] of [
    ['2026-01-22T10:00:00.000Z', 0],
    ['2026-01-24T10:00:00.000Z', 1],
  ] as const) {
    const timeline_run = startRun('CLUB_120', startedAt, null);
    await store.classSessions.put({ ...session, timeline_run });
    const { sessions } = await loadCompanionData(club.cohort_id, store);
    expect(sessions.filter(({ timeline_run }) => timeline_run)).toHaveLength(runs);
  }
});

test('a stored score counts as saved when the mastery watch fails after it', async () => {
  const store = await storeWithChild();
  const logged = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  onTestFinished(() => logged.mockRestore());
  // Breaks a read that the watch needs; the put of the score still works.
  vi.spyOn(store, 'queryRecords').mockRejectedValue(new Error('A record is damaged.'));
  const saved = await saveQuizAttempt(club, score, child, records, store);
  expect(await store.quizAttempts.get(saved.attempt_id)).toEqual(saved);
  expect(logged).toHaveBeenCalledOnce();
});
