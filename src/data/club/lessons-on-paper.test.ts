/*
 * Checks from which day the papers for a coming session are of other lessons, after sessions,
 * classes or plans change. One setup gives each test a club with two classes, one finished
 * Saturday and two to come, plus helpers to move the clock, plan a day and ask for the date.
 * Asking also notes the lessons under the current day, so the order of clock moves, changes and
 * questions matters.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { localDate } from '../../base/dates.ts';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import { withComingLessons, withSessionLessons } from '../../rules/club/classes/session-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { setBlockLesson } from '../../rules/course/plan/plan-lesson-edits.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { LessonId } from '../../rules/model/lesson-ids.ts';
import { GROUP_CODE_OF_TRACK } from '../../rules/model/tracks.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { noteLessonsOnPaper } from './lessons-on-paper.ts';
import { followTaughtDays, updatePlan } from './run-writes.ts';
import { createSession, finishSession } from './sessions.ts';
import { saveClass } from './store-classes.ts';
import { updateSession } from './update-session.ts';

afterEach(() => {
  vi.restoreAllMocks();
  // `setSystemTime` outlasts a test, so the real date has to be brought back.
  vi.useRealTimers();
});

/** On Wednesday the 21st the next two Saturdays are made, and the first is planned. */
async function twoSaturdaysAhead() {
  const { store, setNow } = await memoryStore();
  const at = (day: string) => {
    // Two clocks have to agree: the system date, from which "today" is taken, and the store's own,
    // which stamps the records.
    vi.setSystemTime(`${day}T18:00:00`);
    setNow(new Date().toISOString());
  };
  // Must be asked while the session is still there: with no session on that date, reading the id
  // throws.
  const idOn = async (date: string) =>
    (await store.classSessions.list()).find(({ session_date }) => session_date === date)!
      .class_session_id;
  // Without a picked lesson the preset stays as it is. With one, both station blocks of class-1
  // get it, while class-2 has nothing picked. The facts are read now, not when the returned change
  // is applied.
  const withPlan = async (picked?: LessonId) => {
    const sessions = await store.classSessions.list();
    const classes = planClasses(await store.teams.list());
    const facts = withComingLessons({ config: aClub().config, sessions }, classes, localDate());
    const given = ['station_split-1@class-1', 'station_split-2@class-1'].reduce(
      (plan, key) =>
        picked ? setBlockLesson(plan, key, { pack: 'SEASON_A', lesson: picked }) : plan,
      planFromPreset('club_standard_120', null),
    );
    return (stored: ClassSession): ClassSession => ({
      ...stored,
      club_plan: withSessionLessons(given, facts, classes, stored),
    });
  };
  const plan = async (date: string, picked?: LessonId) =>
    updatePlan(await idOn(date), await withPlan(picked), true, store);
  /** As the dashboard asks. */
  const changedOn = async (date: string) => {
    const { config } = aClub();
    const [sessions, teams] = [await store.classSessions.list(), await store.teams.list()];
    // A class with a deletion date must not count among those that need lessons.
    const live = teams.filter(({ deleted_at }) => !deleted_at);
    const club = { config, sessions, students: await store.students.list(), teams: live };
    return (await noteLessonsOnPaper(club, store))(await idOn(date));
  };

  await store.cohorts.put(aClub());
  await store.teams.putMany([aClass(), aClass({ team_id: 'class-2', name: 'Zebras' })]);
  await store.classSessions.put(sessionOfWeek(2, { ada: 'P' }));
  at('2026-01-17');
  // Finished on its own day, before the clock moves on to the 21st, so the coming Saturdays have a
  // taught day behind them.
  await finishSession(sessionOfWeek(2), 'teacher-1', store);
  at('2026-01-21');
  for (const date of [FIRST, SECOND]) await createSession(aClub(), date, {}, store);
  await plan(FIRST);
  return { store, at, idOn, withPlan, plan, changedOn };
}

const [FIRST, SUNDAY, SECOND] = ['2026-01-24', '2026-01-25', '2026-01-31'] as const;

