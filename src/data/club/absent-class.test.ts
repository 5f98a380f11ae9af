/*
 * Plays club Saturdays through on in-memory devices and checks which lesson each class gets next
 * when a whole class was away. A day is built from check-ins and the end of the session;
 * nextLessons then reads the result from what the device has stored. A class whose children were
 * all marked away repeats its lesson, while a missing mark counts as taught. Later tests carry
 * this through late registers, children who change class, and bundles merged between a laptop and
 * a phone, where both must reach the same answer.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonHadInWeek,
  lessonOfClassOnDay,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { setBlockEnabled } from '../../rules/course/plan/plan-edits.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { followTaughtDays, updatePlan } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { finishSession } from './sessions.ts';
import { updateSession } from './update-session.ts';

const SUN = aClass();
const MOON = aClass({ team_id: 'class-2', name: 'Moon', level: 'B2' });
const childOf = (team_id: string, student_id: string) =>
  aChild({ student_id, learner_code: student_id, team_id });
/**
 * Sun has one child and Moon two, so Moon can be away in full, in part or with a mark missing.
 */
const students = [childOf('class-1', 'ada'), childOf('class-2', 'obi'), childOf('class-2', 'uche')];
/**
 * The club's days start in week 2 here, so the first lesson is L02 and a class that misses nothing
 * has the lesson with the number of the week.
 */
const records = {
  students,
  teams: [SUN, MOON],
  class_sessions: [2, 3, 4].map(week => sessionOfWeek(week)),
};

type Marks = Parameters<typeof marks>[0];

/**
 * The children are a parameter of their own, so a test can take a register with a class list that
 * differs from the one stored on the device.
 */
async function checkIn(
  device: Store,
  week: number,
  statuses: Marks,
  time = '10:00',
  children = students,
) {
  // A later time on the same Saturday makes a mark the newer one, which is how the tests put an
  // earlier mark right.
  const updated_at = `${saturdayOf(week)}T${time}:00.000Z`;
  const known = {
    students: children,
    teams: await device.teams.list(),
    sessions: await device.classSessions.list(),
  };
  const made = marks(statuses).map(mark => ({ ...mark, updated_at }));
  await saveAttendance(`w${week}`, made, known, device);
}

async function hold(device: Store, week: number, ...checkIns: Marks[]) {
  // Without fake timers this changes the date alone, so the store's asynchronous work still runs
  // in real time. The check-ins below go one after the other because each reads the sessions that
  // the one before has stored.
  vi.setSystemTime(`${saturdayOf(week)}T13:00:00`);
  for (const statuses of checkIns) await checkIn(device, week, statuses);
  await finishSession(sessionOfWeek(week), 'teacher-1', device);
}

const EVERYBODY: Marks = { ada: 'P', obi: 'P', uche: 'P' };
const WITHOUT_MOON: Marks = { ada: 'P', obi: 'A', uche: 'A' };

/**
 * Writes lessons into the stored plan of that week from what is known now. Tests call it before a
 * late register comes in, to see that a plan already made is moved on.
 */
async function planWeek(device: Store, week: number) {
  const facts = { config: aClub().config, sessions: await device.classSessions.list() };
  const classes = planClasses(await device.teams.list());
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = withSessionLessons(preset, facts, classes, sessionOfWeek(week));
  await updateSession(`w${week}`, stored => ({ ...stored, club_plan }), device);
}

async function nextLessons(device: Store, week: number) {
  const facts = { config: aClub().config, sessions: await device.classSessions.list() };
  const teams = await device.teams.list();
  // A week the device has no session for, such as week 5, is asked about with a bare session. The
  // answers come in the order of the teams, Sun before Moon.
  const session = (await device.classSessions.get(`w${week}`)) ?? sessionOfWeek(week);
  return teams.map(team => lessonOfClassOnDay(facts, classOfTeam(team), session)?.lesson);
}

// Gives the real date back, so that a Saturday set in one test does not reach the next.
afterEach(() => {
  vi.useRealTimers();
});

test.each<[string, Marks[], string]>([
  ['everybody of it was away', [WITHOUT_MOON], 'L03'],
  [
    'its last child was marked away after the others',
    [{ ada: 'P', uche: 'A' }, { obi: 'A' }],
    'L03',
  ],
  ['one child came', [{ ...WITHOUT_MOON, obi: 'P' }], 'L04'],
  ['one child has no mark', [{ ada: 'P', obi: 'A' }], 'L04'],
  ['no check-in was taken', [], 'L04'],
])('when %s, a class goes on with the right lesson', async (_, checkIns, lesson) => {
  const laptop = await deviceWith(records);
  await hold(laptop, 2, EVERYBODY);
  await hold(laptop, 3, ...checkIns);
  // Sun was there in weeks 2 and 3 and goes on to L04. Moon had L02 in week 2, so if it missed
  // week 3 it still needs L03.
  expect(await nextLessons(laptop, 4)).toEqual(['L04', lesson]);
});

