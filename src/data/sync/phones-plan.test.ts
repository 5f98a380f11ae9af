/*
 * Checks that a laptop and a phone, each working out lesson plans from its own records, agree on a
 * class's next lesson once bundles have passed between them. Each device is a memory store behind
 * a function of a time. Calling it sets the shared clock and screen before it gives the store, so
 * the last call decides whose time and screen hold. Lists go down as 'ROSTER' bundles and results
 * come up as 'RESULTS_SUMMARY', both through `merge`. `followTaughtDays` then brings the plans up
 * to date, and the tests read the outcome as a lesson code such as L03.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import {
  lessonOfClassOnDay,
  storyOfSession,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { deleteSession } from '../club/delete-session.ts';
import { endRun, followTaughtDays, updatePlan, updateRun } from '../club/run-writes.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { createSession } from '../club/sessions.ts';
import { updateSession } from '../club/update-session.ts';
import { buildBundle } from './bundles.ts';

const CAME = { ada: 'P' } as const;
/**
 * The third Saturday has no marks: it is still to come when the laptop makes its first list.
 */
const HELD = [sessionOfWeek(1, CAME), sessionOfWeek(2, CAME), sessionOfWeek(3)];

// Timers stay real: nothing here advances them, so awaited work that waited on a faked one would
// hang.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Gives a function, not the store, because clock and `matchMedia` are global. A store kept from an
 * earlier call goes on working, but under the time and screen of whichever device was called last.
 */
async function aDevice(isPhone: boolean) {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(aClub(), { keepStamp: true });
  await store.teams.put(aClass(), { keepStamp: true });
  return (time: string) => {
    vi.setSystemTime(time);
    // A time without a zone is read as local time. The store gets the same instant in UTC, so its
    // stamps agree with the faked `Date`.
    setNow(new Date(time).toISOString());
    vi.stubGlobal('matchMedia', () => ({ matches: isPhone }));
    return store;
  };
}

/** The phone takes the laptop's list and then the third Saturday's check-in. */
async function laptopAndPhone() {
  const [laptop, phone] = [await aDevice(false), await aDevice(true)];
  await laptop('2026-01-19T10:00').classSessions.putMany(HELD);
  // Must run before the list is built, so that the list can carry the plans worked out here.
  await followTaughtDays('club-1', {}, laptop('2026-01-19T10:00'));
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-24T08:00'));
  await merge(phone('2026-01-24T08:01'), list);
  const checkIn = { attendance_records: marks(CAME, saturdayOf(3)) };
  // Only the phone's copy of the third Saturday gets marks. The laptop learns of them when it
  // merges the phone's results.
  await updateSession('w3', day => ({ ...day, ...checkIn }), phone('2026-01-24T09:00'));
  return { laptop, phone };
}

/**
 * Asks which lesson the stored days leave for the class on that week's Saturday. The session asked
 * about is not stored, so asking changes nothing.
 */
async function nextLesson(store: Store, week = 4) {
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  return lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(week))?.lesson;
}

const CLASSES = planClassesOf({ teams: [aClass()], students: [] });

/**
 * The same question by the other route, through `storyOfSession`. Tests that ask both expect one
 * answer, so lesson and story can't drift apart.
 */
async function nextStory(store: Store, week = 4) {
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  return storyOfSession(facts, CLASSES, sessionOfWeek(week)).lesson;
}

/** Makes a session. Gives the plan that the Schedule Builder offers for it. */
async function offeredPlan(session: ClassSession, store: Store) {
  // Stored before the list is read, so that the session is among the facts. `localDate()` below
  // reads the faked clock, so the device must have been called for the right day.
  await store.classSessions.put(session);
  const { config } = aClub();
  const sessions = await store.classSessions.list();
  const facts = withComingLessons({ config, sessions }, CLASSES, localDate());
  const preset = planFromPreset('club_standard_120', null);
  return withSessionLessons(preset, facts, CLASSES, session);
}

/**
 * Puts the session in the store without the plan first, then saves the offered plan on it, as
 * somebody would who accepts it unchanged.
 */
async function keepPlan(session: ClassSession, store: Store) {
  const club_plan = await offeredPlan(session, store);
  await updateSession(session.class_session_id, day => ({ ...day, club_plan }), store);
}

