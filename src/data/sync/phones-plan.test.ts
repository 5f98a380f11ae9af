import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { lessonOfClassOnDay, storyOfSession } from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { deleteSession } from '../club/delete-session.ts';
import { endRun, followTaughtDays, updatePlan, updateRun } from '../club/run-writes.ts';
import { updateSession } from '../club/update-session.ts';
import { buildBundle } from './bundles.ts';

const CAME = { ada: 'P' } as const;
const HELD = [sessionOfWeek(1, CAME), sessionOfWeek(2, CAME), sessionOfWeek(3)];

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

async function aDevice(isPhone: boolean) {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(aClub(), { keepStamp: true });
  await store.teams.put(aClass(), { keepStamp: true });
  return (time: string) => {
    vi.setSystemTime(time);
    setNow(new Date(time).toISOString());
    vi.stubGlobal('matchMedia', () => ({ matches: isPhone }));
    return store;
  };
}

/** The phone takes the laptop's list and then the third Saturday's check-in. */
async function laptopAndPhone() {
  const [laptop, phone] = [await aDevice(false), await aDevice(true)];
  await laptop('2026-01-19T10:00').classSessions.putMany(HELD);
  await followTaughtDays('club-1', {}, laptop('2026-01-19T10:00'));
  const list = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-24T08:00'));
  await merge(phone('2026-01-24T08:01'), list);
  const checkIn = { attendance_records: marks(CAME, saturdayOf(3)) };
  await updateSession('w3', day => ({ ...day, ...checkIn }), phone('2026-01-24T09:00'));
  return { laptop, phone };
}

async function nextLesson(store: Store) {
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  return lessonOfClassOnDay(facts, classOfTeam(aClass()), sessionOfWeek(4))?.lesson;
}

async function nextStory(store: Store) {
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const classes = planClassesOf({ teams: [aClass()], students: [] });
  return storyOfSession(facts, classes, sessionOfWeek(4)).lesson;
}

const resultsOf = (store: Store) => buildBundle(aClub(), 'RESULTS_SUMMARY', null, store);

test.each([true, false])(
  'a phone that has not heard that last Saturday fell out costs no class a lesson, laptop first: %s',
  async isLaptopFirst => {
    const { laptop, phone } = await laptopAndPhone();
    await deleteSession(HELD[1]!, laptop('2026-01-24T12:00'));
    const sendResults = async (time: string) => {
      await merge(laptop(time), await resultsOf(phone(time)), undefined, true);
      await followTaughtDays('club-1', {}, laptop(time));
    };
    if (isLaptopFirst) await sendResults('2026-01-25T08:00');
    await followTaughtDays('club-1', { isForPhone: true }, phone('2026-01-26T08:00'));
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
    for (const day of HELD.slice(0, 2)) {
      const store = laptop(`${day.session_date}T12:00`);
      await store.classSessions.put(day);
      await endRun(day, end, store);
    }
    const list = await buildBundle(aClub(), 'ROSTER', null, laptop('2026-01-19T10:01'));
    await merge(phone('2026-01-19T10:02'), list);
    await deleteSession(HELD[1]!, laptop('2026-01-23T10:00'));

    const held = sessionOfWeek(3, CAME, { created_at: '2026-01-24T08:00:00.000Z' });
    const own = { ...held, class_session_id: 'own' };
    await laptop('2026-01-24T09:00').classSessions.put({ ...held, on_laptop: true });
    await phone('2026-01-24T09:00').classSessions.put(own);
    const timeline_run = startRun('CLUB_120', '2026-01-24T09:10:00.000Z');
    const run = (day: ClassSession) => ({ ...day, timeline_run });
    if (use === '“End session”') await endRun(own, end, phone('2026-01-24T12:00'));
    else await updateRun('own', run, phone('2026-01-24T09:10'));

    const sync = async (time: string) => {
      await merge(laptop(time), await resultsOf(phone(time)), undefined, true);
      await followTaughtDays('club-1', {}, laptop(time));
      await merge(phone(time), await buildBundle(aClub(), 'ROSTER', null, laptop(time)));
    };
    if (sent === 'at once') await sync('2026-01-24T12:30');
    await followTaughtDays('club-1', {}, laptop('2026-01-26T08:00'));
    await sync('2026-01-30T08:00');
    for (const device of [laptop, phone]) {
      const store = device('2026-01-30T09:00');
      expect([await nextLesson(store), await nextStory(store)]).toEqual(['L03', 'L03']);
      expect((await store.classSessions.get('own'))!.attendance_records).toHaveLength(1);
    }
  },
);

test('what a phone works out for itself changes nothing in what it sends, until an adult changes that plan', async () => {
  const { phone } = await laptopAndPhone();
  const store = phone('2026-01-26T08:00');
  const before = await resultsOf(store);
  await followTaughtDays('club-1', { isForPhone: true }, store);
  expect(await resultsOf(store)).toEqual(before);
  const rename = (plan: object) => ({ ...plan, schedule_name: 'As it was taught' }) as never;
  await updatePlan('w3', day => ({ ...day, club_plan: rename(day.club_plan!) }), false, store);
  const { class_sessions: sent } = await resultsOf(store);
  const changed = { club_plan: { schedule_name: 'As it was taught' } };
  expect(sent!.find(day => day.class_session_id === 'w3')).toMatchObject(changed);
});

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
    if (endedOn.includes('phone')) await endRun(second, end, phone('2026-01-10T12:00'));
    // It has made the only session that it knows.
    await followTaughtDays('club-1', { hasAllRecords: true }, phone('2026-01-30T09:00'));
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
      const [held, second] = (await device('2026-01-30T11:00').classSessions.list()).sort((a, b) =>
        a.class_session_id < b.class_session_id ? 1 : -1,
      );
      expect([held!.club_plan !== undefined, second!.club_plan]).toEqual([true, undefined]);
    }
  },
);