test('classes of one level are taught together, so the one that was away goes on with the other', async () => {
  // Moon now shares Sun's level. In week 3 Ada's presence is enough for both classes to move on;
  // in week 4 nobody of the level comes, so L04 is due again in week 5.
  const laptop = await deviceWith({ ...records, teams: [SUN, { ...MOON, level: 'B1' }] });
  await hold(laptop, 2, EVERYBODY);
  await hold(laptop, 3, WITHOUT_MOON);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L04']);
  await hold(laptop, 4, { ...WITHOUT_MOON, ada: 'A' });
  expect(await nextLessons(laptop, 5)).toEqual(['L04', 'L04']);
});

test('the first lesson waits for a class that missed it, and its families practise what it has had', async () => {
  const laptop = await deviceWith(records);
  await hold(laptop, 2, WITHOUT_MOON);
  expect(await nextLessons(laptop, 3)).toEqual(['L03', 'L02']);
  await hold(laptop, 3, EVERYBODY);
  await hold(laptop, 4, WITHOUT_MOON);
  const facts = { config: aClub().config, sessions: await laptop.classSessions.list() };
  // Moon missed week 2, had L02 in week 3 and missed week 4, so what it practises in week 4 is
  // still L02, while Sun has reached L04.
  const practised = [SUN, MOON].map(team => lessonHadInWeek(facts, classOfTeam(team), 4)?.lesson);
  expect(practised).toEqual(['L04', 'L02']);
});

test('a class that missed the first day begins with the first lesson', async () => {
  // Here the days start in week 1, so the lesson that must not be skipped is L01.
  const laptop = await deviceWith({
    ...records,
    class_sessions: [1, 2].map(w => sessionOfWeek(w)),
  });
  await hold(laptop, 1, WITHOUT_MOON);
  expect(await nextLessons(laptop, 2)).toEqual(['L02', 'L01']);
  await hold(laptop, 2, EVERYBODY);
  expect(await nextLessons(laptop, 3)).toEqual(['L03', 'L02']);
});

test('a new phone gets the day on which such a class was last taught', async () => {
  const nextSaturday = `${saturdayOf(5)}T08:00:00.000Z`;
  const laptop = await deviceWith(records, nextSaturday);
  await hold(laptop, 2, EVERYBODY);
  for (const week of [3, 4]) await hold(laptop, week, WITHOUT_MOON);
  const phone = await deviceWith({}, nextSaturday);
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  // Sun was taught in weeks 2 to 4 and is due L05. Moon was last taught L02 in week 2, and the
  // phone, which began empty, can know that only from the bundle.
  expect(await nextLessons(phone, 5)).toEqual(['L05', 'L03']);
});

test('a phone with the check-in says the same, also when it puts a mark right', async () => {
  const laptop = await deviceWith(records, `${saturdayOf(3)}T14:00:00.000Z`);
  await hold(laptop, 2, EVERYBODY);
  const phone = await deviceWith(
    { ...records, class_sessions: await laptop.classSessions.list() },
    `${saturdayOf(3)}T14:00:00.000Z`,
  );
  await hold(laptop, 3, WITHOUT_MOON);
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  expect(await nextLessons(phone, 4)).toEqual(['L04', 'L03']);

  // One present child makes the day count as taught for Moon, although Obi stays marked away. The
  // laptop learns of it from the phone's results, and both must then move from L03 to L04.
  await checkIn(phone, 3, { uche: 'P' }, '13:30');
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone));
  for (const device of [laptop, phone]) {
    expect(await nextLessons(device, 4)).toEqual(['L04', 'L04']);
  }
});

