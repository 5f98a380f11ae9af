/*
 * Runs club Saturdays against a store in memory and checks which lesson a class has on each of
 * them. A test puts the club and its class into the store, moves the clock to some day, and then
 * creates, marks, ends, deletes or merges sessions. followTaughtDays() settles the days that have
 * passed, and lessonOfClassOnDay() reads the lesson back from the stored sessions. The clock has
 * to be moved before the calls that depend on it, since it decides which days are over. The later
 * tests share paperClub() and the small helpers around it.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import { markUnmarked } from '../../rules/club/sessions/attendance.ts';
import { seatsLeftEmpty } from '../../rules/club/sessions/session-adults.ts';
import { classOfTeam, isGroupBlock } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { type MemoryStore, memoryStore } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { noteLessonsOnPaper, notePrintedCards } from './lessons-on-paper.ts';
import { followTaughtDays, updatePlan } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';
import { updateSession } from './update-session.ts';

/**
 * The registers in these tests are about this one child, so a single 'P' or 'A' decides whether
 * anybody of the class came.
 */
const ADA = aChild({ student_id: 'ada', team_id: 'class-1' });

beforeEach(() => {
  // Only Date is replaced. Real timers go on running, so a promise that waits for one can still
  // settle.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

function withoutGroups(session: ClassSession): ClassSession {
  // Needs a session that has its plan already, which is why the 'hidden' case runs it after
  // Monday's followTaughtDays(). The session passed in stays as it is: blocks, plan and session
  // are copied. Blocks other than group blocks come out enabled, whatever they were before.
  const { blocks, ...plan } = session.club_plan!;
  const hidden = blocks.map(block => ({ ...block, enabled: !isGroupBlock(block) }));
  return { ...session, club_plan: { ...plan, blocks: hidden } };
}

/** What becomes of each Saturday, and the lesson that the class is given on its morning. */
test.each([
  ['only checked in, with holidays', 'came came came - - - - came came', 'L01 L02 L03 L04 L05'],
  ['checked in after the first was ended', 'ended came came came came', 'L01 L02 L03 L04 L05'],
  ['ended in between', 'came ended came ended came', 'L01 L02 L03 L04 L05'],
  ['marked on Monday', 'ended monday monday came', 'L01 L02 L03 L04'],
  ['never marked', 'ended came open open came', 'L01 L02 L03 L03 L03'],
  ['never marked, with a test on one', 'ended came tested came', 'L01 L02 L03 L04'],
  ['marked, and then everybody absent', 'ended came absent came', 'L01 L02 L03 L03'],
  ['marked, and without time for groups', 'ended came hidden came', 'L01 L02 L03 L03'],
  ['marked, and then deleted', 'ended came deleted came', 'L01 L02 L03 L03'],
  ['taught on paper after a look at the weekly lesson', 'ended tried came', 'L01 L02 L03'],
])('Saturdays that were %s: the class moves on by each that was held', async (_, days, lessons) => {
  const { store, setNow } = await memoryStore();
  // Moves two clocks together: Date, which localDate() goes by, and the store's own, from which
  // nowIso() takes its stamps. The time for Date has no zone, so it is read as local time.
  const at = (date: string, hour: string) => {
    vi.setSystemTime(`${date}T${hour}:00`);
    setNow(`${date}T${hour}:00.000Z`);
  };
  const mark = async (id: string, status: 'P' | 'A', day: string) => {
    // Lists the sessions anew for each mark, so that the one created that morning is among them.
    const sessions = await store.classSessions.list();
    const known = { sessions, students: [ADA], teams: [aClass()] };
    await saveAttendance(id, marks({ ada: status }, day), known, store);
  };
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(ADA);

  const given: (string | undefined)[] = [];
  // One word stands for one Saturday, and its position gives the week. A '-' makes no session but
  // still uses up its week: in the first row the class comes in weeks 1, 2, 3, 8 and 9 and yet
  // gets L01 to L05, because lessons follow the days held and not the calendar.
  for (const [i, what] of days.split(' ').entries()) {
    if (what === '-') continue;
    const date = saturdayOf(i + 1);
    const monday = dateOfDay(dayNumberOf(date) + 2);
    at(date, '08:00');
    // Past Saturdays are settled before today's session is made, so the lesson looked up below
    // already rests on them.
    await followTaughtDays('club-1', {}, store);
    const { session } = await createSession(aClub(), localDate(), {}, store);
    const { class_session_id: id } = session;
    const facts = { config: aClub().config, sessions: await store.classSessions.list() };
    // Taken in the morning, before anything happens to the day. A day without a lesson would
    // become an empty word in the joined text, and the comparison would fail.
    given.push(lessonOfClassOnDay(facts, classOfTeam(aClass()), session)?.lesson);

    if (what === 'tried') {
      // The run was started on the Friday at 15:00, and the session is dated back to that moment,
      // because createSession() ran only at 08:00 on Saturday. The day is still marked 'P' below
      // and has to count: the row goes on from L02 to L03.
      const eve = `${dateOfDay(dayNumberOf(date) - 1)}T15:00:00.000Z`;
      const timeline_run = startRun('BIGSCREEN_90', eve, null, { eventDriven: true });
      await updateSession(id, held => ({ ...held, created_at: eve, timeline_run }), store);
    }
    at(what === 'monday' ? monday : date, '10:00');
    // Here no register is saved, and the child's test date alone shows that the day was held. So
    // the 'tested' row goes on to L04, while the two 'open' days, which leave no trace at all,
    // keep the class at L03.
    if (what === 'tested') await store.students.put({ ...ADA, last_assessed_at: store.nowIso() });
    else if (what !== 'open') await mark(id, 'P', date);
    if (what === 'ended') await finishSession(session, 'teacher-1', store);
    // By Monday noon the Saturday is over, whichever way it went, and can be settled.
    at(monday, '12:00');
    await followTaughtDays('club-1', {}, store);
    // These three cases take back a day that was marked 'P' and settled a moment ago. In each of
    // their rows the third Saturday was given L03, and the fourth has to be given L03 again.
    if (what === 'absent') await mark(id, 'A', monday);
    if (what === 'hidden') await updatePlan(id, withoutGroups, true, store);
    if (what === 'deleted') await deleteSession(session, store);
  }
  expect(given.join(' ')).toBe(lessons);
});

test('without a laptop the club’s own phone gives such days their plans, and a helper’s phone none', async () => {
  // Every media query now answers true, and with that the device passes for a phone. The stub is
  // removed when the test finishes, even if an expectation fails.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const club_plan = planFromPreset('club_standard_120', null);
  // Week 2 has a plan and week 3 only a register, so week 3 is the day that may be given one.
  const held = sessionOfWeek(2, { ada: 'P' }, { club_plan });
  await store.classSessions.putMany([held, sessionOfWeek(3, { ada: 'P' })]);
  vi.setSystemTime(`${saturdayOf(7)}T08:00:00`);
  // Both calls work on the same store, so their order matters: the first, without hasAllRecords,
  // must leave week 3 without a plan, and only then does the second show that the flag makes the
  // difference.
  const planned = async (hasAllRecords?: true) => {
    await followTaughtDays('club-1', hasAllRecords ? { hasAllRecords } : {}, store);
    return (await store.classSessions.get('w3'))?.club_plan !== undefined;
  };
  expect([await planned(), await planned(true)]).toEqual([false, true]);
});

test('a phone that makes the sessions while the laptop is away goes on after each Saturday that it checked in', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  onTestFinished(() => void vi.unstubAllGlobals());
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(ADA, { keepStamp: true });
  const club_plan = planFromPreset('club_standard_120', null);
  await store.classSessions.put(sessionOfWeek(2, { ada: 'P' }, { club_plan }));
  const given: (string | undefined)[] = [];
  // followTaughtDays() is not called here. Creating a session and saving its register have to
  // carry the class forward by themselves, from L03 in week 3 to L05 in week 5.
  for (const week of [3, 4, 5]) {
    vi.setSystemTime(`${saturdayOf(week)}T08:00:00`);
    const { session } = await createSession(aClub(), localDate(), {}, store);
    const sessions = await store.classSessions.list();
    const facts = { config: aClub().config, sessions };
    given.push(lessonOfClassOnDay(facts, classOfTeam(aClass()), session)?.lesson);
    const known = { sessions, students: [ADA], teams: [aClass()] };
    await saveAttendance(session.class_session_id, marks({ ada: 'P' }), known, store);
  }
  expect(given).toEqual(['L03', 'L04', 'L05']);
});

test('a register typed in later tells when the lessons have moved on: papers may be printed next', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(ADA, { keepStamp: true });
  await store.classSessions.putMany([1, 2, 3].map(week => sessionOfWeek(week)));
  vi.setSystemTime(`${saturdayOf(3)}T08:00:00`);
  for (const week of [1, 2]) {
    const known = { sessions: await store.classSessions.list(), students: [], teams: [] };
    const mark = marks({ ada: 'P' }, saturdayOf(3));
    // Two waits: the first is for saveAttendance() itself, the second for its `following`, the
    // work on the lessons that comes after it. The plan is looked for only when both are done.
    await (await saveAttendance(`w${week}`, mark, known, store))?.following;
    expect((await store.classSessions.get(`w${week}`))?.club_plan).toBeDefined();
  }
});

