import { afterEach, describe, expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { withoutRun } from '../../rules/club/run/run-changes.ts';
import { stampDetails } from '../../rules/club/sessions/session-changes.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { setBlockLesson } from '../../rules/course/plan/plan-lesson-edits.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { buildRosterBundle } from '../../rules/sync/bundle/build-bundles.ts';
import { incomingLists } from '../../rules/sync/merge/merge-lists.ts';
import { mergeSession } from '../../rules/sync/merge/merge-session.ts';
import { aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { aState } from '../../testing/sync/states.ts';
import { deleteSession } from './delete-session.ts';
import { followTaughtDays, updatePlan, updateRun } from './run-writes.ts';
import { createSession, finishSession } from './sessions.ts';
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
  expect(stored?.timeline_run).toMatchObject(timeline_run);
  return stored!.club_plan;
}

test('a session that nobody planned counts as taught once it runs', async () => {
  const lessonIn = (plan: LessonPlan | undefined) => plan?.lessons?.['station_split-1@class-1'];
  const club_plan = await planAfterStart('w4', [sessionOfWeek(4)]);
  expect(lessonIn(club_plan)).toMatchObject({ pack: 'SEASON_A', lesson: 'L04' });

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
  await store.addTeacher({ display_name: 'Chidi', seat: 'T2', roles: ['TEACHER'] }, '246810');
  const sessions = [2, 4].map(week => sessionOfWeek(week, { ada: 'P' }));
  await store.classSessions.putMany(sessions);
  for (const session of sessions) await finishSession(session, 'teacher-1', store);
  vi.useRealTimers();

  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const lessonIn = (week: number) =>
    lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(week))?.lesson;
  expect([3, 4, 5].map(lessonIn)).toEqual(['L03', 'L03', 'L04']);
  // The two adults are not asked for a third from now on.
  const modes = facts.sessions.map(({ club_plan }) => club_plan?.staff_mode);
  expect(modes).toEqual(['2_ADULTS', '2_ADULTS']);
});