// Each list is the club as it stands when the register is typed in. Children who came to Moon in
// week 4 have no say about week 3: a newcomer without a mark must not make Moon look taught, and
// neither must Ada's mark from when she was still in Sun.
test.each<[string, Student[]]>([
  ['the classes as they were', students],
  [
    'a child who joined since',
    [...students, { ...childOf('class-2', 'ife'), created_at: `${saturdayOf(4)}T06:00:00.000Z` }],
  ],
  [
    'a child placed for the first time since',
    [
      ...students,
      {
        ...childOf('class-2', 'new'),
        current_group: 'UGO_A2',
        group_assigned_at: `${saturdayOf(4)}T06:00:00.000Z`,
        last_assessed_at: `${saturdayOf(4)}T06:00:00.000Z`,
      },
    ],
  ],
  [
    'a child who has moved up to that class since',
    [
      assignToTeam(
        {
          ...students[0]!,
          current_group: 'UGO_A1',
          group_assigned_at: `${saturdayOf(1)}T12:00:00Z`,
        },
        MOON,
        `${saturdayOf(4)}T06:00:00.000Z`,
      ),
      ...students.slice(1),
    ],
  ],
])('a register typed in a week later, with %s, moves on what is planned next', async (_, now) => {
  const laptop = await deviceWith(records, `${saturdayOf(4)}T07:00:00.000Z`);
  await hold(laptop, 2, EVERYBODY);
  await hold(laptop, 3);
  await planWeek(laptop, 4);
  // No check-in was taken in week 3, so it counts as taught and the plan for week 4 starts with
  // L04 for both.
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L04']);
  vi.setSystemTime(`${saturdayOf(4)}T07:00:00`);
  await checkIn(laptop, 3, WITHOUT_MOON, '14:00', now);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L03']);
  // The correction has to move the plan forward again, not only back.
  await checkIn(laptop, 3, { uche: 'P' }, '15:00', now);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L04']);
});

test('a register typed in the next week moves on what is planned then, also where nobody ended the session', async () => {
  const laptop = await deviceWith(records, `${saturdayOf(4)}T07:00:00.000Z`);
  await hold(laptop, 2, EVERYBODY);
  // Both weeks are planned but neither is ended, so the check-in alone has to move Moon's lesson
  // in week 4.
  for (const week of [3, 4]) await planWeek(laptop, week);
  vi.setSystemTime(`${saturdayOf(4)}T07:00:00`);
  await checkIn(laptop, 3, WITHOUT_MOON);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L03']);
});

// The columns are the marks sent ahead, the moves by child, the marks of the day and Moon's next
// lesson. In the third row Obi moves to Sun, so Uche, who is away, is all that is left of Moon and
// L03 waits. In the last row Moon is empty, which does not count as a missed lesson.
test.each<[string, Marks, Record<string, string>, Marks, string]>([
  ['still away', { uche: 'A' }, {}, WITHOUT_MOON, 'L03'],
  ['joined by a child who comes', WITHOUT_MOON, { ada: 'class-2' }, { ada: 'P' }, 'L04'],
  ['left by the one who comes', { uche: 'A' }, { obi: 'class-1' }, { ada: 'P', obi: 'P' }, 'L03'],
  ['left by all', WITHOUT_MOON, { obi: 'class-1', uche: 'class-1' }, { ada: 'P' }, 'L04'],
])('after families sent word, a class %s goes on with the right lesson', async (...of) => {
  const [, word, moves, onTheDay, lesson] = of;
  const moved = students.map(child => ({
    ...child,
    team_id: moves[child.student_id] ?? child.team_id!,
  }));
  // The move is stored either before the day's check-in or after it but before the session ends.
  // Both orders must give the same lesson.
  for (const isMovedByEnd of [false, true]) {
    const laptop = await deviceWith(records);
    await hold(laptop, 2, EVERYBODY);
    await checkIn(laptop, 3, word, '07:00');
    if (!isMovedByEnd) await laptop.students.putMany(moved);
    await checkIn(laptop, 3, onTheDay, '10:00', isMovedByEnd ? students : moved);
    if (isMovedByEnd) await laptop.students.putMany(moved);
    // Without marks this only ends the session.
    await hold(laptop, 3);
    expect(await nextLessons(laptop, 4)).toEqual(['L04', lesson]);
  }
});

test('a phone that ended the day without knowing who had joined a level leaves no lesson out or double', async () => {
  const now = `${saturdayOf(3)}T14:00:00.000Z`;
  const laptop = await deviceWith(records, now);
  await hold(laptop, 2, EVERYBODY);
  const class_sessions = await laptop.classSessions.list();
  const phone = await deviceWith({ ...records, class_sessions }, now);
  // The phone is not told of this move. It sees Moon's two children away and keeps L03, while on
  // the laptop Ada belongs to Moon and was there.
  await laptop.students.putMany([{ ...students[0]!, team_id: 'class-2' }]);
  await hold(phone, 3, WITHOUT_MOON);
  expect(await nextLessons(phone, 4)).toEqual(['L04', 'L03']);

  const results = await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone);
  await merge(laptop, results, undefined, true);
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  for (const device of [laptop, phone]) {
    // With the move and the marks brought together, Moon was taught in week 3, so both devices
    // must agree on L04.
    expect(await nextLessons(device, 4)).toEqual(['L04', 'L04']);
  }
});

