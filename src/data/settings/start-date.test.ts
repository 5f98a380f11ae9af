import { afterEach, expect, test, vi } from 'vitest';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassOnDay,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import type { Store } from '../../store/store.ts';
import { aNote, anAttempt } from '../../testing/assessment/class-notes.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { updateSession } from '../club/update-session.ts';
import { buildBundle } from '../sync/bundles.ts';
import { saveClubSettings } from './club-settings.ts';
import { correctStartDate } from './start-date.ts';

/* The club was made with 5 January as its week 1; it first meets on Saturday 31 January, in "week 4". */

afterEach(() => vi.useRealTimers());

const weeksOf = async (store: Store) => {
  const sessions = await store.classSessions.list();
  const weeks = sessions.map(({ session_date, week_number }) => [session_date, week_number]);
  return Object.fromEntries(weeks.sort());
};
const clubOf = async (store: Store) => (await store.cohorts.list())[0]!;

test('a corrected start date counts the weeks of all records again, on the phones too', async () => {
  vi.setSystemTime('2026-01-31T14:00:00');
  const ended_at = '2026-01-31T12:00:00.000Z';
  const held = sessionOfWeek(4, { 'child-1': 'P' }, { ended_at });
  const records = { students: [aChild()], class_sessions: [held, sessionOfWeek(5)] };
  const laptop = await deviceWith(records, '2026-01-31T13:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-31T13:05:00.000Z');
  const ofDay = { assessed_on: held.session_date, week_number: 4 };
  await laptop.assessments.put(aPlacementRun('L1', ofDay));
  // The phone's own results have not reached the laptop when the date is corrected there.
  await phone.assessments.put(aPlacementRun('L2', { ...ofDay, assessment_id: 'on-phone' }));
  await phone.quizAttempts.put(anAttempt({ answered_on: held.session_date, week_number: 4 }));
  await phone.liveObservations.put(aNote({ session_id: held.class_session_id, week_number: 4 }));
  const waiting = await phone.unexportedCount();

  expect(await correctStartDate('club-1', '2026-02-04', laptop)).toMatch(/^The club has a session/);
  expect((await clubOf(laptop)).start_date).toBe('2026-01-05');
  expect(await correctStartDate('club-1', '2026-01-31', laptop)).toBeNull();
  const corrected = { '2026-01-31': 1, '2026-02-07': 2 };
  expect(await weeksOf(laptop)).toEqual(corrected);

  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  expect(await phone.unexportedCount()).toBe(waiting);
  // A phone that changed the club before it heard of the date does not bring the old one back.
  await merge(laptop, await buildBundle(aClub(), 'ROSTER', null, await deviceWith(records)));
  for (const device of [laptop, phone]) {
    expect(await weeksOf(device)).toEqual(corrected);
    expect((await clubOf(device)).start_date).toBe('2026-01-26');
    const results = await Promise.all([
      device.assessments.list(),
      device.quizAttempts.list(),
      device.liveObservations.list(),
    ]);
    expect(results.flat().map(({ week_number }) => week_number)).not.toContain(4);
  }
});

test('results from a phone that corrected the start date take the weeks of a laptop that has not heard of it', async () => {
  vi.setSystemTime('2026-02-07T14:00:00');
  const known = { students: [aChild()], class_sessions: [sessionOfWeek(4, { 'child-1': 'A' })] };
  const [laptop, phone] = [await deviceWith(known), await deviceWith(known)];
  await phone.classSessions.put(sessionOfWeek(5, { 'child-1': 'A' }));
  await phone.assessments.put(aPlacementRun('L1', { assessed_on: '2026-02-07', week_number: 5 }));
  expect(await correctStartDate('club-1', '2026-01-31', phone)).toBeNull();
  await merge(laptop, await buildBundle(await clubOf(phone), 'RESULTS_SUMMARY', null, phone));
  expect(await weeksOf(laptop)).toEqual({ '2026-01-31': 4, '2026-02-07': 5 });
  expect(await laptop.assessments.list()).toMatchObject([{ week_number: 5 }]);
  expect(await laptop.students.list()).toMatchObject([{ consecutive_absences: 2 }]);
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  expect(await weeksOf(phone)).toEqual({ '2026-01-31': 1, '2026-02-07': 2 });
});

test('a start date that is saved as it was does not undo the correction of another device', async () => {
  const records = { class_sessions: [sessionOfWeek(4)] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records, at('12:30'))];
  await correctStartDate('club-1', '2026-01-31', laptop);
  expect(await correctStartDate('club-1', '2026-01-07', phone)).toBeNull();
  await merge(laptop, await buildBundle(await clubOf(phone), 'FULL', null, phone));
  expect((await clubOf(laptop)).start_date).toBe('2026-01-26');
});

test('a planned session follows the new weeks, but for the lesson that an adult picked', async () => {
  vi.setSystemTime('2026-01-28T10:00:00');
  const made = sessionOfWeek(4);
  const team = aClass();
  const classes = planClasses([team]);
  const facts = { config: aClub().config, sessions: [made] };
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = withSessionLessons(preset, facts, classes, made);
  const key = 'station_split-1@class-1';
  expect(club_plan.lessons?.[key]?.lesson).toBe('L04');

  const planned = { ...made, club_plan };
  const store = await deviceWith({ class_sessions: [planned], teams: [team] });
  await correctStartDate('club-1', '2026-01-31', store);
  const followed = (await store.classSessions.get(made.class_session_id))!;
  expect(followed).toMatchObject({ week_number: 1, mode: 'WEEK1_BASELINE' });
  expect(followed.club_plan?.lessons?.[key]?.lesson).toBe('L01');

  await correctStartDate('club-1', '2026-01-05', store);
  const back = (await store.classSessions.get(made.class_session_id))!;
  expect(back).toMatchObject({ week_number: 4, mode: 'ROUTINE' });
  expect(back.club_plan?.lessons).toEqual(club_plan.lessons);
});