test.each([
  ['planned', true],
  ['not planned', false],
])(
  'when a Saturday falls out, papers of the next one, %s, are of other lessons',
  async (_, isPlanned) => {
    const { store, at, idOn, plan, changedOn } = await twoSaturdaysAhead();
    if (isPlanned) await plan(SECOND);
    expect(await changedOn(SECOND)).toBeNull();
    at('2026-01-23');
    // The id is looked up before the deletion starts, as the date leads to no session afterwards.
    await deleteSession({ class_session_id: await idOn(FIRST), cohort_id: 'club-1' }, store);
    // The second Saturday now has other lessons than those noted on the 21st, and the day of the
    // deletion is given.
    expect(await changedOn(SECOND)).toBe('2026-01-23');
    at('2026-01-26');
    // An adult chosen for the day prints nothing again, nor are the old papers right.
    await updateSession(await idOn(SECOND), stored => ({ ...stored, session_name: 'Fair' }), store);
    // Still the 23rd, though asked on the 26th: a new session name changes no lesson, so the
    // earlier day is kept.
    expect(await changedOn(SECOND)).toBe('2026-01-23');
  },
);

test('when the last Saturday before the holidays falls out, so do the papers of the first one after them', async () => {
  const { store, at, idOn, changedOn } = await twoSaturdaysAhead();
  // More than 28 days after the 21st of January, which reaches only to the 18th of February. It is
  // noted all the same, as the third of the next four club days.
  const afterHolidays = '2026-03-07';
  await createSession(aClub(), afterHolidays, {}, store);
  expect(await changedOn(afterHolidays)).toBeNull();
  at('2026-01-26');
  await deleteSession({ class_session_id: await idOn(FIRST), cohort_id: 'club-1' }, store);
  expect(await changedOn(afterHolidays)).toBe('2026-01-26');
});

test('papers stay right when the club day before is moved to the Sunday', async () => {
  const { store, at, idOn, plan, changedOn } = await twoSaturdaysAhead();
  await plan(SECOND);
  at('2026-01-23');
  await deleteSession({ class_session_id: await idOn(FIRST), cohort_id: 'club-1' }, store);
  expect(await changedOn(SECOND)).toBe('2026-01-23');
  await createSession(aClub(), SUNDAY, {}, store);
  // The Sunday takes the place of the lost Saturday, so the second Saturday is back at the lessons
  // on its papers and the day of change goes away again.
  expect(await changedOn(SECOND)).toBeNull();
  at(SUNDAY);
  // Finishing the Sunday must not shift them either: what was planned for it has now been taught.
  await finishSession({ class_session_id: await idOn(SUNDAY), cohort_id: 'club-1' }, 't', store);
  expect(await changedOn(SECOND)).toBeNull();
});

test('papers stay right when two classes at one lesson become one', async () => {
  const { store, at, changedOn } = await twoSaturdaysAhead();
  at('2026-01-22');
  await store.teams.delete('class-2');
  at('2026-01-23');
  await followTaughtDays('club-1', {}, store);
  // The class that remains has the same lesson as before, so the papers already hold all it needs.
  expect([await changedOn(FIRST), await changedOn(SECOND)]).toEqual([null, null]);
});

test('when a class gets a level that nobody was in, the papers have nothing for it', async () => {
  const { store, at, changedOn } = await twoSaturdaysAhead();
  const children = { ada: 'class-1', obi: 'class-2' };
  // One child in each class, since the levels taught are worked out from the children together
  // with the classes.
  await store.students.putMany(
    Object.entries(children).map(([student_id, team_id]) => aChild({ student_id, team_id })),
  );
  expect(await changedOn(FIRST)).toBeNull();
  at('2026-01-22');
  const none = new Set<string>();
  // Only the level changes; the same empty set serves for children added and removed.
  const edit = { fields: { level: 'B2' }, added: none, removed: none, reason: '' } as const;
  await saveClass('club-1', 'class-2', edit, store);
  expect(await changedOn(FIRST)).toBe('2026-01-22');
});