/** A class of Ada alone, whose first tests were held in week 1. */
async function paperClub(...coming: ClassSession[]) {
  // The whole device is returned, not just its store, because typeInRegister() also has to move
  // the store's clock.
  const device = await memoryStore();
  const { store } = device;
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  await store.students.put(ADA, { keepStamp: true });
  const club_plan = planFromPreset('week1_baseline', null);
  await store.classSessions.putMany([sessionOfWeek(1, { ada: 'P' }, { club_plan }), ...coming]);
  return device;
}

/** On the Monday after the Saturday of week `after`. */
async function typeInRegister(week: number, after: number, device: MemoryStore) {
  // The two weeks differ when a register is late: typeInRegister(2, 4, device) marks week 2 on the
  // Monday after week 4. Waiting for `following` lets the next call start from settled lessons.
  const { store, setNow } = device;
  const monday = dateOfDay(dayNumberOf(saturdayOf(after)) + 2);
  vi.setSystemTime(`${monday}T18:00:00`);
  setNow(`${monday}T18:00:00.000Z`);
  const known = { sessions: await store.classSessions.list(), students: [ADA], teams: [] };
  await (await saveAttendance(`w${week}`, marks({ ada: 'P' }, monday), known, store))?.following;
}

async function lessonsOfDays(store: Store) {
  // All days are judged by the same list of sessions. The first one, the tests of week 1, is cut
  // off, so the result starts with the first day after them, and its last entry is the lesson
  // still to come.
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const lessonOf = (day: ClassSession) => lessonOfClassOnDay(facts, classOfTeam(aClass()), day);
  return facts.sessions.slice(1).map(day => lessonOf(day)?.lesson);
}

