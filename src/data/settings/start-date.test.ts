/*
 * Checks how correctStartDate counts the weeks of stored records again, and how the result
 * survives merges between devices. Most tests build one or two stores with deviceWith, correct the
 * date on one, carry bundles across with buildBundle and merge, and compare week numbers on both
 * sides. The later tests turn to planned sessions, whose mode and lesson follow the week, and to
 * writes that happen at the same time.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { lessonOfClassOnDay, withComingLessons } from '../../rules/club/classes/session-lessons.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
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

/**
 * Gives the week number of each session under its date. The sessions within a store here fall on
 * different days, so none hides another.
 */
const weeksOf = async (store: Store) => {
  const sessions = await store.classSessions.list();
  const weeks = sessions.map(({ session_date, week_number }) => [session_date, week_number]);
  return Object.fromEntries(weeks.sort());
};
/**
 * These stores hold a single club, so the first is the one meant.
 */
const clubOf = async (store: Store) => (await store.cohorts.list())[0]!;

test('a corrected start date counts the weeks of all records again, on the phones too', async () => {
  vi.setSystemTime('2026-01-31T14:00:00');
  const ended_at = '2026-01-31T12:00:00.000Z';
  // One session has been held and has ended, the other is still to come on 7 February: the
  // correction has to count both again.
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
  // Taken before the merges, to compare with the count after them.
  const waiting = await phone.unexportedCount();

  // Refused, because the session of 31 January would fall before the first week. The message comes
  // back as text and the stored date stays.
  expect(await correctStartDate('club-1', '2026-02-04', laptop)).toMatch(/^The club has a session/);
  expect((await clubOf(laptop)).start_date).toBe('2026-01-05');
  // Null means accepted. 31 January is a Saturday, and the date stored is the Monday of its week,
  // 26 January. So the session of that day moves from week 4 to 1, and that of 7 February from 5
  // to 2.
  expect(await correctStartDate('club-1', '2026-01-31', laptop)).toBeNull();
  const corrected = { '2026-01-31': 1, '2026-02-07': 2 };
  expect(await weeksOf(laptop)).toEqual(corrected);

  // The phone's bundle still carries the old start date and results of week 4, so the laptop must
  // count them by its own date as they come in. The second merge then brings the new date to the
  // phone.
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  // Counting the weeks again on the phone must not make more records wait for export than before.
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
    // This covers results made on the device itself as well as those that came by merge: none may
    // keep the week of the old start date.
    expect(results.flat().map(({ week_number }) => week_number)).not.toContain(4);
  }
});

// The reverse case: here the bundle has the new weeks and the receiver the old date. Weeks in a
// bundle can't be taken over as they are, since they count from the sender's start date.
test('results from a phone that corrected the start date take the weeks of a laptop that has not heard of it', async () => {
  vi.setSystemTime('2026-02-07T14:00:00');
  const known = { students: [aChild()], class_sessions: [sessionOfWeek(4, { 'child-1': 'A' })] };
  const [laptop, phone] = [await deviceWith(known), await deviceWith(known)];
  await phone.classSessions.put(sessionOfWeek(5, { 'child-1': 'A' }));
  await phone.assessments.put(aPlacementRun('L1', { assessed_on: '2026-02-07', week_number: 5 }));
  expect(await correctStartDate('club-1', '2026-01-31', phone)).toBeNull();
  await merge(laptop, await buildBundle(await clubOf(phone), 'RESULTS_SUMMARY', null, phone));
  // On the phone the session of 7 February is now in week 2. The laptop still counts from 5
  // January, so there it arrives as week 5, and so does the assessment.
  expect(await weeksOf(laptop)).toEqual({ '2026-01-31': 4, '2026-02-07': 5 });
  expect(await laptop.assessments.list()).toMatchObject([{ week_number: 5 }]);
  // The absence of 31 January, known to the laptop, and that of 7 February, brought by the phone,
  // must count as two in a row. Weeks from two different counts would spoil that order.
  expect(await laptop.students.list()).toMatchObject([{ consecutive_absences: 2 }]);
  // The laptop's older date comes back to the phone, which must keep its correction and its weeks
  // 1 and 2.
  await merge(phone, await buildBundle(await clubOf(laptop), 'ROSTER', null, laptop));
  expect(await weeksOf(phone)).toEqual({ '2026-01-31': 1, '2026-02-07': 2 });
});

test('a start date that is saved as it was does not undo the correction of another device', async () => {
  const records = { class_sessions: [sessionOfWeek(4)] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records, at('12:30'))];
  await correctStartDate('club-1', '2026-01-31', laptop);
  // 7 January lies in the week of Monday 5 January, so the start date stays what it was. If this
  // counted as a new choice, the merge below could put the old date over the laptop's correction.
  expect(await correctStartDate('club-1', '2026-01-07', phone)).toBeNull();
  await merge(laptop, await buildBundle(await clubOf(phone), 'FULL', null, phone));
  expect((await clubOf(laptop)).start_date).toBe('2026-01-26');
});

