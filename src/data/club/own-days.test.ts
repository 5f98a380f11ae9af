/*
 * Plays several weeks of a club with two classes and checks that neither skips a lesson when they
 * come on different weekdays. Each row of the table is a calendar of days with the children who
 * come. For every day the test opens a session in the morning, notes the lesson given to the
 * classes that come, saves attendance and finishes the session. Each day builds on the sessions
 * stored before it, so the steps must stay in this order.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dateOfDay, dayNumberOf } from '../../base/dates.ts';
import { lessonOfClassOnDay } from '../../rules/club/classes/session-lessons.ts';
import { attendanceSummary } from '../../rules/club/figures/attendance-figures.ts';
import { markUnmarked } from '../../rules/club/sessions/attendance.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { followTaughtDays } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';

beforeEach(() => {
  // Only `Date` is faked. Real timers keep running, so asynchronous store calls can still finish.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

const students = ['ada', 'obi'].map((id, i) =>
  aChild({ student_id: id, learner_code: id, team_id: `class-${i + 1}` }),
);

/** Who comes on each day, and the lessons that it is given on their morning. */
test.each<[string, Track, string, string, boolean?]>([
  ['of one level', 'B1', 'W:ada S:obi W:ada S:obi W:ada S:obi', 'L01 L01 L02 L02 L03 L03'],
  ['of two levels', 'B2', 'W:ada S:obi W:ada S:obi W:ada S:obi', 'L01 L01 L02 L02 L03 L03'],
  ['marked absent on the other’s day', 'B1', 'W:ada S:obi W:ada S:obi', 'L01 L01 L02 L02', true],
  ['that began together', 'B1', 'S:ada,obi W:ada S:obi W:ada S:obi', 'L01 L02 L02 L03 L03'],
  ['that come on both', 'B2', 'W:ada,obi S:ada,obi W:ada,obi', 'L01 L02 L03'],
])(
  'classes %s, each with its own weekday, leave out no lesson',
  async (_, level, days, given, isMarked) => {
    const { store, setNow } = await memoryStore();
    // The code under test may read the time from `Date` or from the store, so both are moved
    // together.
    const at = (time: string) => {
      vi.setSystemTime(time);
      setNow(new Date().toISOString());
    };
    const teams = [aClass(), aClass({ team_id: 'class-2', name: 'Moon', level })];
    await store.cohorts.put(aClub());
    await store.teams.putMany(teams, { keepStamp: true });
    await store.students.putMany(students, { keepStamp: true });

    const lessons: (string | undefined)[] = [];
    let date = saturdayOf(0);
    for (const day of days.split(' ')) {
      const [weekday, came = ''] = day.split(':');
      // Counts from the Saturday of week 0. Wednesday is 4 days after a Saturday, and Saturday is
      // 3 days after a Wednesday. A calendar that opens with S has no Wednesday before it, so its
      // first day is 7 ahead.
      const ahead = weekday === 'W' ? 4 : date === saturdayOf(0) ? 7 : 3;
      date = dateOfDay(dayNumberOf(date) + ahead);
      at(`${date}T08:00:00`);
      await followTaughtDays('club-1', {}, store);
      const { session } = await createSession(aClub(), date, {}, store);
      const held = await store.classSessions.list();
      const facts = { config: aClub().config, sessions: held };
      const here = teams.filter((_, i) => came.includes(students[i]!.student_id));
      const taken = here.map(team => lessonOfClassOnDay(facts, classOfTeam(team), session)?.lesson);
      // Classes that share a lesson give one entry. If two classes on the same day had different
      // lessons, the entry would hold both, joined by a slash, and the comparison would fail.
      lessons.push([...new Set(taken)].join('/'));

      at(`${date}T10:00:00`);
      const known = { sessions: held, students, teams };
      const ids = came.split(',');
      const present = marks(Object.fromEntries(ids.map(id => [id, 'P' as const])), date);
      const others = students.map(child => child.student_id).filter(id => !ids.includes(id));
      const context = { sessions: [], now: `${date}T10:00:00.000Z`, device_id: 'device-1' };
      // In most rows a child of the other class is left without a mark. The row with the flag
      // marks it absent, which must change neither the lessons nor the rate.
      const absent = isMarked ? markUnmarked(session, others, 'A', context) : [];
      await saveAttendance(session.class_session_id, [...present, ...absent], known, store);
      at(`${date}T13:00:00`);
      await finishSession(session, 'teacher-1', store);
    }
    expect(lessons.join(' ')).toBe(given);
    const sessions = await store.classSessions.list();
    // Each child came on all of its own days, so a rate below 100 would mean that the other
    // class's days were counted as missed.
    expect(attendanceSummary(sessions, students, date).rate).toBe(100);
  },
);