test.each([
  ['oldest first', [2, 3, 4], false],
  ['latest first', [4, 3, 2], false],
  ['latest first, and ended', [4, 2, 3], true],
])('registers typed in %s: the class has had a lesson on each day', async (_, weeks, isEnded) => {
  // Week 5 never gets a register. Its L05 shows that the three days before it counted once each,
  // in whatever order they were typed in.
  const device = await paperClub(...[2, 3, 4, 5].map(week => sessionOfWeek(week)));
  for (const week of weeks) {
    await typeInRegister(week, 4, device);
    if (isEnded) await finishSession(sessionOfWeek(week), 'teacher-1', device.store);
  }
  expect(await lessonsOfDays(device.store)).toEqual(['L02', 'L03', 'L04', 'L05']);
});

test('a phone tells late that a Saturday was rained off: its papers were used the next time', async () => {
  const device = await paperClub(...[2, 3, 4, 5].map(week => sessionOfWeek(week)));
  const { store } = device;
  await typeInRegister(2, 2, device);
  vi.setSystemTime(`${dateOfDay(dayNumberOf(saturdayOf(4)) - 2)}T18:00:00`);
  await followTaughtDays('club-1', {}, store);
  await typeInRegister(4, 4, device);
  // Has to be read before the record goes: afterwards only this list still tells
  // followTaughtDays() that there was a week 3. Week 4 then takes over L03, the lesson of the
  // unused papers, and week 5 moves back to L04.
  const before = await store.classSessions.list();
  await store.deleteClassSession('w3');
  await followTaughtDays('club-1', { before }, store);
  expect(await lessonsOfDays(store)).toEqual(['L02', 'L03', 'L04']);
});

