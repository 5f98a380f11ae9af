/*
 * Starts and ends sessions through `updateRun` and `finishSession` on a store in memory, and
 * checks what their plans then say. The two tests of a start share `planAfterStart`, which sets
 * the clock, stores the sessions, starts one of them and hands back its stored plan. The tests of
 * an ending call `finishSession` directly, once with a working store and once with two tables that
 * throw.
 */
import { expect, test, vi } from 'vitest';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { updateRun } from './run-writes.ts';
import { finishSession } from './sessions.ts';

/** Starts a session on its day, or on the Saturday of week 4, and gives what is stored of its plan. */
async function planAfterStart(id: string, sessions: ClassSession[], today = saturdayOf(4)) {
  // Without `useFakeTimers` this replaces the date alone; real timers go on, so the store's
  // promises still settle.
  vi.setSystemTime(`${today}T10:00:00`);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass());
  await store.classSessions.putMany(sessions);
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, null, `${today}T10:00:00.000Z`, null);
  const stored = await updateRun(id, session => ({ ...session, timeline_run }), store);
  // Comes before the expectation, so that a failed one leaves no set date behind for the next
  // test.
  vi.useRealTimers();
  // The run must be stored in both tests that use this, whatever becomes of the plan.
  expect(stored?.timeline_run).toMatchObject(timeline_run);
  return stored!.club_plan;
}

test('a Saturday taught from paper counts as taught once it has ended', async () => {
  vi.setSystemTime(`${saturdayOf(4)}T13:00:00`);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass());
  await store.addTeacher({ display_name: 'Chidi', seat: 'T2', roles: ['TEACHER'] }, '246810');
  const sessions = [2, 4].map(week => sessionOfWeek(week, { ada: 'P' }));
  await store.classSessions.putMany(sessions);
  // One after the other, so that week 2 is stored as ended before week 4 is.
  for (const session of sessions) await finishSession(session, 'teacher-1', store);
  vi.useRealTimers();

  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const lessonIn = (week: number) =>
    lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(week))?.lesson;
  // Week 3 has no session, so its L03 is still due in week 4. Week 4 was taught, so week 5 goes on
  // to L04.
  expect([3, 4, 5].map(lessonIn)).toEqual(['L03', 'L03', 'L04']);
  // The two adults are not asked for a third from now on.
  const modes = facts.sessions.map(({ club_plan }) => club_plan?.staff_mode);
  expect(modes).toEqual(['2_ADULTS', '2_ADULTS']);
});

test('a day is ended also when classes and results can’t be read', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.classSessions.put(sessionOfWeek(2, { ada: 'P' }));
  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Bound before the spy takes its place; calling `store.queryRecords` inside the mock would call
  // the mock again.
  const query = store.queryRecords.bind(store);
  vi.spyOn(store, 'queryRecords').mockImplementation((table, where) => {
    if (table === 'teams' || table === 'assessments') throw new Error('Damaged');
    return query(table, where);
  });
  const ended = await finishSession(sessionOfWeek(2), 'teacher-1', store);
  log.mockRestore();
  expect(ended).toMatchObject({ ended_by: 'teacher-1' });
});

test('a look at a later session on the big screen does not fix its lessons', async () => {
  // The date is the Saturday of week 4, and the session started is that of week 5: its run is
  // stored, its plan stays empty.
  expect(await planAfterStart('w5', [sessionOfWeek(4), sessionOfWeek(5)])).toBeUndefined();
});

test('a plan that this version can’t read stays as it is', async () => {
  const club_plan = { schema_version: '9.0.0', blocks: [] } as unknown as LessonPlan;
  expect(await planAfterStart('w4', [sessionOfWeek(4, {}, { club_plan })])).toEqual(club_plan);
});
