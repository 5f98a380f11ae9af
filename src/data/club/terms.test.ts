/*
 * Plays seasons step by step and compares the lessons that the big screen taught with an expected
 * row. `aClubOf` sets up a club on a device of its own, and its `does` reads a step, sets the
 * clock and then plans, checks in, starts, ends or deletes a session through the functions under
 * test. After a day that was held it notes the lesson of the class Sun, which is later compared
 * with what the stored sessions say. Steps must run one after another, as they work on the
 * sessions and the date that earlier ones left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import {
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { readyMadePlan } from '../../rules/club/run/ready-made-plan.ts';
import { markUnmarked } from '../../rules/club/sessions/attendance.ts';
import type { LessonPlan } from '../../rules/course/plan/lesson-plan.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { setBlockEnabled } from '../../rules/course/plan/plan-edits.ts';
import { setBlockLesson } from '../../rules/course/plan/plan-lesson-edits.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { deleteSession } from './delete-session.ts';
import { updatePlan, updateRun } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';
import { settlePlans } from './taught-lessons.ts';

const CLUB = aClub();
const SUN = aClass({ team_id: 'sun', name: 'Sun' });
const MOON = aClass({ team_id: 'moon', name: 'Moon', level: 'B2' });
const TEAMS = [SUN, MOON];
/**
 * One child for each class, so leaving out the children of Sun means that the whole class is away.
 */
const STUDENTS = TEAMS.map(({ team_id }) => aChild({ student_id: `of ${team_id}`, team_id }));

