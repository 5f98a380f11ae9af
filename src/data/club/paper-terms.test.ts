/*
 * Plays eight club days of a club that works from paper, with chance deciding when papers are
 * printed, registers typed in and days rained off. The test decides what happens on which day, and
 * the object from aPaperClub() carries it out on a store in memory. Beside the store, that object
 * keeps two maps of its own, the papers printed for each date and the lessons really taught from
 * them. At the end these are compared with the lessons that the store counts. On a day when the
 * laptop is used, openOn() has to come first, because it moves the clocks and settles past days.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf, localDate } from '../../base/dates.ts';
import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import {
  lessonOfClassOnDay,
  withComingLessons,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { planClassesOf } from '../../rules/club/classes/taught-levels.ts';
import { markUnmarked } from '../../rules/club/sessions/attendance.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { lessonNumber } from '../../rules/model/lesson-ids.ts';
import { dayBeforeOnPaper } from '../../rules/print/later-day.ts';
import { aChild, aClass, aClub } from '../../testing/club/club.ts';
import { saturdayOf } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { deleteSession } from './delete-session.ts';
import { noteLessonsOnPaper, notePrintedCards } from './lessons-on-paper.ts';
import { followTaughtDays, updatePlan } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';

const CLUB = aClub();
const TEAMS = [aClass(), aClass({ team_id: 'class-2', name: 'Lions', level: 'INT' })];
const STUDENTS = TEAMS.map(({ team_id }) => aChild({ student_id: `of ${team_id}`, team_id }));
/**
 * Papers may be printed for up to three days beyond these.
 */
const DAYS = 8;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * The laptop stays at home. Two days before a club day an adult prints for one or four of them, unless the papers are
 * there; registers are typed in when somebody has time, some never, and some days it rains. These seeds have failed.
 */
test.each([
  [7, 'SATURDAYS'],
  [12, 'SATURDAYS'],
  [31, 'SATURDAYS'],
  [29, 'WEDNESDAYS, TOO'],
  [37, 'WEDNESDAYS, TOO'],
] as const)(
  'no class of a paper club misses or repeats a lesson, and each register counts for that of its papers, seed %i, %s',
  async (seed, weekdays) => {
    // One source feeds every choice here and inside the club. Adding, removing or moving a single
    // random() call changes all the choices after it, and a seed then plays a different term.
    const random = seededRandom(seed);
    const dateAt = (at: number) => (weekdays === 'SATURDAYS' ? saturdayOf(at + 1) : halfWeek(at));
    const club = await aPaperClub(random);
    const untold: ClubDay[] = [];
    const typeInAny = async () => {
      const day = pickFrom(untold, random)!;
      // Taken off the list before it is typed in, so no day is told twice. Registers come in any
      // order, not by date.
      untold.splice(untold.indexOf(day), 1);
      await club.typeIn(day);
    };
    for (let at = 0; at < DAYS; at += 1) {
      const date = dateAt(at);
      const last = at > 0 ? dateAt(at - 1) : saturdayOf(0);
      // Only the days strictly between two club days, since the laptop is not used on a club day
      // itself.
      for (let day = dayNumberOf(last) + 1; day < dayNumberOf(date); day += 1) {
        const isPrintDay = day === dayNumberOf(date) - 2;
        // The groups of the second day follow from the first day's tests.
        const isTyping = untold.length > 0 && (at === 1 || random() < 0.3);
        if (!isPrintDay && !isTyping) continue;
        await club.openOn(dateOfDay(day));
        if (isTyping) await typeInAny();
        const coming = random() < 0.3 ? 4 : 1;
        const dates = Array.from({ length: coming }, (_, i) => dateAt(at + i));
        if (await club.needsPapers(date, isPrintDay)) await club.print(dates);
      }
      const hasMet = at === 0 || random() < 0.85;
      if (hasMet) club.teach(date);
      // A day that was rained off is always told of in the end, and so is the first. Of the other
      // days about one in ten never gets its register, and must still count for the lesson of its
      // papers.
      if (!hasMet || at === 0 || random() < 0.9) untold.push({ date, hasMet });
      if (untold.length > 0 && random() < 0.2) {
        await club.openOn(dateOfDay(dayNumberOf(date) + 1));
        await typeInAny();
      }
    }
    await club.openOn(dateOfDay(dayNumberOf(dateAt(DAYS - 1)) + 3));
    while (untold.length > 0) await typeInAny();

    const { taught, counted } = await club.lessons();
    expect(counted).toEqual(taught);
    // On the first day held both classes have lesson 1, on the second lesson 2, and so on: [[1,
    // 1], [2, 2], ...]. A lesson missed or repeated breaks the row.
    expect(taught).toEqual(taught.map((_, i) => [i + 1, i + 1]));
  },
);

interface ClubDay {
  readonly date: string;
  readonly hasMet: boolean;
}

interface Papers {
  /** Of each class. */
  readonly lessons: readonly number[];
  readonly printedOn: string;
  /** The day whose papers come first, should any be left over. */
  readonly after: string | undefined;
}