const resultsOf = (store: Store) => buildBundle(aClub(), 'RESULTS_SUMMARY', null, store);

test.each([true, false])(
  'a phone that has not heard that last Saturday fell out costs no class a lesson, laptop first: %s',
  async isLaptopFirst => {
    const { laptop, phone } = await laptopAndPhone();
    // The phone doesn't hear of this. It still counts three Saturdays, while the laptop now counts
    // two.
    await deleteSession(HELD[1]!, laptop('2026-01-24T12:00'));
    const sendResults = async (time: string) => {
      // The marks must be in the laptop's store before it works out its plans again, or the third
      // Saturday would not count as the phone held it.
      await merge(laptop(time), await resultsOf(phone(time)), undefined, true);
      await followTaughtDays('club-1', {}, laptop(time));
    };
    // In this case the results arrive twice, on 25 and 31 January, and the second arrival must not
    // move the lesson on again.
    if (isLaptopFirst) await sendResults('2026-01-25T08:00');
    await followTaughtDays('club-1', { isForPhone: true }, phone('2026-01-26T08:00'));
    // The phone alone is one too far: L01, L02 and L03 on three Saturdays leave L04. Without the
    // deleted one, L01 and L02 leave L03, which both devices must name after the new list.
    expect(await nextLesson(phone('2026-01-26T08:00'))).toBe('L04');
    await sendResults('2026-01-31T08:00');
    const next = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-31T08:01'));
    await merge(phone('2026-01-31T08:02'), next);
    for (const device of [laptop, phone]) {
      expect(await nextLesson(device('2026-01-31T08:03'))).toBe('L03');
    }
  },
);

test.each([
  ['“Use this phone”', 'at once'],
  ['“Use this phone”', 'later'],
  ['“End session”', 'at once'],
])(
  'nobody misses a lesson or a story where a phone used its own session beside the laptop’s, not knowing that the Saturday before fell out: %s, sent %s',
  async (use, sent) => {
    const [laptop, phone] = [await aDevice(false), await aDevice(true)];
    const end = (day: ClassSession) => ({ ...day, ended_at: `${day.session_date}T11:00:00.000Z` });
    // Both Saturdays are ended on the laptop before the list is built, so the phone starts out
    // believing that two lessons were taught.
    for (const day of HELD.slice(0, 2)) {
      const store = laptop(`${day.session_date}T12:00`);
      await store.classSessions.put(day);
      await endRun(day, end, store);
    }
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-19T10:01'));
    await merge(phone('2026-01-19T10:02'), list);
    await deleteSession(HELD[1]!, laptop('2026-01-23T10:00'));

    const held = sessionOfWeek(3, CAME, { created_at: '2026-01-24T08:00:00.000Z' });
    // The same Saturday under a second id. The two devices now hold different sessions for one
    // club day, which must count as one lesson.
    const own = { ...held, class_session_id: 'own' };
    await laptop('2026-01-24T09:00').classSessions.put({ ...held, on_laptop: true });
    await phone('2026-01-24T09:00').classSessions.put(own);
    const timeline_run = startRun('CLUB_120', '2026-01-24T09:10:00.000Z');
    const run = (day: ClassSession) => ({ ...day, timeline_run });
    // Ending sets `ended_at` and starts no run; using the phone starts a run that is never ended.
    // Either way the phone's session was really used.
    if (use === '“End session”') await endRun(own, end, phone('2026-01-24T12:00'));
    else await updateRun('own', run, phone('2026-01-24T09:10'));

    // A full round: results up, the laptop's plans worked out, the list down. The list comes last
    // so that the phone gets what the laptop concluded from its results.
    const sync = async (time: string) => {
      await merge(laptop(time), await resultsOf(phone(time)), undefined, true);
      await followTaughtDays('club-1', {}, laptop(time));
      await merge(phone(time), await buildBundle(aClub(), 'ROSTER', null, laptop(time)));
    };
    // Sent at once, the results reach the laptop before its own pass on 26 January. Sent later,
    // that pass knows only the laptop's session of the day.
    if (sent === 'at once') await sync('2026-01-24T12:30');
    await followTaughtDays('club-1', {}, laptop('2026-01-26T08:00'));
    await sync('2026-01-30T08:00');
    for (const device of [laptop, phone]) {
      const store = device('2026-01-30T09:00');
      // L01 on the first Saturday and L02 on the third leave L03 for the fourth. Counting the 24th
      // twice, or still counting the deleted day, would give L04.
      expect([await nextLesson(store), await nextStory(store)]).toEqual(['L03', 'L03']);
      // The phone's session gives way in the counting only: its one mark has to survive on both
      // devices.
      expect((await store.classSessions.get('own'))!.attendance_records).toHaveLength(1);
    }
  },
);