/** On a Thursday, for both Saturdays after it. */
async function printCards(weeks: readonly number[], store: Store) {
  vi.setSystemTime(`${dateOfDay(dayNumberOf(saturdayOf(3)) - 2)}T18:00:00`);
  await followTaughtDays('club-1', {}, store);
  for (const week of weeks) {
    // The cards of week 4 are noted together with the day before them, week 3, while those of week
    // 3 have none before them.
    await notePrintedCards(sessionOfWeek(week), week > 3 ? sessionOfWeek(week - 1) : null, store);
  }
  // The Sunday after week 4, when both Saturdays are over.
  vi.setSystemTime(`${dateOfDay(dayNumberOf(saturdayOf(4)) + 1)}T18:00:00`);
  await followTaughtDays('club-1', {}, store);
}

/** A phone held the day alone, as it had heard of it, and ended it. */
async function mergeFromPhone(week: 3 | 4, store: Store) {
  // The phone names the lesson by the week, L03 for week 3 and L04 for week 4, as if no Saturday
  // had been missed.
  const lesson = { pack: 'SEASON_A', lesson: `L0${week}`, suggested: true } as const;
  const lessons = { 'station_split-1@class-1': lesson };
  const ended_at = `${saturdayOf(week)}T12:00:00.000Z`;
  const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
  const ofPhone = sessionOfWeek(week, { ada: 'P' }, { ended_at, club_plan });
  // The list is taken before the phone's session is put over the stored one, so followTaughtDays()
  // can compare the two states and knows from `sent` which record arrived.
  const before = await store.classSessions.list();
  await store.classSessions.put(ofPhone);
  await followTaughtDays('club-1', { before, sent: [ofPhone] }, store);
}

test.each([
  ['deleted only after that: its papers were used', false, [3, 4], 'L02 L03 L04'],
  ['deleted before, and the phone still counted it: the same', true, [4, 3], 'L02 L03 L04'],
  ['which needed no papers: there were none to use', false, [4], 'L02 L04 L05'],
])(
  'the register after a rained-off Saturday comes from a phone, %s',
  async (_, isDeletedFirst, printed, lessons) => {
    const device = await paperClub(...[2, 3, 4, 5].map(week => sessionOfWeek(week)));
    const { store } = device;
    await typeInRegister(2, 2, device);
    await printCards(printed, store);
    // Whether week 3 is deleted before or after the merge must not matter. With cards for weeks 3
    // and 4, the L04 that the phone names for week 4 becomes L03, and week 5 gets L04. With cards
    // for week 4 alone, L04 stands and week 5 gets L05.
    if (isDeletedFirst) await deleteSession(sessionOfWeek(3), store);
    await mergeFromPhone(4, store);
    if (!isDeletedFirst) await deleteSession(sessionOfWeek(3), store);
    expect((await lessonsOfDays(store)).join(' ')).toBe(lessons);
  },
);