describe('the plan of a later session', () => {
  const GROUPS = 'station_split-1@class-1';
  const withoutMarks = (stored: ClassSession): ClassSession => {
    const text = JSON.stringify(stored.club_plan).replaceAll(',"suggested":true', '');
    return { ...stored, club_plan: JSON.parse(text) };
  };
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
      const fill = (plan: LessonPlan) =>
        withSessionLessons(plan, facts, classes, sessionOfWeek(week));
      const offered = fill(planFromPreset('club_standard_120', null));
      const club_plan = picked
        ? fill(setBlockLesson(offered, GROUPS, { pack: 'SEASON_A', lesson: picked }))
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

  test('still follows a Saturday that is ended late when it was rehearsed the evening before', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    await end(2);
    at('2026-01-30');
    expect(await plan(4)).toBe('L03');
    const rehearse = (stored: ClassSession) => {
      const run = startPlanRunAtSegment(stored.club_plan!, 0, new Date().toISOString(), null);
      return { ...stored, timeline_run: run };
    };
    await updateRun('w4', rehearse, store);
    at(saturdayOf(4));
    await end(3);
    expect(await lessonIn(4)).toBe('L04');
  });

  test('has moved on also when the power goes right after the session was ended', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    await end(2);
    at('2026-01-27');
    expect(await plan(4)).toBe('L03');
    const write = store.write.bind(store);
    let isEnded = false;
    vi.spyOn(store, 'write').mockImplementation(async (ops, options) => {
      if (isEnded) throw new Error('The power is off');
      isEnded = ops.some(op => op.table === 'classSessions' && 'put' in op && op.put.ended_at);
      return write(ops, options);
    });
    await end(3);
    expect(isEnded).toBe(true);
    expect(await lessonIn(4)).toBe('L04');
  });

  test('stays when classes and results can’t be read, and the day is ended all the same', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3);
    at(saturdayOf(2));
    const planned = await plan(3);
    const log = vi.spyOn(console, 'error').mockReturnValue();
    const query = store.queryRecords.bind(store);
    const read = vi.spyOn(store, 'queryRecords').mockImplementation((table, where) => {
      if (table === 'teams' || table === 'assessments') throw new Error('Damaged');
      return query(table, where);
    });
    expect(await end(2)).toMatchObject({ ended_by: 'teacher-1' });
    read.mockRestore();
    log.mockRestore();
    expect(await lessonIn(3)).toBe(planned);
  });

  test('takes the lesson of a planned Saturday that fell out and is deleted', async () => {
    const { store, at, plan, lessonIn } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    expect([await plan(2), await plan(3), await plan(4)]).toEqual(['L02', 'L03', 'L04']);
    at('2026-01-27');
    await deleteSession(sessionOfWeek(3), store);
    expect(await lessonIn(4)).toBe('L03');
  });

  test('of an earlier version, without marks, moves on all the same, but for what was picked', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4, 5, 6);
    at(saturdayOf(2));
    await end(2);
    const planned = [await plan(3), await plan(4), await plan(5, 'L09'), await plan(6)];
    expect(planned).toEqual(['L03', 'L04', 'L09', 'L10']);
    for (const week of [3, 4, 5, 6]) await updateSession(`w${week}`, withoutMarks, store);
    at('2026-01-19');
    await followTaughtDays('club-1', {}, store);
    expect(await Promise.all([3, 4, 5, 6].map(lessonIn))).toEqual(planned);
    at('2026-01-20');
    await deleteSession(sessionOfWeek(3), store);
    expect(await Promise.all([4, 5, 6].map(lessonIn))).toEqual(['L03', 'L09', 'L10']);
  });

  test('doesn’t count on a Saturday that nobody planned, held or deleted', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4);
    await updateSession('w3', session => ({ ...session, attendance_records: [] }), store);
    at(saturdayOf(2));
    await end(2);
    expect(await plan(4)).toBe('L04');
    at('2026-01-26');
    await followTaughtDays('club-1', {}, store);
    expect(await lessonIn(4)).toBe('L03');
  });

  test('follows another lesson for an earlier session, and one made in between', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4, 5);
    at(saturdayOf(2));
    const planned = [await plan(2), await plan(3), await plan(4, 'L09'), await plan(5)];
    expect(planned).toEqual(['L02', 'L03', 'L09', 'L10']);
    const held = (await store.classSessions.get('w2'))!;
    const club_plan = setBlockLesson(held.club_plan!, GROUPS, { pack: 'SEASON_A', lesson: 'L01' });
    await updatePlan('w2', stored => ({ ...stored, club_plan }), true, store);
    expect(await Promise.all([2, 3, 4, 5].map(lessonIn))).toEqual(['L01', 'L02', 'L09', 'L10']);

    await end(2);
    await createSession(aClub(), '2026-01-21', {}, store);
    expect(await Promise.all([2, 3, 4, 5].map(lessonIn))).toEqual(['L01', 'L03', 'L09', 'L10']);
  });

  test.each([
    ['cleared', withoutRun],
    [
      'left alone while the class is in its groups',
      ({ timeline_run, ...session }: ClassSession): ClassSession => ({
        ...session,
        timeline_run: { ...timeline_run!, of_week: false },
      }),
    ],
  ])('keeps the lesson for which the weekly one stands in, until that is %s', async (_, mend) => {
    const { store, at, plan, lessonIn } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    expect([await plan(2), await plan(3), await plan(4)]).toEqual(['L02', 'L03', 'L04']);
    const start = (stored: ClassSession) => ({
      ...stored,
      timeline_run: startRun('BIGSCREEN_90', new Date().toISOString()),
    });
    // Nobody ends the day.
    await updateRun('w2', start, store);
    expect(await Promise.all([2, 3, 4].map(lessonIn))).toEqual(['L02', 'L02', 'L03']);
    await updateRun('w2', mend, store);
    expect(await Promise.all([2, 3, 4].map(lessonIn))).toEqual(['L02', 'L03', 'L04']);
  });

  test('tells the story that an earlier session gives up for a book from the shelf', async () => {
    const { store, at, plan, end } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    await end(2);
    await plan(3);
    await plan(4);
    const storyIn = async (id: string) =>
      (await store.classSessions.get(id))?.club_plan?.lessons?.['storytelling-1@class-1']?.lesson;
    expect([await storyIn('w3'), await storyIn('w4')]).toEqual(['L03', 'L04']);
    const held = (await store.classSessions.get('w3'))!;
    const blocks = held.club_plan!.blocks.map(block =>
      block.block_type === 'storytelling'
        ? { ...block, content: { book: { src: 'LIBRARY' as const, story_id: 'rain' } } }
        : block,
    );
    const club_plan = { ...held.club_plan!, blocks };
    await updatePlan('w3', stored => ({ ...stored, club_plan }), true, store);
    expect(await storyIn('w4')).toBe('L03');
  });

  test.each([
    ['goes on from a session that the phone had not heard of', undefined, 'L04'],
    ['stays as it was picked on a phone', 'L09', 'L09'],
  ] as const)('%s', async (_name, picked, expected) => {
    const [laptop, phone] = [await clubOfWeeks(2, 3, 4), await clubOfWeeks(2, 3, 4)];
    for (const device of [laptop, phone]) {
      device.at(saturdayOf(2));
      await device.end(2);
    }
    laptop.at(saturdayOf(3));
    await laptop.end(3);
    phone.at('2026-01-27');
    expect(await phone.plan(4, picked)).toBe(picked ?? 'L03');

    const before = await laptop.store.classSessions.list();
    const planned = (await phone.store.classSessions.get('w4'))!;
    const sent = await phone.store.classSessions.list();
    // A phone of an earlier version marks nothing.
    for (const put of [planned, withoutMarks(planned)]) {
      await laptop.store.classSessions.put(put, { keepStamp: true });
      await followTaughtDays('club-1', { before, sent }, laptop.store);
      expect(await laptop.lessonIn(4)).toBe(expected);
    }
  });

  test('follows a phone that picks an earlier lesson, also where it renamed the later session', async () => {
    const { store, at, plan, lessonIn, end } = await clubOfWeeks(2, 3, 4);
    at(saturdayOf(2));
    await end(2);
    expect([await plan(3), await plan(4)]).toEqual(['L03', 'L04']);
    const before = await store.classSessions.list();
    await plan(3, 'L06');
    await updateSession('w4', stored => ({ ...stored, session_name: 'Market day' }), store);
    await followTaughtDays('club-1', { before }, store);
    expect([await lessonIn(3), await lessonIn(4)]).toEqual(['L06', 'L07']);
  });

  test('goes on from the last day of the laptop’s list where a phone deletes a session', async () => {
    const laptop = await clubOfWeeks(2, 5, 6);
    laptop.at(saturdayOf(2));
    await laptop.end(2);
    laptop.at('2026-02-06');
    expect([await laptop.plan(5), await laptop.plan(6)]).toEqual(['L03', 'L04']);
    const phone = await clubOfWeeks();
    const state = aState({ class_sessions: await laptop.store.classSessions.list() });
    const list = buildRosterBundle(state, {
      from_device: 'laptop',
      created_at: '2026-02-06T18:00:00.000Z',
    });
    await phone.store.classSessions.putMany(incomingLists(list).class_sessions, {
      keepStamp: true,
    });
    await deleteSession(sessionOfWeek(5), phone.store);
    expect(await phone.lessonIn(6)).toBe('L03');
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

test('a lesson that waited still waits when its Saturday is ended a day late', async () => {
  vi.setSystemTime(`${saturdayOf(4)}T20:00:00`);
  vi.setSystemTime(Date.now() + 86_400_000);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  const teams = ['rivers', 'sunrise'].map(name => aClass({ team_id: name, name }));
  for (const team of teams) await store.teams.put(team);
  const lessons = {
    'station_split-1@rivers': null,
    'station_split-1@sunrise': { pack: 'SEASON_A', lesson: 'L06', waits: true },
  } as const;
  const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
  const session = sessionOfWeek(4, { ada: 'P' }, { club_plan });
  await store.classSessions.put(session);
  await finishSession(session, 'teacher-1', store);
  vi.useRealTimers();
  const [ended] = await store.classSessions.list();
  expect(ended?.ended_at).toBeDefined();
  expect(ended?.club_plan?.lessons?.['station_split-1@sunrise']).toMatchObject({ waits: true });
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
  await followTaughtDays('club-1', { before }, laptop.store);
  vi.useRealTimers();
  const facts = { config: aClub().config, sessions: await laptop.store.classSessions.list() };
  const next = lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(6));
  expect(next?.lesson).toBe('L04');
});

test.each([
  ['that missed a day', 'w4', [2, 3], [2]],
  ['that missed a day and made a session of its own', 'of the phone', [2, 3], [2]],
  ['that knows of a day which the laptop has lost', 'w4', [2], [2, 3]],
])('a phone %s ends one taught from paper: all days count', async (_, id, onLaptop, onPhone) => {
  vi.setSystemTime(`${saturdayOf(4)}T12:00:00`);
  const aDevice = async (weeks: readonly number[], last: string) => {
    const { store } = await memoryStore();
    await store.cohorts.put(aClub());
    await store.teams.put(aClass());
    const today = sessionOfWeek(4, {}, { class_session_id: last });
    await store.classSessions.putMany([...weeks.map(week => sessionOfWeek(week)), today]);
    for (const week of weeks) await finishSession(sessionOfWeek(week), 'teacher-1', store);
    return store;
  };
  const [laptop, phone] = [await aDevice(onLaptop, 'w4'), await aDevice(onPhone, id)];
  const put = await finishSession({ class_session_id: id, cohort_id: 'club-1' }, 't', phone);
  const before = await laptop.classSessions.list();
  await laptop.write([{ table: 'classSessions', put: put! }], { keepStamp: true });
  await followTaughtDays('club-1', { before, sent: [put!] }, laptop);
  vi.useRealTimers();
  const facts = { config: aClub().config, sessions: await laptop.classSessions.list() };
  const next = lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(5));
  expect(next?.lesson).toBe('L05');
});