test('a laptop brought back from an older backup takes the days since as they were noted', async () => {
  const joined = [{ ...students[0]!, team_id: 'class-2' }, ...students.slice(1)];
  const now = `${saturdayOf(3)}T14:00:00.000Z`;
  const phone = await deviceWith({ ...records, students: joined }, now);
  await hold(phone, 2, EVERYBODY);
  await checkIn(phone, 3, { ada: 'P', obi: 'A', uche: 'A' }, '10:00', joined);
  await hold(phone, 3);

  // The backup has no class days and still lists Ada in Sun. Judged by that list, Moon would have
  // missed week 3 and be due L03; the phone noted the day with Ada in Moon, so L04 is right.
  const laptop = await deviceWith({ ...records, class_sessions: [] }, now);
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone), undefined, true);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L04']);
});

test('classes that were left empty bring no show into a plan', async () => {
  const STAR = aClass({ team_id: 'class-3', name: 'Star', level: 'INT' });
  // Only Sun has a child. The two empty classes are one lesson ahead, so their influence on the
  // plan can be told from Sun's own.
  const had = { 'class-1': 'L10', 'class-2': 'L11', 'class-3': 'L11' } as const;
  // Lessons are keyed by block and class, for example station_split-1@class-2.
  const lessons = Object.entries(had).map(
    ([team, lesson]) => [`station_split-1@${team}`, { pack: 'SEASON_A', lesson }] as const,
  );
  const club_plan = aPlan([aBlock('station_split')], { lessons: Object.fromEntries(lessons) });
  const ended_at = `${saturdayOf(2)}T12:00:00.000Z`;
  const laptop = await deviceWith({
    students: students.slice(0, 1),
    teams: [SUN, MOON, STAR],
    class_sessions: [sessionOfWeek(2, { ada: 'P' }, { club_plan, ended_at }), sessionOfWeek(3)],
  });
  const storyOf = async () => {
    const { club_plan: plan } = (await laptop.classSessions.get('w3'))!;
    return plan?.lessons?.['storytelling-1@class-1']?.lesson;
  };
  vi.setSystemTime(`${saturdayOf(3)}T08:00:00`);
  await planWeek(laptop, 3);
  // L12 follows the L11 of the empty classes. Once the taught days are followed, only Sun's L10
  // counts and the story becomes L11.
  expect(await storyOf()).toBe('L12');
  await followTaughtDays('club-1', {}, laptop);
  expect(await storyOf()).toBe('L11');

  // With the plan taken out of the stored session, ending it has to arrive at L11 without the
  // earlier correction.
  await updateSession('w3', ({ club_plan: _, ...stored }) => stored, laptop);
  await finishSession(sessionOfWeek(3), 'teacher-1', laptop);
  expect(await storyOf()).toBe('L11');
});

test.each(['before', 'after'])(
  'the first lesson of a first day that had no time for it comes next, hidden %s End session',
  async when => {
    const { store, setNow } = await memoryStore();
    // The date and the store's clock are separate, so both are set to the same moment.
    const setTime = (time: string) => {
      vi.setSystemTime(time);
      setNow(new Date().toISOString());
    };
    await store.cohorts.put(aClub());
    await store.teams.putMany([SUN, MOON]);
    await store.students.putMany(students);
    const firstDay = planFromPreset('week1_baseline', null);
    // Everybody is marked present, so a lesson that comes again is due to the hidden block and not
    // to a class that was away.
    await store.classSessions.putMany([
      sessionOfWeek(1, EVERYBODY, { club_plan: firstDay }),
      sessionOfWeek(2),
    ]);
    // Runs once in each case, either before the block is hidden or after it.
    const end = () => finishSession(sessionOfWeek(1), 'teacher-1', store);
    setTime(`${saturdayOf(1)}T13:00:00`);
    await planWeek(store, 2);
    if (when === 'after') await end();
    // Until the block is hidden, the first day counts as having taught L01.
    expect(await nextLessons(store, 2)).toEqual(['L02', 'L02']);
    // Switches off the last block of the first day's plan. Week 2 was planned before this, so its
    // stored lessons must go back from L02 to L01.
    const hide = (session: ClassSession) => ({
      ...session,
      club_plan: setBlockEnabled(session.club_plan!, firstDay.blocks.length - 1, false),
    });
    await updatePlan('w1', hide, true, store);
    if (when === 'before') await end();
    expect(await nextLessons(store, 2)).toEqual(['L01', 'L01']);
  },
);