test.each([
  ['only checked in', 'L04'],
  ['checked in and ended', 'L04'],
  ['run there', 'L05'],
  ['planned there', 'L05'],
])(
  'a Saturday that a phone held alone, not knowing that the one before fell out, goes by the laptop’s plan once its list comes, unless the phone’s was taught: %s',
  async (held, next) => {
    const [laptop, phone] = [await aDevice(false), await aDevice(true)];
    const end = (day: ClassSession) => ({ ...day, ended_at: `${day.session_date}T11:00:00.000Z` });
    await laptop('2026-01-17T08:00').classSessions.put(HELD[1]!);
    await endRun(HELD[1]!, end, laptop('2026-01-17T12:00'));
    await keepPlan(sessionOfWeek(3), laptop('2026-01-22T18:00'));
    // This list still has the third Saturday with its plan. The phone hears of nothing later until
    // after it has held the fourth.
    const inTime = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-22T18:01'));
    await merge(phone('2026-01-22T19:00'), inTime);
    await deleteSession(sessionOfWeek(3), laptop('2026-01-29T18:00'));
    await keepPlan(sessionOfWeek(4), laptop('2026-01-29T18:01'));
    // Made two days before the fourth Saturday, but merged on the phone only the day after it.
    const late = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-29T18:02'));

    const own = sessionOfWeek(4, CAME, { class_session_id: 'own' });
    const store = phone('2026-01-31T09:00');
    await store.classSessions.put(own);
    const timeline_run = startRun('CLUB_120', '2026-01-31T09:10:00.000Z');
    // A run or a plan made on the phone shows what was taught there. Mere marks, or an end without
    // either, don't, and then the laptop's plan holds.
    if (held === 'run there') await updateRun('own', day => ({ ...day, timeline_run }), store);
    if (held === 'planned there') {
      // Offered from the phone's old records, which still count the third Saturday, so this plan
      // is one lesson ahead of the laptop's.
      const club_plan = await offeredPlan(own, store);
      await updatePlan('own', day => ({ ...day, club_plan }), false, store);
    }
    if (held !== 'only checked in') await endRun(own, end, phone('2026-01-31T12:00'));
    await followTaughtDays('club-1', { isForPhone: true }, phone('2026-02-01T08:00'));
    // Before the late list all four cases look alike: the phone counts the third Saturday and gets
    // to L05. What was done on the phone matters only after the merge.
    expect(await nextLesson(phone('2026-02-01T08:00'), 5)).toBe('L05');

    await merge(phone('2026-02-01T09:00'), late);
    const after = phone('2026-02-01T09:01');
    // L04 where the laptop's plan for the fourth Saturday replaces the phone's; L05 where the
    // phone's own was taught and stays.
    expect([await nextLesson(after, 5), await nextStory(after, 5)]).toEqual([next, next]);
  },
);

