import { afterEach, describe, expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-edits.ts';
import { setBlockLesson } from '../../rules/course/plan/plan-lesson-edits.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { mergeSession } from '../../rules/sync/merge/merge-session.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { followTaughtDays, updateRun } from './run-writes.ts';
import { finishSession } from './sessions.ts';
import { updateSession } from './update-session.ts';

/** Starts a session on its day, or on the Saturday of week 4, and gives what is stored of its plan. */
async function planAfterStart(id: string, sessions: ClassSession[], today = saturdayOf(4)) {
  vi.setSystemTime(`${today}T10:00:00`);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass());
  await store.classSessions.putMany(sessions);
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, null, `${today}T10:00:00.000Z`, null);
  const stored = await updateRun(id, session => ({ ...session, timeline_run }), store);
  vi.useRealTimers();
  expect(stored?.timeline_run).toEqual(timeline_run);
  return stored!.club_plan;
}

test('a session that nobody planned counts as taught once it runs', async () => {
  const lessonIn = (plan: LessonPlan | undefined) => plan?.lessons?.['station_split-1@class-1'];
  const club_plan = await planAfterStart('w4', [sessionOfWeek(4)]);
  expect(lessonIn(club_plan)).toEqual({ pack: 'SEASON_A', lesson: 'L04' });

  const held = sessionOfWeek(4, {}, { ...(club_plan && { club_plan }) });
  const sunday = { class_session_id: 'sunday', session_date: '2026-02-01' };
  const sessions = [held, sessionOfWeek(4, {}, sunday)];
  const next = await planAfterStart('sunday', sessions, sunday.session_date);
  expect(lessonIn(next)?.lesson).toBe('L05');
});

test('a Saturday taught from paper counts as taught once it has ended', async () => {
  vi.setSystemTime(`${saturdayOf(4)}T13:00:00`);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass());
  const sessions = [2, 4].map(week => sessionOfWeek(week, { ada: 'P' }));
  await store.classSessions.putMany(sessions);
  for (const session of sessions) await finishSession(session, 'teacher-1', store);
  vi.useRealTimers();

  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const lessonIn = (week: number) =>
    lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(week))?.lesson;
  expect([3, 4, 5].map(lessonIn)).toEqual(['L03', 'L03', 'L04']);
});