test('a phone’s own session of the day keeps its plan beside the one that the laptop has run', async () => {
  const today = saturdayOf(4);
  vi.setSystemTime(`${today}T12:00:00`);
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass());
  await store.classSessions.put(sessionOfWeek(4));
  const plan = planFromPreset('club_standard_120', null);
  const timeline_run = startPlanRunAtSegment(plan, null, new Date().toISOString(), null);
  await updateRun('w4', session => ({ ...session, timeline_run }), store);
  const before = await store.classSessions.list();
  const put = sessionOfWeek(
    4,
    { ada: 'P' },
    {
      class_session_id: 'of the phone',
      club_plan: { ...plan, blocks: plan.blocks.slice(1) },
      ended_at: `${today}T11:50:00.000Z`,
    },
  );
  await store.write([{ table: 'classSessions', put }], { keepStamp: true });
  await followTaughtDays('club-1', { before, sent: [put] }, store);
  vi.useRealTimers();
  const kept = await store.classSessions.get('of the phone');
  expect(kept?.club_plan?.blocks).toEqual(put.club_plan?.blocks);
});

test('a look at a later session on the big screen does not fix its lessons', async () => {
  expect(await planAfterStart('w5', [sessionOfWeek(4), sessionOfWeek(5)])).toBeUndefined();
});

test('a plan that this version can’t read stays as it is', async () => {
  const club_plan = { schema_version: '9.0.0', blocks: [] } as unknown as LessonPlan;
  expect(await planAfterStart('w4', [sessionOfWeek(4, {}, { club_plan })])).toEqual(club_plan);
});