test.each(['another phone', 'a register on paper'])(
  'a phone tells of a Saturday on paper before %s tells of the one before it: both had the lessons of their papers',
  async teller => {
    const days = [2, 3, 4, 5].map(week => sessionOfWeek(week, week === 2 ? { ada: 'P' } : {}));
    const device = await paperClub(...days);
    const { store } = device;
    await printCards([3, 4], store);
    // The later Saturday is told first. Week 3 has no register at this point, and must still end
    // up with L03 once it is told of, without pushing week 4 away from L04.
    await mergeFromPhone(4, store);
    if (teller === 'another phone') await mergeFromPhone(3, store);
    else await typeInRegister(3, 4, device);
    expect(await lessonsOfDays(store)).toEqual(['L02', 'L03', 'L04', 'L05']);
  },
);

test('everybody was marked absent on a Saturday by mistake: put right, the next one has its own lesson again', async () => {
  const device = await paperClub(...[2, 3, 4, 5].map(week => sessionOfWeek(week)));
  const { store } = device;
  await typeInRegister(2, 2, device);
  await printCards([3, 4], store);
  await mergeFromPhone(4, store);
  // The helpers before this moved only Date, on to the Sunday after week 4. The store's clock
  // still stands on the Monday after week 2, and the absent marks take their time from it.
  device.setNow(new Date().toISOString());
  // The lesson of week 5 is read three times: L05 while week 3 counts, L04 once everybody is
  // absent there, and L05 again after the 'P' typed in on the Monday.
  const lessons = [(await lessonsOfDays(store)).at(-1)];
  const context = { now: store.nowIso(), device_id: await store.deviceId(), sessions: [] };
  const absent = markUnmarked(sessionOfWeek(3), ['ada'], 'A', context);
  const known = { sessions: await store.classSessions.list(), students: [ADA], teams: [] };
  await (await saveAttendance('w3', absent, known, store))?.following;
  lessons.push((await lessonsOfDays(store)).at(-1));
  await typeInRegister(3, 4, device);
  lessons.push((await lessonsOfDays(store)).at(-1));
  expect(lessons).toEqual(['L05', 'L04', 'L05']);
});

test.each([
  ['the same evening', 0, 'w3', false, 'L03'],
  ['the same evening, in a session of its own', 0, 'of the phone', false, 'L03'],
  ['the same evening, in a session beside the planned one', 0, 'beside a plan', false, 'L03'],
  ['the day after', 1, 'w3', false, 'L03'],
  ['the day after, and the laptop was there', 1, 'w3', true, 'L04'],
])(
  'a phone tells of a Saturday only after the next one, %s: without the laptop that had the lesson of its papers',
  async (_, daysLater, id, isLaptopThere, next) => {
    const lesson = { pack: 'SEASON_A', lesson: 'L02', suggested: true } as const;
    const lessons = { 'station_split-1@class-1': lesson };
    const club_plan = { ...planFromPreset('club_standard_120', null), lessons };
    // Only the case 'beside a plan' gives the stored session of week 3 a plan, naming L02. In the
    // other cases it starts without one.
    const planned = sessionOfWeek(3, {}, id === 'beside a plan' ? { club_plan } : {});
    const { store } = await paperClub(sessionOfWeek(2), planned, sessionOfWeek(4));
    const on = (week: number, days: number) =>
      vi.setSystemTime(`${dateOfDay(dayNumberOf(saturdayOf(week)) + days)}T18:00:00`);
    on(3, -1);
    await followTaughtDays('club-1', {}, store);
    on(3, daysLater);
    const before = await store.classSessions.list();
    // The device named on the marks is all that tells whether the laptop was there. With its own
    // id both Saturdays count and week 4 gets L04; with 'phone' it gets L03.
    const updated_by_device = isLaptopThere ? await store.deviceId() : 'phone';
    const held = [2, 3].map(week => {
      const made = { class_session_id: id, created_at: `${saturdayOf(3)}T09:00:00.000Z` };
      // With the id 'w3' the marks go into the session that is stored already. With another id the
      // phone's session is a second one on the same Saturday.
      const session = sessionOfWeek(week, { ada: 'P' }, week === 3 && id !== 'w3' ? made : {});
      const [mark] = session.attendance_records;
      return { ...session, attendance_records: [{ ...mark!, updated_by_device }] };
    });
    await store.classSessions.putMany(held);
    await followTaughtDays('club-1', { before }, store);
    on(4, -1);
    await followTaughtDays('club-1', {}, store);
    expect((await lessonsOfDays(store)).at(-1)).toBe(next);
  },
);

