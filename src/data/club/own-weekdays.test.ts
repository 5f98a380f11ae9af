/*
 * Simulates six weeks of a club whose classes have their own weekdays, with the timetable drawn
 * from a seed. Each morning a session is created and the children expected at it are compared with
 * those whose classes really come. Attendance is then saved, the lesson of each class is noted and
 * the session is finished. Later days depend on the sessions stored earlier, so the loop must run
 * in date order. Faults are gathered as text and compared at the end, so that one failure shows
 * all of them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { seededRandom } from '../../base/seeded-random.ts';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { childrenExpectedOn } from '../../rules/model/childrens-days.ts';
import { lessonNumber } from '../../rules/model/lesson-ids.ts';
import { TRACKS } from '../../rules/model/tracks.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { pickFrom } from '../../testing/sync/random-edits.ts';
import { followTaughtDays } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';

const MONDAY = dayNumberOf('2026-01-05');
/**
 * Days counted from Monday, to be added to `MONDAY` and whole weeks.
 */
const [TUESDAY, THURSDAY, FRIDAY] = [1, 3, 4];
const WEEKS = [0, 1, 2, 3, 4, 5];

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Some classes come on Tuesdays, some on Thursdays, some on both. On one holiday all come together on the other day, and
 * one Thursday is held on Friday. These seeds have failed.
 */
test.each([4, 8, 14, 24, 32])(
  'each class has every lesson once on its own days, to which only its children are expected, seed %i',
  async seed => {
    // Every choice comes from this one sequence. Adding, removing or reordering a draw gives each
    // seed a different timetable, and the seeds listed above would no longer stand for the cases
    // they were kept for.
    const random = seededRandom(seed);
    const { store, setNow } = await memoryStore();
    const at = (time: string) => {
      vi.setSystemTime(time);
      setNow(new Date().toISOString());
    };
    // Falls in week 2 or 3. `day` is the one that is dropped; on the other day of that week all
    // classes come.
    const holiday = {
      week: 2 + Math.floor(random() * 2),
      day: pickFrom([TUESDAY, THURSDAY], random)!,
    };
    // The loop ends with week 5, so a draw of 9 means that no Thursday is moved.
    const fridayWeek = pickFrom([0, 5, 9], random)!;
    const ofBoth = [TUESDAY, THURSDAY];
    // The first class gets Tuesday, the second Thursday and the third a drawn choice. Any track
    // after that has no days and is filtered out.
    const classes = TRACKS.map((level, i) => ({
      team: aClass({ team_id: `class-${i}`, name: level, level }),
      days: [[TUESDAY], [THURSDAY], pickFrom([[TUESDAY], [THURSDAY], ofBoth], random)!][i] ?? [],
      ids: Array.from({ length: 3 + Math.floor(random() * 4) }, (_, n) => `${level} ${n}`),
      taught: [] as number[],
    })).filter(({ days }) => days.length > 0);
    const teams = classes.map(({ team }) => team);
    const students = classes.flatMap(({ team, ids }) =>
      ids.map(id => aChild({ student_id: id, learner_code: id, team_id: team.team_id })),
    );
    await store.cohorts.put(aClub());
    await store.teams.putMany(teams, { keepStamp: true });
    await store.students.putMany(students, { keepStamp: true });

    const known = new Set<string>();
    const faults: string[] = [];
    for (const week of WEEKS) {
      for (const day of ofBoth) {
        if (week === holiday.week && day === holiday.day) continue;
        const isForAll = week === holiday.week;
        const weekday = day === THURSDAY && week === fridayWeek && !isForAll ? FRIDAY : day;
        const date = dateOfDay(MONDAY + 7 * week + weekday);
        // Goes by `day` and not by `weekday`: when Thursday is held on Friday, it is still the
        // Thursday classes that come.
        const own = classes.filter(({ days }) => isForAll || days.includes(day));
        const ownIds = own.flatMap(({ ids }) => ids);
        at(`${date}T08:00:00`);
        await followTaughtDays('club-1', {}, store);
        const { session } = await createSession(aClub(), date, {}, store);
        const sessions = await store.classSessions.list();
        const expected = childrenExpectedOn(session, students, sessions)
          .filter(child => child.active)
          .map(child => child.student_id);
        // Only children who have come before must be expected. On the day when all come together
        // this isn't checked.
        const hidden = isForAll ? [] : ownIds.filter(id => known.has(id) && !expected.includes(id));
        if (hidden.length > 0) faults.push(`${date} hides ${hidden}`);
        // Expectations may be blurred in the holiday week and the one after. With the holiday in
        // week 2, strangers are counted from week 4 on.
        const isSettled = week > holiday.week + 1;
        const others = isSettled ? expected.filter(id => !ownIds.includes(id)) : [];
        // Who was ill on its own day since the holiday may still come.
        if (others.length > 2) faults.push(`${date} expects ${others}`);

        // One child of each class stays away and gets no mark, so the lessons have to be right
        // without full attendance.
        const away = own.map(({ ids }) => pickFrom(ids, random)!);
        const here = ownIds.filter(id => !away.includes(id));
        at(`${date}T10:00:00`);
        const present = marks(Object.fromEntries(here.map(id => [id, 'P' as const])), date);
        await saveAttendance(
          session.class_session_id,
          present,
          { sessions, students, teams },
          store,
        );
        // Read again after saving, because the list from the morning doesn't hold today's
        // attendance.
        const facts = { config: aClub().config, sessions: await store.classSessions.list() };
        const held = facts.sessions.find(each => each.session_date === date)!;
        for (const { team, taught } of own) {
          taught.push(lessonNumber(lessonOfClassOnDay(facts, classOfTeam(team), held)!.lesson));
        }
        for (const id of here) known.add(id);
        at(`${date}T13:00:00`);
        await finishSession(session, 'teacher-1', store);
      }
    }
    for (const { taught, team } of classes) {
      // The first lesson taught must be 1, the second 2, and so on. A skipped, repeated or swapped
      // lesson breaks this at its position.
      if (taught.some((lesson, i) => lesson !== i + 1)) faults.push(`${team.name} has ${taught}`);
    }
    expect(faults).toEqual([]);
  },
);