/**
 * Shared by the tests of lessons: a class, and a plan that makes the lesson of a session depend on
 * its week.
 */
const cls = classOfTeam(aClass());
const planned = { club_plan: planFromPreset('club_standard_120', null) };

test('a planned session follows the new weeks, there and back', async () => {
  // Three days before the session, so it is still planned and its mode may change with its week.
  vi.setSystemTime('2026-01-28T10:00:00');
  const store = await deviceWith({ class_sessions: [sessionOfWeek(4, {}, planned)] });
  const afterStartOn = async (date: string) => {
    await correctStartDate('club-1', date, store);
    const session = (await store.classSessions.get('w4'))!;
    const facts = { config: aClub().config, sessions: [session] };
    return [session.week_number, session.mode, lessonOfClassOnDay(facts, cls, session)?.lesson];
  };
  // In week 1 the session becomes a baseline with the first lesson. Moving the date back must
  // restore week 4, the routine mode and L04, so nothing of the first move may stick.
  expect(await afterStartOn('2026-01-31')).toEqual([1, 'WEEK1_BASELINE', 'L01']);
  expect(await afterStartOn('2026-01-05')).toEqual([4, 'ROUTINE', 'L04']);
});

test('planned sessions follow the week in which the course starts, there and back', async () => {
  vi.setSystemTime('2026-01-12T10:00:00');
  const sessions = [2, 3, 4].map(week => sessionOfWeek(week, {}, planned));
  const store = await deviceWith({ class_sessions: sessions });
  const lessonsFrom = async (club_season_start_week: number) => {
    const change = ({ name, config }: Cohort) => ({
      name,
      config: { ...config, club_season_start_week },
    });
    // The save is accepted, and the club and sessions are read again below, so the lessons come
    // from what was stored.
    expect(await saveClubSettings('club-1', change, store)).toEqual({});
    const { config } = await clubOf(store);
    const stored = { config, sessions: await store.classSessions.list() };
    const facts = withComingLessons(stored, planClasses([aClass()]), '2026-01-12');
    return sessions.map(session => lessonOfClassOnDay(facts, cls, session)?.lesson);
  };
  // The calendar weeks stay 2, 3 and 4, and just the lessons shift: with the start in week 3, week
  // 4 is the second week of the course and gets L02.
  expect(await lessonsFrom(3)).toEqual([undefined, 'L01', 'L02']);
  expect(await lessonsFrom(1)).toEqual(['L02', 'L03', 'L04']);
});

test('a correction leaves what another device has changed in a planned session', async () => {
  const records = { class_sessions: [sessionOfWeek(4)], teams: [aClass()] };
  const laptop = await deviceWith(records, '2026-01-28T10:00:00.000Z');
  const phone = await deviceWith(records, '2026-01-28T11:00:00.000Z');
  const [{ class_session_id: id }] = records.class_sessions as [ClassSession];
  // The laptop changes the name, the phone below the week and mode of the same session. A merge
  // that took one whole record would lose one of the two changes.
  await updateSession(id, stored => ({ ...stored, session_name: 'Market day' }), laptop);
  await correctStartDate('club-1', '2026-01-31', phone);
  await merge(laptop, await buildBundle(await clubOf(phone), 'ROSTER', null, phone));
  const merged = await laptop.classSessions.get(id);
  // The name is the laptop's own, while week and mode come from the phone.
  expect(merged).toMatchObject({
    session_name: 'Market day',
    week_number: 1,
    mode: 'WEEK1_BASELINE',
  });
});

test('a result that is stored while the weeks are counted is not overwritten', async () => {
  const run = aPlacementRun('L1', { status: 'IN_PROGRESS', assessed_on: '2026-01-31' });
  const store = await deviceWith({ students: [aChild()], assessments: [run] });
  // Bound to the store, because it is called below as a plain function.
  const apply = store.applySyncPlan.bind(store);
  // Puts a write exactly between the counting and the storing: when the correction hands over its
  // plan, the run is first stored as completed. The real method is put back before that, so this
  // happens once and later calls go straight through.
  store.applySyncPlan = async (...args) => {
    store.applySyncPlan = apply;
    await store.assessments.put({ ...run, status: 'COMPLETED' });
    return apply(...args);
  };
  await correctStartDate('club-1', '2026-01-31', store);
  // The plan was made from the run in progress. Both must hold afterwards: the newer status is
  // kept, and the week is the corrected one.
  expect(await store.assessments.list()).toMatchObject([{ status: 'COMPLETED', week_number: 1 }]);
});
