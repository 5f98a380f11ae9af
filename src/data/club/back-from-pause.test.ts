/*
 * Checks which lesson a class gets next once its paused children are active again. The tests run
 * the app's own write functions on an in-memory store: clubWithPause leaves two classes with one
 * shared Saturday behind them, hold and checkIn add further ones, makeActive ends a pause, and
 * nextLessons reads the outcome as a pair, Sun first and Moon second. Sun's lesson number keeps
 * step with the week, so a lower number for Moon shows the lessons that waited. The clock must be
 * moved with goTo before a write, since the stamps come from it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { planClasses } from '../../rules/club/classes/band-rows.ts';
import {
  lessonOfClassOnDay,
  withSessionLessons,
} from '../../rules/club/classes/session-lessons.ts';
import { assignToTeam } from '../../rules/club/classes/team-members.ts';
import { classOfTeam } from '../../rules/course/plan/lessons/block-lessons.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { attendanceByWeek } from '../../rules/model/attendance-weeks.ts';
import { withEnrollment, withReturn } from '../../rules/model/enrollment.ts';
import type { GroupCode } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClass, aClub, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { memoryStore } from '../../testing/memory-store.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { buildBundle } from '../sync/bundles.ts';
import { bringMissedLessons } from './back-from-pause.ts';
import { saveAttendance } from './save-attendance.ts';
import { finishSession } from './sessions.ts';
import { updateStudent } from './students.ts';
import { updateSession } from './update-session.ts';

const SUN = aClass();
const MOON = aClass({ team_id: 'class-2', name: 'Moon', level: 'B2' });
/**
 * The group is assigned in week 1, before the first session in week 2, so the children belong to
 * their class on all the Saturdays used here.
 */
const inClass = (team_id: string, current_group: GroupCode, ids: string[]) =>
  ids.map(student_id =>
    aChild({
      student_id,
      learner_code: student_id,
      team_id,
      current_group,
      group_assigned_at: `${saturdayOf(1)}T12:00:00.000Z`,
    }),
  );
const students = [
  ...inClass('class-1', 'UGO_A1', ['ada', 'ife']),
  ...inClass('class-2', 'UGO_A2', ['obi', 'uche']),
];

type Marks = Parameters<typeof marks>[0];

// goTo replaces the system date through vitest, which would otherwise carry over into the next
// test.
afterEach(() => {
  vi.useRealTimers();
});

/** Moon's two children came in week 2 and were paused after it. */
async function clubWithPause() {
  const { store, setNow } = await memoryStore();
  // Two clocks move together: Date for code that asks the system, and the store's own for nowIso.
  const goTo = (week: number, time: string) => {
    vi.setSystemTime(`${saturdayOf(week)}T${time}:00`);
    setNow(new Date().toISOString());
  };
  await store.cohorts.put(aClub());
  await store.teams.putMany([SUN, MOON]);
  await store.students.putMany(students);
  await store.classSessions.putMany([2, 3, 4, 5, 6].map(week => sessionOfWeek(week)));
  const checkIn = async (week: number, statuses: Marks) => {
    // Read anew for each check-in, so that the marks are saved against the present pauses, classes
    // and earlier marks.
    const known = {
      students: await store.students.list(),
      sessions: await store.classSessions.list(),
    };
    // A mark carries the time of entry, not of its session: one entered in week 5 for week 4 is
    // stamped in week 5.
    const made = marks(statuses).map(mark => ({ ...mark, updated_at: store.nowIso() }));
    await saveAttendance(`w${week}`, made, known, store);
  };
  const hold = async (week: number, statuses: Marks) => {
    goTo(week, '10:00');
    await checkIn(week, statuses);
    await finishSession(sessionOfWeek(week), 'teacher-1', store);
  };
  await hold(2, { ada: 'P', ife: 'P', obi: 'P', uche: 'P' });
  goTo(2, '15:00');
  // Paused at 15:00, after the 10:00 session, so week 2 still counts as taught to Moon and L03 is
  // the first lesson it can miss.
  for (const id of ['obi', 'uche']) {
    await updateStudent(id, stored => withEnrollment(stored, 'PAUSED'), store);
  }
  return { store, goTo, checkIn, hold };
}

async function makeActive(store: Store, id: string, week: number) {
  // Must be read before the update: bringMissedLessons needs the child as it was while paused, and
  // afterwards the store holds only the active one.
  const paused = (await store.students.get(id))!;
  await updateStudent(id, stored => withReturn(stored, saturdayOf(week)), store);
  await bringMissedLessons(paused, store);
}

async function planWeek(store: Store, week: number) {
  // The plan is built from the sessions stored at this moment, so one made before a return doesn't
  // know of the lessons that wait.
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const preset = planFromPreset('club_standard_120', null);
  const club_plan = withSessionLessons(
    preset,
    facts,
    planClasses([SUN, MOON]),
    sessionOfWeek(week),
  );
  await updateSession(`w${week}`, stored => ({ ...stored, club_plan }), store);
}

async function nextLessons(store: Store, week: number) {
  // Sessions are read again on each call, so whatever a return has noted in them counts in the
  // answer.
  const facts = { config: aClub().config, sessions: await store.classSessions.list() };
  const session = (await store.classSessions.get(`w${week}`))!;
  return [SUN, MOON].map(team => lessonOfClassOnDay(facts, classOfTeam(team), session)?.lesson);
}