describe('the plan of a later session', () => {
  const GROUPS = 'station_split-1@class-1';
  const clubOfWeeks = async (...weeks: number[]) => {
    const { store, setNow } = await memoryStore();
    await store.cohorts.put(aClub());
    await store.teams.put(aClass());
    await store.classSessions.putMany(weeks.map(week => sessionOfWeek(week, { ada: 'P' })));
    const at = (day: string) => {
      vi.setSystemTime(`${day}T18:00:00`);
      setNow(new Date().toISOString());
    };
    const lessonIn = async (week: number) =>
      (await store.classSessions.get(`w${week}`))?.club_plan?.lessons?.[GROUPS]?.lesson;
    /** Stores what the Schedule Builder offers on that day, and gives the class's lesson. */
    const plan = async (week: number, picked?: LessonId) => {
      const sessions = await store.classSessions.list();
      const classes = planClasses([aClass()]);
      const facts = withComingLessons({ config: aClub().config, sessions }, classes, localDate());
      const preset = planFromPreset('club_standard_120', null);
      const offered = withSessionLessons(preset, facts, classes, sessionOfWeek(week));
      const club_plan = picked
        ? setBlockLesson(offered, GROUPS, { pack: 'SEASON_A', lesson: picked })
        : offered;
      await updateSession(`w${week}`, stored => ({ ...stored, club_plan }), store);
      return lessonIn(week);
    };
    const end = (week: number) => finishSession(sessionOfWeek(week), 'teacher-1', store);
    return { store, at, plan, lessonIn, end };
  };
  afterEach(() => {
    vi.useRealTimers();
  });

  test('goes on from a Saturday that is ended only after it was planned', async () => {
    const { at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4, 5, 6);
    at(saturdayOf(2));
    await end(2);
    at('2026-01-27');
    expect([await plan(4), await plan(5, 'L02'), await plan(6)]).toEqual(['L03', 'L02', 'L03']);
    await end(3);
    expect(await Promise.all([3, 4, 5, 6].map(lessonIn))).toEqual(['L03', 'L04', 'L02', 'L03']);
  });

  test('takes the lesson of a planned Saturday that fell out and is deleted', async () => {
    const { store, at, plan, lessonIn } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    expect([await plan(2), await plan(3), await plan(4)]).toEqual(['L02', 'L03', 'L04']);
    at('2026-01-27');
    await deleteSession(sessionOfWeek(3), store);
    expect(await lessonIn(4)).toBe('L03');
  });

  test('stays where a phone deletes the only earlier session that it has heard of', async () => {
    const laptop = await clubOfWeeks(2, 5, 6);
    laptop.at(saturdayOf(2));
    await laptop.end(2);
    laptop.at('2026-02-06');
    expect([await laptop.plan(5), await laptop.plan(6)]).toEqual(['L03', 'L04']);
    const phone = await clubOfWeeks();
    const listed = (await laptop.store.classSessions.list()).filter(day => day.week_number > 2);
    await phone.store.classSessions.putMany(listed, { keepStamp: true });
    await deleteSession(sessionOfWeek(5), phone.store);
    expect(await phone.lessonIn(6)).toBe('L04');
  });

  test('moves on by itself, which gives way to a plan made on a phone before that', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    await end(2);
    at('2026-01-27');
    expect(await plan(4)).toBe('L03');
    const planned = (await store.classSessions.get('w4'))!;
    at('2026-01-28');
    const club_plan = setBlockLesson(planned.club_plan!, GROUPS, null);
    const now = new Date().toISOString();
    const onPhone = stampDetails(planned, { ...planned, club_plan, updated_at: now }, now);
    at('2026-01-29');
    await end(3);
    expect(await lessonIn(4)).toBe('L04');
    const here = (await store.classSessions.get('w4'))!;
    expect(mergeSession(here, onPhone).club_plan).toEqual(club_plan);
    expect(mergeSession(planned, here).club_plan).toEqual(here.club_plan);
  });

  test('lets a class made after a Saturday that is ended late go on beside the others', async () => {
    const { store, at, plan, end } = await clubOfWeeks(2, 3, 4, 5);
    for (const week of [2, 4]) {
      at(saturdayOf(week));
      await end(week);
    }
    at('2026-02-03');
    await store.teams.put(aClass({ team_id: 'new', created_at: '2026-02-02T08:00:00.000Z' }));
    await end(3);
    expect(await plan(5)).toBe('L04');
    const facts = { config: aClub().config, sessions: await store.classSessions.list() };
    const ofNew = lessonOfClassOnDay(facts, { key: 'new', level: 'B1' }, sessionOfWeek(6));
    expect(ofNew?.lesson).toBe('L05');
  });
});

test('what the big screen taught stays when a phone that has heard of no earlier session ends the day', async () => {
  const today = saturdayOf(5);
  vi.setSystemTime(`${today}T10:00:00`);
  const aDevice = async (weeks: number[]) => {
    const { store, setNow } = await memoryStore({ now: new Date().toISOString() });
    await store.cohorts.put(aClub());
    await store.teams.put(aClass());
    await store.classSessions.putMany(weeks.map(week => sessionOfWeek(week, { ada: 'P' })));
    return { store, setNow };
  };
  const [laptop, phone] = [await aDevice([2, 5]), await aDevice([5])];
  await finishSession(sessionOfWeek(2), 'teacher-1', laptop.store);
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, null, new Date().toISOString(), null);
  const shown = await updateRun('w5', day => ({ ...day, timeline_run }), laptop.store);
  phone.setNow(`${today}T12:00:00.000Z`);
  const ended = await finishSession(sessionOfWeek(5), 'teacher-1', phone.store);

  const before = await laptop.store.classSessions.list();
  const put = mergeSession(shown!, ended!);
  await laptop.store.write([{ table: 'classSessions', put }], { keepStamp: true });
  await followTaughtDays('club-1', before, laptop.store);
  vi.useRealTimers();
  const facts = { config: aClub().config, sessions: await laptop.store.classSessions.list() };
  const next = lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(6));
  expect(next?.lesson).toBe('L04');
});

test('a look at a later session on the big screen does not fix its lessons', async () => {
  expect(await planAfterStart('w5', [sessionOfWeek(4), sessionOfWeek(5)])).toBeUndefined();
});

test('a plan that this version can’t read stays as it is', async () => {
  const club_plan = { schema_version: '9.0.0', blocks: [] } as unknown as LessonPlan;
  expect(await planAfterStart('w4', [sessionOfWeek(4, {}, { club_plan })])).toEqual(club_plan);
});