test('papers stay right when a child whose level had no class gets one', async () => {
  const { store, at, changedOn } = await twoSaturdaysAhead();
  // His group is of the INT level, which neither class has at this point.
  const chidi = aChild({ student_id: 'chidi', current_group: GROUP_CODE_OF_TRACK.INT });
  await store.students.putMany([aChild({ student_id: 'ada', team_id: 'class-1' }), chidi]);
  expect(await changedOn(FIRST)).toBeNull();
  at('2026-01-22');
  await store.teams.put(aClass({ team_id: 'class-3', name: 'Drummers', level: 'INT' }));
  await store.students.put({ ...chidi, team_id: 'class-3' });
  // The class comes a day after the papers were noted, but its level was already reckoned with
  // through the child's group, so neither day changes.
  expect([await changedOn(FIRST), await changedOn(SECOND)]).toEqual([null, null]);
});

test('where the laptop stays at home, a class moved to another level changes no past lesson', async () => {
  const { store, at, idOn, plan } = await twoSaturdaysAhead();
  const children = { ada: 'class-1', obi: 'class-2' };
  await store.students.putMany(
    Object.entries(children).map(([student_id, team_id]) => aChild({ student_id, team_id })),
  );
  // With class-2 at INT, the later edit brings class-1 to a level that has its own run of lessons.
  await store.teams.put(aClass({ team_id: 'class-2', name: 'Zebras', level: 'INT' }));
  await plan(FIRST, 'L05');
  await plan(SECOND);
  for (const date of [FIRST, SECOND]) {
    at(date);
    const ended = { ended_at: `${date}T12:00:00.000Z`, ended_by: 'on a phone' };
    const attendance_records = marks({ ada: 'P', obi: 'P' }, date);
    // Ended through a plain update instead of `finishSession`, as the laptop only receives what a
    // phone recorded.
    await updateSession(await idOn(date), day => ({ ...day, ...ended, attendance_records }), store);
  }
  at('2026-02-02');
  const lessons = async () =>
    (await store.classSessions.get(await idOn(SECOND)))!.club_plan!.lessons;
  // Read on the 2nd of February, when both days are over, so that a difference can only come from
  // the edit of the class.
  const taught = await lessons();
  const none = new Set<string>();
  const edit = { fields: { level: 'INT' }, added: none, removed: none, reason: '' } as const;
  await saveClass('club-1', 'class-1', edit, store);
  expect(await lessons()).toEqual(taught);
});

test('a lesson picked the day after outdates the papers, here and on a phone', async () => {
  const { store, at, idOn, withPlan, plan, changedOn } = await twoSaturdaysAhead();
  await plan(FIRST, 'L02');
  expect(await changedOn(FIRST)).toBeNull();
  at('2026-01-22');
  await plan(FIRST, 'L01');
  // The second Saturday goes on from the first, so another lesson on the first outdates the papers
  // of both.
  expect([await changedOn(FIRST), await changedOn(SECOND)]).toEqual(['2026-01-22', '2026-01-22']);
  at('2026-01-23');
  // Taken before the update, so it still holds L01 for `followTaughtDays` to compare with.
  const before = await store.classSessions.list();
  await updateSession(await idOn(FIRST), await withPlan('L03'), store);
  await followTaughtDays('club-1', { before }, store);
  // The lesson has changed once more, from L01 to L03, so the day moves on from the 22nd to the
  // 23rd.
  expect(await changedOn(FIRST)).toBe('2026-01-23');
});

test('with a full storage the dashboard still says that the papers are of other lessons', async () => {
  const { store, at, idOn, withPlan, changedOn } = await twoSaturdaysAhead();
  at('2026-01-22');
  await updateSession(await idOn(FIRST), await withPlan('L01'), store);
  // Only now, as the setup itself has to store its notes. The answer comes from the notes worked
  // out in memory, which are set before the write that fails.
  vi.spyOn(store, 'setMeta').mockRejectedValue(new Error(''));
  vi.spyOn(console, 'error').mockReturnValue();
  expect(await changedOn(FIRST)).toBe('2026-01-22');
});