test.each([
  ['never', 'no papers', 'L03'],
  ['after its results were sent', 'no papers', 'L03'],
  ['never', 'papers of that day', 'L04'],
  ['never', 'a new list before the check-in', 'L04'],
])(
  'a phone that holds a Saturday alone with an old list names last week’s lesson again; the next one is still to come. Ended there: %s; from the laptop: %s',
  async (ended, fromLaptop, next) => {
    const [laptop, phone] = [await aDevice(false), await aDevice(true)];
    const end = (day: ClassSession) => ({ ...day, ended_at: `${day.session_date}T11:00:00.000Z` });
    const lists: SyncBundle[] = [];
    for (const day of HELD.slice(0, 2)) {
      await laptop(`${day.session_date}T08:00`).classSessions.put(day);
      await endRun(day, end, laptop(`${day.session_date}T12:00`));
      const list = await buildBundle(aClub(), 'ROSTER', null, laptop(`${day.session_date}T12:01`));
      lists.push(list);
    }
    // The phone gets only the first list, so it knows nothing of the second Saturday and takes L02
    // to be next, which the class has already had.
    await merge(phone('2026-01-10T12:02'), lists[0]!);
    const date = saturdayOf(3);
    if (fromLaptop === 'papers of that day')
      await createSession(aClub(), date, {}, laptop('2026-01-22T18:00'));

    const store = phone(`${date}T09:00`);
    const { session } = await createSession(aClub(), date, { is_following: true }, store);
    const { class_session_id: id } = session;
    // Comes after the session was created but before the check-in. That is early enough: the phone
    // then knows of the second Saturday and L04 follows.
    if (fromLaptop.includes('list')) await merge(phone(`${date}T09:05`), lists[1]!);
    const students = [await store.students.put(aChild({ student_id: 'ada' }))];
    const known = { sessions: await store.classSessions.list(), students };
    await saveAttendance(id, marks(CAME, date), known, phone(`${date}T09:10`));
    const sendResults = async (sentAt: string, time: string) => {
      const results = await resultsOf(phone(sentAt));
      // Read before the merge: afterwards the laptop's own list already holds what the phone sent,
      // and the two could not be told apart.
      const before = await laptop(time).classSessions.list();
      await merge(laptop(time), results, undefined, true);
      const { class_sessions: sent = [], created_at: sent_at } = results;
      await followTaughtDays('club-1', { before, sent, sent_at }, laptop(time));
    };
    await sendResults(`${date}T12:00`, '2026-01-26T08:00');
    // Ending the session on Monday changes it after its results were merged. The second file must
    // leave the answer at L03.
    if (ended !== 'never') {
      await endRun(session, end, phone('2026-01-26T09:00'));
      await sendResults('2026-01-26T09:01', '2026-01-26T10:00');
    }
    // With the old list the third Saturday repeated L02, so L03 is still to come. With the
    // laptop's papers or the newer list it had L03, so L04 is next.
    expect(await nextLesson(laptop('2026-01-29T18:00'))).toBe(next);
  },
);

test('a phone’s Saturday goes on from the days before it where the last one that the phone had heard of has no plan', async () => {
  const laptop = await aDevice(false);
  await laptop('2026-01-10T08:00').classSessions.put(HELD[0]!);
  const end = (day: ClassSession) => ({ ...day, ended_at: '2026-01-10T11:00:00.000Z' });
  await endRun(HELD[0]!, end, laptop('2026-01-10T12:00'));
  // Another phone's file came first.
  await laptop('2026-01-26T08:00').classSessions.put(sessionOfWeek(3, CAME));
  await followTaughtDays('club-1', {}, laptop('2026-01-26T08:01'));
  // `heard_until` names the second Saturday, which is stored below without a plan and so gives no
  // lesson to go on from.
  const own = sessionOfWeek(4, CAME, { heard_until: saturdayOf(2) });
  await laptop('2026-02-02T08:00').classSessions.putMany([HELD[1]!, own]);
  await followTaughtDays('club-1', {}, laptop('2026-02-02T08:01'));
  // Four Saturdays are stored, yet the fifth gets L04, not L05: the one without a plan moves
  // nothing on.
  expect(await nextLesson(laptop('2026-02-02T08:02'), 5)).toBe('L04');
});

test('what a phone works out for itself changes nothing in what it sends, until an adult changes that plan', async () => {
  const { phone } = await laptopAndPhone();
  const store = phone('2026-01-26T08:00');
  const before = await resultsOf(store);
  await followTaughtDays('club-1', { isForPhone: true }, store);
  // The clock stands still between the two bundles, so a time in them can't make them differ. Only
  // a plan that had slipped into the results could.
  expect(await resultsOf(store)).toEqual(before);
  const rename = (plan: object) => ({ ...plan, schedule_name: 'As it was taught' }) as never;
  // Changing no more than the name counts as an adult's edit, and from then on the plan is sent.
  await updatePlan('w3', day => ({ ...day, club_plan: rename(day.club_plan!) }), false, store);
  const { class_sessions: sent } = await resultsOf(store);
  const changed = { club_plan: { schedule_name: 'As it was taught' } };
  expect(sent!.find(day => day.class_session_id === 'w3')).toMatchObject(changed);
});