test.each([
  ['the first tests', 1, 'L03'],
  ['a Saturday with the laptop', 2, 'L04'],
] as const)(
  'rained off after %s, and a phone that has not heard of it names a lesson too many: it comes next',
  async (_, last, lesson) => {
    const came = { ada: 'P' } as const;
    // The Saturday between `last` and `week` has no session at all. In the first row the store
    // holds weeks 1, 3 and 4: the phone names L03 for week 3, though only the first tests came
    // before it, and week 4 has to get L03. In the second row everything is one week and one
    // lesson later.
    const week = last + 2;
    const days = last === 1 ? [] : [sessionOfWeek(last, came, { on_laptop: true })];
    const { store } = await paperClub(...days, sessionOfWeek(week), sessionOfWeek(week + 1));
    const followOn = (day: string, change = {}) => {
      vi.setSystemTime(`${day}T18:00:00`);
      return followTaughtDays('club-1', change, store);
    };
    const [saturday, next] = [saturdayOf(week), saturdayOf(week + 1)];
    await followOn(dateOfDay(dayNumberOf(saturday) - 1));
    const before = await store.classSessions.list();
    const lessons = {
      'station_split-1@class-1': { pack: 'SEASON_A', lesson, suggested: true },
    } as const;
    const ofPhone = sessionOfWeek(week, came, {
      class_session_id: 'of the phone',
      created_at: `${saturday}T09:00:00.000Z`,
      ended_at: `${saturday}T12:00:00.000Z`,
      club_plan: { ...planFromPreset('club_standard_120', null), lessons },
    });
    await store.classSessions.put(ofPhone);
    await followOn(saturday, { before, sent: [ofPhone] });
    await followOn(dateOfDay(dayNumberOf(next) - 1));
    expect((await lessonsOfDays(store)).at(-1)).toBe(lesson);
  },
);

test('a register found weeks later: the lessons looked up on each Friday since were taught', async () => {
  const friday = (week: number) => `${dateOfDay(dayNumberOf(saturdayOf(week)) - 1)}T17:00:00.000Z`;
  // Each session was made on the Friday before its Saturday, and so before the register of week 2
  // turned up. Typed in last, that register must not move the class on: week 5 stays at L04, where
  // three counted days would have made it L05.
  const madeOnFriday = [2, 3, 4, 5].map(week =>
    sessionOfWeek(week, {}, { created_at: friday(week) }),
  );
  const device = await paperClub(...madeOnFriday);
  await typeInRegister(3, 3, device);
  await typeInRegister(4, 4, device);
  await typeInRegister(2, 4, device);
  expect((await lessonsOfDays(device.store)).at(-1)).toBe('L04');
});