beforeEach(() => {
  // Only `Date` is faked. Real timers go on running, so nothing that waits for one gets stuck.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

/*
 * Each step is what somebody does: "run 2" checks the children in on the Saturday of week 2 and starts the big screen,
 * "show" only starts it, "mark" only checks in, "type in" does so the Friday after. What is planned, picked or deleted is
 * so on the Friday before the next Saturday. The last column is what the big screen taught Sunrise on each day held.
 */
test.each([
  ['planned weeks ahead', 'plan 2, plan 3, plan 4, run 1, run 2, run 3, run 4', 'L01 L02 L03 L04'],
  ['run directly, without a plan', 'run 1, run 2, run 3, run 4', 'L01 L02 L03 L04'],
  ['only checked in', 'mark 1, mark 2, run 3', 'L01 L02 L03'],
  ['checked in from a list on paper, later', 'run 1, type in 2, run 3', 'L01 L02 L03'],
  ['no session for some weeks', 'run 1, run 2, run 8, run 9', 'L01 L02 L03 L04'],
  ['planned and rained off', 'run 1, plan 2, plan 3, plan 4, run 3, run 4', 'L01 L02 L03'],
  ['rained off, and "End session" pressed', 'run 1, plan 2, end 2, run 3', 'L01 L02'],
  ['rained off, its session deleted', 'run 1, plan 2, plan 3, delete 2, run 3', 'L01 L02'],
  ['a lesson picked for a rained-off day', 'run 1, pick 2 L07, plan 3, run 3', 'L01 L02'],
  [
    'a lesson picked for a day that was held',
    'run 1, pick 2 L07, plan 3, run 2, run 3',
    'L01 L07 L08',
  ],
  ['big screen opened, then nobody came', 'run 1, show 2, run 3', 'L01 L02 L03'],
  ['...and that session deleted', 'run 1, plan 3, show 2, delete 2, run 3', 'L01 L02 L02'],
  ['everybody of the class was away', 'run 1, run 2 without sun, run 3', 'L01 L02 L03'],
  [
    '...and its lesson picked again',
    'run 1, run 2 without sun, pick 3 L02, run 3, run 4',
    'L01 L02 L02 L03',
  ],
  ['its groups hidden in the plan', 'run 1, hide groups 2, run 2, run 3', 'L01 L02 L02'],
  ['no time for the first lesson', 'hide first lesson 1, run 1, run 2, run 3', 'L01 L01 L02'],
  ['first assessments, then two weeks of rain', 'run 1, run 4, run 5', 'L01 L02 L03'],
  ['tried out on the Friday before', 'run 1, plan 2, try out 3, run 2, run 3', 'L01 L02 L03'],
])('%s', async (_, steps, expected) => {
  const club = await aClubOf('laptop');
  for (const step of steps.split(', ')) await club.does(step);
  // A lesson picked for a day counts once the day is held: after L07 in week 2 comes L08. If week
  // 2 is rained off, the pick leaves no trace and week 3 teaches L02.
  expect(club.taught.join(' ')).toBe(expected);
  // Nothing changes by itself what a day says that it has taught.
  const known = await club.lessonsOnRecord();
  expect(known).toEqual(club.onRecord());
});

test.each([
  ['a phone runs a day', 'L01 L02 L03 L04', true],
  ['a phone that has not heard of last Saturday repeats its lesson', 'L01 L02 L02 L03', false],
])('%s, and the laptop goes on from it', async (_, expected, hasHeard) => {
  // Two separate stores that know of each other only through `send`, so the moment of sending
  // decides what the phone has heard.
  const [laptop, phone] = [await aClubOf('laptop'), await aClubOf('phone')];
  const send = async (kind: 'ROSTER' | 'FULL', from: typeof laptop, to: typeof laptop) => {
    await merge(to.store, await buildBundle(CLUB, kind, null, from.store), undefined);
    // The plans that came with the bundle are settled right after the merge, before the next step
    // builds on them.
    await settlePlans(CLUB.cohort_id, to.store);
  };
  await laptop.does('run 1');
  await laptop.does('plan 4');
  // Sent before week 2, the phone knows of L01 only and so teaches L02 again in week 3. Sent after
  // it, the phone goes on with L03.
  if (!hasHeard) await send('ROSTER', laptop, phone);
  await laptop.does('run 2');
  if (hasHeard) await send('ROSTER', laptop, phone);
  await phone.does('run 3');
  await send('FULL', phone, laptop);
  await laptop.does('run 4');
  // The laptop held weeks 1, 2 and 4 and the phone week 3, so its lesson goes between the second
  // and the third of the laptop's.
  const [first, second, fourth] = laptop.taught;
  expect([first, second, ...phone.taught, fourth].join(' ')).toBe(expected);
});

test('a class made in mid-season starts beside the others of its level', async () => {
  const club = await aClubOf('laptop');
  for (const step of ['run 1', 'run 2', 'run 3']) await club.does(step);
  // The new class has the default level, as Sun does, and no lessons behind it. It must still get
  // L04 in week 4 and not begin at L01.
  await club.store.teams.put(aClass({ team_id: 'new', name: 'Rays' }));
  await club.does('run 4');
  expect(await club.lessonOf('new', 4)).toBe('L04');
});

/**
 * Builds a club on its own store and gives the means to act on it. The records go in with
 * `keepStamp`, so that two devices start from copies with the same stamps and neither looks newer
 * in a merge.
 */
async function aClubOf(device: string) {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(CLUB, { keepStamp: true });
  await store.teams.putMany(TEAMS, { keepStamp: true });
  await store.students.putMany(STUDENTS, { keepStamp: true });
  // The day number of the Friday on which people plan, pick and delete; 0 until the first step has
  // set it.
  let friday = 0;
  const taught: LessonId[] = [];
  // Grows along with `taught`: the lesson at one index belongs to the week at the same index here.
  const held: number[] = [];

  // Two clocks have to agree: `localDate` reads the faked `Date`, while the store has its own. The
  // time has no zone, so it's the local one, and is turned into UTC for the store.
  const openOn = (date: string, time: string) => {
    vi.setSystemTime(`${date}T${time}`);
    setNow(new Date().toISOString());
  };
  const sessions = () => store.classSessions.list();
  // Gives the session of that Saturday and creates it only when there is none, so planning a week
  // and running it later work on the same record.
  const sessionOf = async (week: number) => {
    const date = saturdayOf(week);
    const known = (await sessions()).find(({ session_date }) => session_date === date);
    return known ?? (await createSession(CLUB, date, {}, store)).session;
  };
  // Reads the sessions anew at each call, so it tells what the records say now. The week must have
  // a session, which a deleted one no longer has.
  const lessonOf = async (team_id: string, week: number) => {
    const session = (await sessions()).find(day => day.session_date === saturdayOf(week))!;
    const team = (await store.teams.get(team_id))!;
    const facts = { config: CLUB.config, sessions: await sessions() };
    return lessonOfClassOnDay(facts, classOfTeam(team), session)!.lesson;
  };
  /** As the Schedule Builder does, which shows and edits the whole plan. */
  const edit = async (week: number, change: (plan: LessonPlan) => LessonPlan) => {
    const session = await sessionOf(week);
    const classes = planClassesOf({ students: STUDENTS, teams: TEAMS });
    const given = { config: CLUB.config, sessions: await sessions() };
    // The coming lessons are reckoned from today's date, so the clock must be set before an edit.
    // `does` sees to that.
    const facts = withComingLessons(given, classes, localDate());
    const plan = session.club_plan ?? readyMadePlan(given, session);
    const shown = withSessionLessons(plan, facts, classes, session);
    const club_plan = change({ ...shown, schedule_name: `Plan of ${localDate()}` });
    // The whole plan is stored, with the lessons as shown, even when `change` gives it back as it
    // was. The step `plan` relies on this.
    await updatePlan(session.class_session_id, day => ({ ...day, club_plan }), true, store);
  };
  // Starts the big screen. A session without a plan runs on a ready-made one that is used only to
  // work out the run and isn't stored from here; only `timeline_run` is set.
  const start = async (session: ClassSession) => {
    const plan = session.club_plan ?? readyMadePlan({ config: CLUB.config, sessions: [] }, session);
    const timeline_run = startPlanRunAtSegment(plan, null, store.nowIso(), null);
    await updateRun(session.class_session_id, day => ({ ...day, timeline_run }), store);
  };
  // Marks the children present, except those of the class in `without`. The empty default matches
  // no class id, so then nobody is left out.
  const checkIn = async (session: ClassSession, without = '') => {
    const context = { now: store.nowIso(), device_id: device, sessions: [] };
    const here = STUDENTS.filter(({ team_id }) => team_id !== without);
    const ids = here.map(({ student_id }) => student_id);
    const marks = markUnmarked(session, ids, 'P', context);
    const known = { sessions: await sessions(), students: STUDENTS };
    await saveAttendance(session.class_session_id, marks, known, store);
  };
  const note = async (week: number) => {
    held.push(week);
    taught.push(await lessonOf('sun', week));
  };

  const does = async (step: string) => {
    // `run 2 without sun` splits into `run`, `2` and `without sun`. The deed may contain spaces,
    // as in `hide first lesson 1`, and the week is a single digit, so a step can name no week
    // after 9.
    const [, deed, number, more = ''] = /^([a-z ]+) (\d)(?: (.*))?$/.exec(step)!;
    const week = Number(number);
    const isOnDay = ['run', 'show', 'mark'].includes(deed!);
    // A day that was held moves the planning to the Friday six days later, the eve of the next
    // Saturday. Other steps keep that Friday, and before any day was held it's the eve of week 1.
    // After `run 1`, both `plan 2` and `plan 4` therefore happen on the Friday before week 2.
    friday = isOnDay ? dayNumberOf(saturdayOf(week)) + 6 : friday || dayNumberOf(saturdayOf(1)) - 1;
    if (isOnDay) openOn(saturdayOf(week), '10:00:00');
    else
      openOn(
        dateOfDay(deed === 'type in' ? dayNumberOf(saturdayOf(week)) + 6 : friday),
        '19:00:00',
      );
    const session = await sessionOf(week);
    if (deed === 'run' || deed === 'mark' || deed === 'type in') {
      await checkIn(session, more.replace('without ', ''));
    }
    // The session is read again because the check-in has just written to it, and the copy from
    // above doesn't have those changes.
    if (deed === 'run' || deed === 'show') await start(await sessionOf(week));
    // Comes after the start, so that the lesson noted is the one that the big screen has. Trying
    // out on a Friday isn't a day held and is left out.
    if (isOnDay || deed === 'type in') await note(week);
    if (deed === 'try out') await start(session);
    if (deed === 'plan') await edit(week, plan => plan);
    if (deed === 'end') await finishSession(session, 'teacher-1', store);
    if (deed === 'delete') await deleteSession(session, store);
    if (deed === 'pick') {
      const lesson = { pack: 'SEASON_A', lesson: more as LessonId } as const;
      // The pick is made for Sun alone, the class whose lesson `note` records.
      await edit(week, plan => setBlockLesson(plan, 'station_split-1@sun', lesson));
    }
    if (deed?.startsWith('hide')) {
      const isHidden = deed === 'hide groups' ? 'station_split' : 'custom_card';
      // The plan is passed on from block to block, so that all blocks of the type end up hidden.
      // The types and positions are read from the plan as it was opened.
      await edit(week, plan =>
        plan.blocks.reduce(
          (result, { block_type }, i) =>
            block_type === isHidden ? setBlockEnabled(result, i, false) : result,
          plan,
        ),
      );
    }
  };
  return {
    store,
    taught,
    does,
    lessonOf,
    // Maps each week held to the lesson noted on that day.
    onRecord: () => Object.fromEntries(held.map((week, i) => [week, taught[i]])),
    // Reads the lessons from the stored sessions once more, in the same form as `onRecord`. A
    // deleted session can't be asked, so its week takes the lesson noted then: after `show 2,
    // delete 2`, week 2 comes from `taught` and the others from the store.
    lessonsOnRecord: async () => {
      const dates = new Set((await sessions()).map(({ session_date }) => session_date));
      const kept = held.filter(week => dates.has(saturdayOf(week)));
      const entries = held.map(async (week, i) => [
        week,
        kept.includes(week) ? await lessonOf('sun', week) : taught[i],
      ]);
      return Object.fromEntries(await Promise.all(entries));
    },
  };
}