// The counterpart of the test above: a plan that the phone worked out does travel once a later
// Saturday was held on it. A `created_at` that is no date must not stop a 'FULL' bundle from
// bringing it.
test.each([
  ['RESULTS_SUMMARY', '2026-01-24T08:00:00.000Z'],
  ['FULL', '2026-01-24T08:00:00.000Z'],
  ['FULL', 'damaged'],
] as const)(
  'once the phone has held a Saturday without the laptop, its %s bundle says what was taught before (made at: %s)',
  async (kind, created_at) => {
    const { laptop, phone } = await laptopAndPhone();
    const store = phone('2026-01-26T08:00');
    await followTaughtDays('club-1', { isForPhone: true }, store);
    const workedOut = (await store.classSessions.get('w3'))!;
    await store.classSessions.put({ ...workedOut, created_at });
    const { club_plan } = workedOut;
    // Others would leave the third Saturday alone, and a class that was away on this one would have its lesson again.
    await phone('2026-01-31T09:00').classSessions.put({ ...sessionOfWeek(4, CAME), club_plan });
    const sent = await buildBundle(aClub(), kind, null, phone('2026-02-02T08:00'));
    await merge(laptop('2026-02-02T09:00'), sent, undefined, true);
    await followTaughtDays('club-1', {}, laptop('2026-02-02T09:00'));
    const taught = await laptop('2026-02-02T09:00').classSessions.get('w3');
    // The laptop ran its own pass after the merge, so this also shows that it keeps the phone's
    // plan instead of replacing it.
    expect(taught!.club_plan).toEqual(club_plan);
  },
);

test.each(['laptop', 'phone', 'laptop and phone', 'phone, nobody marked', 'neither'])(
  'lessons that a phone has for a session of its own give way to the laptop’s session of that day, ended on: %s',
  async endedOn => {
    const [laptop, phone] = [await aDevice(false), await aDevice(true)];
    const end = (day: ClassSession) => ({ ...day, ended_at: '2026-01-10T12:00:00.000Z' });
    const second = {
      ...HELD[0]!,
      class_session_id: 'second',
      created_at: '2026-01-04T08:00:00.000Z',
    };
    const marked = endedOn.includes('nobody') ? { ...second, attendance_records: [] } : second;
    await phone('2026-01-10T09:00').classSessions.put(marked);
    // Matches by part of the text: 'laptop and phone' and 'phone, nobody marked' end the session
    // here too.
    if (endedOn.includes('phone')) await endRun(second, end, phone('2026-01-10T12:00'));
    // It has made the only session that it knows.
    await followTaughtDays('club-1', { hasAllRecords: true }, phone('2026-01-30T09:00'));
    // Makes sure that there is a plan to lose; otherwise the last check would pass even if nothing
    // had given way.
    expect((await phone('2026-01-30T09:00').classSessions.get('second'))!.club_plan).toBeDefined();
    await laptop('2026-01-10T08:00').classSessions.put({ ...HELD[0]!, on_laptop: true });
    if (endedOn.includes('laptop')) await endRun(HELD[0]!, end, laptop('2026-01-10T12:00'));
    else await followTaughtDays('club-1', {}, laptop('2026-01-30T09:00'));

    await merge(
      laptop('2026-01-30T10:00'),
      await resultsOf(phone('2026-01-30T09:30')),
      undefined,
      true,
    );
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-30T10:30'));
    await merge(phone('2026-01-30T11:00'), list);
    for (const device of [laptop, phone]) {
      // Sorts by id from high to low, so the laptop's session, whose id starts with 'w', comes
      // before 'second'.
      const [held, second] = (await device('2026-01-30T11:00').classSessions.list()).sort((a, b) =>
        a.class_session_id < b.class_session_id ? 1 : -1,
      );
      // On both devices the laptop's session keeps a plan and the phone's has none, so the day
      // can't count twice.
      expect([held!.club_plan !== undefined, second!.club_plan]).toEqual([true, undefined]);
    }
  },
);