test('papers printed on a Saturday that was only checked in are still right the day after', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const club_plan = planFromPreset('week1_baseline', null);
  const held = [
    sessionOfWeek(1, { ada: 'P' }, { club_plan }),
    sessionOfWeek(2, { ada: 'P' }),
    sessionOfWeek(3, {}, { created_at: `${saturdayOf(2)}T12:00:00.000Z` }),
  ];
  await store.classSessions.putMany(held);
  vi.setSystemTime(`${dateOfDay(dayNumberOf(saturdayOf(2)) + 1)}T08:00:00`);
  await followTaughtDays('club-1', {}, store);
  const sessions = await store.classSessions.list();
  const club = { config: aClub().config, sessions, students: [], teams: await store.teams.list() };
  // null means that the lessons of week 3 are still those on its papers, although week 2 has been
  // settled since.
  expect((await noteLessonsOnPaper(club, store))('w3')).toBeNull();
});

test('a club that never had a plan keeps the lessons that the calendar gave it', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const held = [1, 2, 7, 8].map(week => sessionOfWeek(week, { ada: 'P' }));
  // The same record under another id and date. It keeps its week number, so week 1 has two days,
  // and both get L01.
  const friday = { ...held[0]!, class_session_id: 'w0', session_date: '2026-01-09' };
  await store.classSessions.putMany([friday, ...held, sessionOfWeek(9)]);
  vi.setSystemTime(`${saturdayOf(9)}T08:00:00`);
  await followTaughtDays('club-1', {}, store);
  const sessions = await store.classSessions.list();
  const facts = { config: aClub().config, sessions };
  const lessons = sessions.map(
    day => lessonOfClassOnDay(facts, classOfTeam(aClass()), day)?.lesson,
  );
  // Without any plan the week decides: after the gap come L07 and L08, not L03 and L04.
  expect(lessons).toEqual(['L01', 'L01', 'L02', 'L07', 'L08', 'L09']);
});

test('after a day without a plan, a club of one adult is planned for one again', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const alone = { T2: null, T3: null };
  const plan = planFromPreset('club_standard_120', null, '10:00', '2_ADULTS');
  // The preset is for two adults, but in both planned weeks the other seats were left empty.
  const planned = [2, 3].map(week =>
    sessionOfWeek(week, { ada: 'P' }, { club_plan: { ...plan, adults: alone } }),
  );
  await store.classSessions.putMany([...planned, sessionOfWeek(4, { ada: 'P' }), sessionOfWeek(5)]);
  vi.setSystemTime(`${saturdayOf(5)}T08:00:00`);
  await followTaughtDays('club-1', {}, store);
  const sessions = await store.classSessions.list();
  // Week 4 had only a register and now has a plan with the same staff mode. For week 5 the empty
  // seats must still be found, although the day just before it was not planned by hand.
  expect(sessions[2]?.club_plan?.staff_mode).toBe('2_ADULTS');
  expect(seatsLeftEmpty(sessions[3]!, sessions)).toEqual(alone);
});

test('a day that is still going on gets no plan, nor does one before a planned day', async () => {
  const { store } = await memoryStore();
  await store.cohorts.put(aClub());
  await store.teams.put(aClass(), { keepStamp: true });
  const club_plan = planFromPreset('club_standard_120', null);
  const held = [2, 3, 4, 5].map(week => sessionOfWeek(week, { ada: 'P' }));
  const sessions = held.map(day => (day.week_number === 3 ? { ...day, club_plan } : day));
  await store.classSessions.putMany(sessions);
  const before = await store.classSessions.list();
  // Ten o'clock on the Saturday of week 5, so that day is not over. Week 2 lies before the first
  // planned day. Of the three days without a plan, only week 4 may be given one.
  vi.setSystemTime(`${saturdayOf(5)}T10:00:00`);
  await followTaughtDays('club-1', {}, store);
  const stored = await store.classSessions.list();
  // A copy of the records from that Saturday is still whole.
  expect(stored.map(day => day.updated_at)).toEqual(before.map(day => day.updated_at));
  expect(stored.filter(day => day.club_plan).map(day => day.week_number)).toEqual([3, 4]);
});