test('the lessons of a pause wait for a class that was paused as a whole, whoever comes back first', async () => {
  const { store, goTo, checkIn, hold } = await clubWithPause();
  await hold(3, { ada: 'P', ife: 'P' });
  // Nobody pressed “End session”.
  goTo(4, '10:00');
  await checkIn(4, { ada: 'P' });
  goTo(5, '08:00');
  // Week 5 is planned before uche comes back, so the return meets a day that already has a plan.
  await planWeek(store, 5);
  await makeActive(store, 'uche', 5);
  // Sun moves on to L05 although week 4 was only checked in, not ended. Moon had L02 in week 2 and
  // nobody active since, so L03 waits.
  expect(await nextLessons(store, 5)).toEqual(['L05', 'L03']);
  // From a sheet of that day.
  await checkIn(4, { ife: 'P' });
  // A late mark for week 4 changes a session from the time of the pause and must not undo what the
  // return noted.
  expect(await nextLessons(store, 5)).toEqual(['L05', 'L03']);
  await hold(5, { ada: 'P', uche: 'P' });
  goTo(6, '08:00');
  await makeActive(store, 'obi', 6);
  // Moon had L03 with uche in week 5. The return of obi, the second child, must not bring it back,
  // so L04 follows.
  expect(await nextLessons(store, 6)).toEqual(['L06', 'L04']);
});

test('what its class was taught before the others moved up doesn’t wait for a child of a longer pause', async () => {
  const { store, goTo, hold } = await clubWithPause();
  // Active again on the day of the pause, so obi attends week 3 and Moon is taught L03 while uche
  // stays away.
  await makeActive(store, 'obi', 2);
  await hold(3, { ada: 'P', ife: 'P', obi: 'P' });
  goTo(4, '08:00');
  await updateStudent('obi', stored => assignToTeam(stored, SUN, store.nowIso()), store);
  await hold(4, { ada: 'P', ife: 'P', obi: 'P' });
  goTo(5, '08:00');
  await makeActive(store, 'uche', 5);
  // Only week 4 passed with nobody active in Moon, as obi had moved to Sun by then. So L04 waits
  // for uche, but L03 doesn't.
  expect(await nextLessons(store, 5)).toEqual(['L05', 'L04']);
});

test('an absence from the class before stays counted for a child that was paused, too', async () => {
  const { store, goTo, hold } = await clubWithPause();
  await hold(3, { ada: 'P', ife: 'A' });
  goTo(4, '08:00');
  // Joins Moon and is paused in a single update, so ife is at no time stored as an active child of
  // Moon, which would keep its lessons from waiting.
  const leave = (stored: Student) =>
    withEnrollment(assignToTeam(stored, MOON, store.nowIso()), 'PAUSED');
  await updateStudent('ife', leave, store);
  await makeActive(store, 'obi', 4);
  expect(await nextLessons(store, 4)).toEqual(['L04', 'L03']);
  const weeks = attendanceByWeek(await store.classSessions.list());
  // Noting Moon's pause in week 3 must leave the mark that ife got there as a child of Sun.
  expect(weeks.get(3)!.get('ife')).toBe('A');
});

test('a child that is made active after the class has missed that day, too', async () => {
  const { store, goTo, hold } = await clubWithPause();
  await hold(3, { ada: 'P', ife: 'P' });
  await hold(4, { ada: 'P', ife: 'P' });
  goTo(4, '15:00');
  // The return comes at 15:00, after the session of week 4, so weeks 3 and 4 both passed without
  // Moon and week 5 starts at L03, not L04.
  await makeActive(store, 'obi', 4);
  expect(await nextLessons(store, 5)).toEqual(['L05', 'L03']);
});

test('a phone on which a child is made active tells the laptop', async () => {
  const { store: laptop, goTo, hold } = await clubWithPause();
  await hold(3, { ada: 'P', ife: 'P' });
  goTo(4, '08:00');
  const phone = await deviceWith({}, laptop.nowIso());
  // The phone starts without the club and learns of the pause from the roster bundle alone.
  await merge(phone, await buildBundle(aClub(), 'ROSTER', null, laptop));
  await makeActive(phone, 'obi', 4);
  expect(await nextLessons(phone, 4)).toEqual(['L04', 'L03']);
  // What the return noted on the phone has to travel in the results bundle, or the laptop would go
  // on to L04 for Moon.
  await merge(laptop, await buildBundle(aClub(), 'RESULTS_SUMMARY', null, phone), undefined, true);
  expect(await nextLessons(laptop, 4)).toEqual(['L04', 'L03']);
});

test('a class that others have joined meanwhile goes on with them', async () => {
  const { store, goTo, hold } = await clubWithPause();
  await hold(3, { ada: 'P', ife: 'A' });
  goTo(4, '08:00');
  await updateStudent('ife', stored => assignToTeam(stored, MOON, store.nowIso()), store);
  // With ife active in it, Moon follows on from week 3 at L04, even while obi and uche are still
  // paused.
  expect(await nextLessons(store, 4)).toEqual(['L04', 'L04']);
  await makeActive(store, 'obi', 4);
  // The return changes nothing, because obi comes back to a class that already has an active
  // child.
  expect(await nextLessons(store, 4)).toEqual(['L04', 'L04']);
});