test.each([
  ['a week', '2025-12-29'],
  ['a month', '2025-12-08'],
  ['half a year', '2025-07-07'],
])('after the first day, a start date %s earlier skips no lesson and no story', async (_, date) => {
  vi.setSystemTime('2026-01-12T10:00:00');
  const made = sessionOfWeek(1, { 'child-1': 'P' }, { mode: 'WEEK1_BASELINE' });
  const ended_at = '2026-01-10T12:00:00.000Z';
  const firstDay = { ...made, ended_at, club_plan: planFromPreset('week1_baseline', null) };
  const next = sessionOfWeek(2);
  const team = aClass();
  const facts = { config: aClub().config, sessions: [firstDay, next] };
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = withSessionLessons(preset, facts, planClasses([team]), next);
  const planned = { ...next, club_plan };
  const laptop = await deviceWith({ class_sessions: [firstDay, planned], teams: [team] });
  const phone = await deviceWith({ class_sessions: [made], teams: [team] });
  // The phone has not heard that the day has ended, and its name counts as the later change.
  await updateSession('w1', stored => ({ ...stored, session_name: 'Welcome' }), phone);

  expect(await correctStartDate('club-1', date, laptop)).toBeNull();
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  for (const device of [laptop, phone]) {
    const sessions = await device.classSessions.list();
    const [held, coming] = ['w1', 'w2'].map(
      id => sessions.find(({ class_session_id }) => class_session_id === id)!,
    );
    expect(held!.session_name).toBe('Welcome');
    expect(coming!.week_number).toBeGreaterThan(2);
    expect(coming!.club_plan?.lessons).toEqual(club_plan.lessons);
    const cls = { key: team.team_id, level: team.level };
    const unplanned = { ...coming!, club_plan: undefined };
    const taught = [held!, unplanned].map(day =>
      lessonOfClassOnDay({ ...facts, sessions }, cls, day),
    );
    expect(taught).toEqual(['L01', 'L02'].map(lesson => ({ pack: 'SEASON_A', lesson })));
  }
});

test('planned sessions follow the week in which the course starts, there and back', async () => {
  vi.setSystemTime('2026-01-12T10:00:00');
  const sessions = [2, 3, 4].map(week => sessionOfWeek(week));
  const store = await deviceWith({ class_sessions: sessions, teams: [aClass()] });
  const classes = planClasses([aClass()]);
  const preset = planFromPreset('club_standard_120', 'L02');
  for (const session of sessions) {
    const club_plan = withSessionLessons(
      preset,
      { config: aClub().config, sessions },
      classes,
      session,
    );
    await updateSession(session.class_session_id, stored => ({ ...stored, club_plan }), store);
  }
  const lessonsFrom = async (club_season_start_week: number) => {
    const change = ({ name, config }: Cohort) => ({
      name,
      config: { ...config, club_season_start_week },
    });
    expect(await saveClubSettings('club-1', change, store)).toEqual({});
    const stored = await Promise.all(['w2', 'w3', 'w4'].map(id => store.classSessions.get(id)));
    return stored.map(held => held?.club_plan?.lessons?.['station_split-1@class-1']?.lesson);
  };
  expect(await lessonsFrom(3)).toEqual([undefined, 'L01', 'L02']);
  expect(await lessonsFrom(1)).toEqual(['L02', 'L03', 'L04']);
});

test('a correction leaves what another device has changed in a planned session', async () => {
  const records = { class_sessions: [sessionOfWeek(4)], teams: [aClass()] };
  const laptop = await deviceWith(records, '2026-01-28T10:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-28T11:00:00.000Z');
  const [{ class_session_id: id }] = records.class_sessions as [ClassSession];
  await updateSession(id, stored => ({ ...stored, session_name: 'Market day' }), laptop);
  await correctStartDate('club-1', '2026-01-31', phone);
  await merge(laptop, await buildBundle(await clubOf(phone), 'ROSTER', null, phone));
  const merged = await laptop.classSessions.get(id);
  expect(merged).toMatchObject({
    session_name: 'Market day',
    week_number: 1,
    mode: 'WEEK1_BASELINE',
  });
});

test('a result that is stored while the weeks are counted is not overwritten', async () => {
  const run = aPlacementRun('L1', { status: 'IN_PROGRESS', assessed_on: '2026-01-31' });
  const store = await deviceWith({ students: [aChild()], assessments: [run] });
  const apply = store.applySyncPlan.bind(store);
  store.applySyncPlan = async (...args) => {
    store.applySyncPlan = apply;
    await store.assessments.put({ ...run, status: 'COMPLETED' });
    return apply(...args);
  };
  await correctStartDate('club-1', '2026-01-31', store);
  expect(await store.assessments.list()).toMatchObject([{ status: 'COMPLETED', week_number: 1 }]);
});