/** Saturdays, and the Wednesdays between them. */
function halfWeek(at: number): string {
  // 0 gives the Saturday of week 1, 1 the Wednesday before the Saturday of week 2, and 2 that
  // Saturday.
  const saturday = dayNumberOf(saturdayOf(1 + Math.ceil(at / 2)));
  return dateOfDay(at % 2 === 0 ? saturday : saturday - 3);
}

async function aPaperClub(random: RandomSource) {
  const { store, setNow } = await memoryStore();
  await store.cohorts.put(CLUB);
  await store.teams.putMany(TEAMS, { keepStamp: true });
  await store.students.putMany(STUDENTS, { keepStamp: true });
  const papers = new Map<string, Papers>();
  const taught = new Map<string, readonly number[]>();

  const read = async () => {
    const sessions = await store.classSessions.list();
    return { config: CLUB.config, sessions, students: STUDENTS, teams: TEAMS };
  };
  const sessionOn = async (date: string) =>
    (await store.classSessions.list()).find(({ session_date }) => session_date === date);
  const lessonsOn = (session: ClassSession, sessions: readonly ClassSession[]) =>
    TEAMS.map(team => {
      const facts = { config: CLUB.config, sessions };
      return lessonNumber(lessonOfClassOnDay(facts, classOfTeam(team), session)!.lesson);
    });
  // Adds the lessons of coming days as seen from today, so the clock has to stand on the day of
  // printing.
  const factsToCome = async () => {
    const classes = planClassesOf({ students: STUDENTS, teams: TEAMS });
    return { ...withComingLessons(await read(), classes, localDate()), classes };
  };

  /** As the Schedule Builder does. */
  const plan = async (session: ClassSession) => {
    const { classes, ...facts } = await factsToCome();
    const preset = planFromPreset('club_standard_120', null);
    const club_plan = withSessionLessons(preset, facts, classes, session);
    await updatePlan(session.class_session_id, held => ({ ...held, club_plan }), true, store);
  };
  // The papers that an adult really takes along. It goes back through `after` to the oldest pile
  // in the chain and takes that one unless its lesson, or a later one, has been taught. If papers
  // for lesson 3 were left over from a rained-off day, they are used before those for lesson 4.
  // The first class speaks for both, as they move in step.
  const papersFor = (date: string): Papers => {
    const own = papers.get(date)!;
    const before = own.after && papers.has(own.after) ? papersFor(own.after) : own;
    const isUsedUp = [...taught.values()].some(([lesson]) => lesson! >= before.lessons[0]!);
    return isUsedUp ? own : before;
  };

  return {
    openOn: async (date: string) => {
      vi.setSystemTime(`${date}T19:00:00`);
      // The store's clock is set from Date, so Date has to be moved first.
      setNow(new Date().toISOString());
      await followTaughtDays(CLUB.cohort_id, {}, store);
    },
    /** None are there, or the dashboard says that they are of other lessons. */
    needsPapers: async (date: string, isPrintDay: boolean) => {
      const old = papers.get(date);
      if (!old) return isPrintDay;
      const changedOn = await noteLessonsOnPaper(await read(), store);
      // Dates are compared as text. A change on the day of printing or later calls for new papers;
      // no change gives '', which comes before any date.
      return (changedOn((await sessionOn(date))!.class_session_id) ?? '') >= old.printedOn;
    },
    print: async (dates: readonly string[]) => {
      // All sessions are made before any lesson is looked up, because the lessons of the later
      // days depend on the days before them.
      for (const date of dates) {
        if (await sessionOn(date)) continue;
        const { session } = await createSession(CLUB, date, {}, store);
        if (random() < 0.2) await plan(session);
      }
      await noteLessonsOnPaper(await read(), store);
      const { sessions } = await factsToCome();
      const printedOn = localDate();
      for (const date of dates) {
        const session = (await sessionOn(date))!;
        const before = dayBeforeOnPaper(session, (await read()).sessions, printedOn);
        const lessons = lessonsOn(session, sessions);
        papers.set(date, { lessons, printedOn, after: before?.session_date });
        await notePrintedCards(session, before, store);
      }
    },
    // Keeps the lessons as they are now, so papers printed again later do not change what was
    // taught.
    teach: (date: string) => taught.set(date, papersFor(date).lessons),
    typeIn: async ({ date, hasMet }: ClubDay) => {
      const session = (await sessionOn(date))!;
      // The short way is to delete a day that was rained off; the long way marks everybody absent.
      // For a day that was held, the same draw decides whether it is also ended.
      const isShort = random() < 0.4;
      if (!hasMet && isShort) return deleteSession(session, store);
      const now = store.nowIso();
      const context = { now, device_id: await store.deviceId(), sessions: [] };
      const ids = STUDENTS.map(({ student_id }) => student_id);
      const marks = markUnmarked(session, ids, hasMet ? 'P' : 'A', context);
      const saved = await saveAttendance(session.class_session_id, marks, await read(), store);
      await saved?.following;
      if (hasMet && isShort) await finishSession(session, 'teacher-1', store);
    },
    lessons: async () => {
      const { sessions } = await read();
      const held = [...taught.keys()].map(
        date => sessions.find(({ session_date }) => session_date === date)!,
      );
      const counted = held.map(session => lessonsOn(session, sessions));
      return { taught: [...taught.values()], counted };
    },
  };
}
