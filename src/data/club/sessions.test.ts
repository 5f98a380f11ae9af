/*
 * Plays the life of a session on a store in memory: made, checked in, begun, ended and deleted.
 * Many of the tests take a copy of the records or of a session first, then change the store behind
 * its back, and only then save, to show that the stored state counts and not the older copy.
 * `clubStore` gives every test two children and a fixed time, and `checkIn` stands in for the
 * check-in panel.
 */
import { expect, test, vi } from 'vitest';
import { markAttendance } from '../../rules/club/sessions/attendance.ts';
import { namedAdultsText, seatAdults } from '../../rules/club/sessions/session-strip.ts';
import { planFromPreset } from '../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Seat } from '../../rules/model/club-constants.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { memoryStore, secondWindow, TEST_PIN } from '../../testing/memory-store.ts';
import { deleteSession } from './delete-session.ts';
import { updateRun } from './run-writes.ts';
import { saveAttendance } from './save-attendance.ts';
import { createSession, finishSession } from './sessions.ts';
import { updateSession } from './update-session.ts';

/**
 * A Saturday in week 2 of the club, which is also the day on which the tests here create sessions.
 */
const NOW = '2026-01-17T10:00:00.000Z';
const club = aClub();
const ada = aChild({ student_id: 'ada', learner_code: 'ZLM-001' });
const obi = aChild({ student_id: 'obi', learner_code: 'ZLM-002' });

async function clubStore() {
  const made = await memoryStore({ now: NOW });
  await made.store.students.putMany([ada, obi]);
  return made;
}

/**
 * A copy of the moment. Tests take it before a further change, so that it is out of date when it
 * is passed on as `known`.
 */
const records = async (store: Store) => ({
  sessions: await store.classSessions.list(),
  students: await store.students.list(),
});

/** What a check-in panel does with taps: mark its own copy, then save what it changed. */
async function checkIn(
  store: Store,
  statuses: Record<string, 'P' | 'A'>,
  known: Awaited<ReturnType<typeof records>>,
) {
  let session = known.sessions.find(({ class_session_id }) => class_session_id === 'session-1')!;
  for (const [id, status] of Object.entries(statuses)) {
    // Builds on the session of the round before, so that the marks of all children add up.
    session = markAttendance(session, [id], status, { ...known, now: NOW, device_id: 'phone' });
  }
  // Hands over the marks alone; the rest of the panel's session is not sent to be stored.
  return saveAttendance('session-1', session.attendance_records, known, store);
}

test('a new session gets its week, its seats and its name, and its day is then taken', async () => {
  const { store } = await clubStore();
  const { session } = await createSession(club, '2026-01-17', { name: ' Open  day ' }, store);
  // The name loses its outer spaces and the double one inside. T3 has no teacher yet, but still
  // gets its group and its duty.
  expect(session).toMatchObject({
    week_number: 2,
    session_name: 'Open day',
    grouping_layout: 'SPLIT_BASE_4_TRACKS',
    teacher_roles: {
      T1: { core_group: 'UGO_A1', teacher_id: expect.any(String) },
      T3: { core_group: 'ODUM_B', teacher_id: null, station_duty: 'ASSESSOR' },
    },
  });
  // What is returned must equal what is stored, not the session as it was before the write.
  expect(await store.classSessions.list()).toEqual([session]);
  await expect(createSession(club, '2026-01-17', {}, store)).rejects.toMatchObject({
    name: 'SessionDateError',
    code: 'DUPLICATE',
  });
});

test('two windows that create a session for one day at once make only one', async () => {
  const { store, name } = await clubStore();
  // Opened by the same name, so both windows work on one database, unlike two calls of
  // `clubStore`.
  const other = secondWindow(name, () => NOW);
  const [teacher] = await other.listTeachersForLogin();
  await other.unlock(teacher!.teacher_id, TEST_PIN);
  // `allSettled`, because one of the two is meant to be rejected and `all` would then reject the
  // test.
  const made = await Promise.allSettled([
    createSession(club, '2026-01-17', {}, store),
    createSession(club, '2026-01-17', {}, other),
  ]);
  // Either window may come first, so the results are sorted before they are compared.
  expect(made.map(({ status }) => status).sort()).toEqual(['fulfilled', 'rejected']);
  expect(await store.classSessions.list()).toHaveLength(1);
});

test('a phone and the laptop make the same session for a day, also again after it was deleted', async () => {
  // Two stores that share nothing, so equal ids can't come from one having seen the other's
  // session.
  const [laptop, phone] = [(await clubStore()).store, (await clubStore()).store];
  const idOn = async (store: Store) => {
    const { session } = await createSession(club, '2026-01-17', {}, store);
    return session.class_session_id;
  };
  const first = await idOn(laptop);
  expect(await idOn(phone)).toBe(first);
  // Deleted on both, since the ids of deleted sessions go into the next id. With a deletion on one
  // device alone, the two would no longer agree.
  for (const store of [laptop, phone]) {
    await deleteSession({ class_session_id: first, cohort_id: club.cohort_id }, store);
  }
  const again = await idOn(laptop);
  expect(again).not.toBe(first);
  expect(await idOn(phone)).toBe(again);
});

test('a check-in keeps what another window stored in the session meanwhile', async () => {
  const { store } = await clubStore();
  await store.classSessions.put(aSession());
  const known = await records(store);
  // Comes after `known` was read, so the panel's copy lacks this change. Saving that copy whole
  // would undo it.
  await updateSession('session-1', session => ({ ...session, assessment_day: true }), store);
  const saved = await checkIn(store, { ada: 'P' }, known);
  expect(saved?.session).toMatchObject({
    assessment_day: true,
    attendance_records: [{ student_id: 'ada', status: 'P' }],
  });
});

const PLAN = planFromPreset('club_standard_120', null);
const timeline_run = startPlanRunAtSegment(PLAN, null, NOW, null);

// Each row is a way to begin: a label for the test's name, and a function that gets the new
// session.
test.each<[begins: string, begin: (store: Store, made: ClassSession) => Promise<unknown>]>([
  [
    'the first child present',
    async (store, made) =>
      saveAttendance(made.class_session_id, marks({ ada: 'P' }), await records(store), store),
  ],
  [
    'the big screen, after a phone has checked the children in',
    async (store, made) => {
      // Put straight into the store, past `saveAttendance`, so that the marks are there but the
      // beginning has not been dealt with. The start of the run has to do it.
      await store.classSessions.put({ ...made, attendance_records: marks({ ada: 'P' }) });
      const start = (session: ClassSession) => ({ ...session, timeline_run });
      await updateRun(made.class_session_id, start, store);
    },
  ],
])('a session names the adults of the day on which it begins with %s', async (_, begin) => {
  const { store } = await clubStore();
  await store.cohorts.put(club);
  const { session: made } = await createSession(club, '2026-01-17', {}, store);
  const add = (display_name: string, seat: Seat) =>
    store.addTeacher({ display_name, seat, roles: ['TEACHER'] }, TEST_PIN);
  // Musa and Blessing join after the session was made, so it can't know them until it begins.
  const musa = await add('Musa', 'T2');
  await add('Blessing', 'T3');
  const adults = async () => {
    const stored = await store.classSessions.get(made.class_session_id);
    return namedAdultsText(seatAdults(stored!, [], '3_ADULTS'));
  };
  expect(await adults()).toBe('A1 Ada');
  await begin(store, made);
  expect(await adults()).toBe('A1 Ada · A2 Musa · A3 Blessing');

  // Whoever comes after them has no part in that day.
  await store.updateTeacher(musa.teacher_id, { ...musa, seat: null });
  // Tunde gets the seat that Musa has just given up. The next check-in must not name the adults
  // anew, or Tunde would take Musa's place in a day that has already begun.
  await add('Tunde', 'T2');
  await saveAttendance(
    made.class_session_id,
    marks({ ada: 'P', obi: 'P' }),
    await records(store),
    store,
  );
  expect(await adults()).toBe('A1 Ada · A2 Musa · A3 Blessing');
});

test('a check-in stores the children whose missed weeks changed, with their newer details', async () => {
  const { store } = await clubStore();
  // An absence in week 1 goes before the one checked in below, so Ada's number becomes 2. Obi is
  // present and his number stays, so he is not among the changed children.
  const missed = aSession({
    class_session_id: 's0',
    week_number: 1,
    attendance_records: marks({ ada: 'A' }),
  });
  await store.classSessions.putMany([missed, aSession()]);
  const known = await records(store);
  // Renamed after `known` was read. The new number must be laid on the child as stored now, or the
  // old name would come back.
  const renamed = await store.students.put({ ...ada, display_name: 'Adaeze' });
  const saved = await checkIn(store, { ada: 'A', obi: 'P' }, known);
  expect([...(saved?.changedStudents.keys() ?? [])]).toEqual(['ada']);
  expect(await store.students.get('ada')).toEqual({ ...renamed, consecutive_absences: 2 });
});

test('a check-in brings back neither a deleted child nor a deleted session', async () => {
  const { store } = await clubStore();
  await store.classSessions.put(aSession());
  const known = await records(store);
  // `known` still holds Ada, and the panel still sends a mark for her. That mark is dropped, and
  // Obi's is kept.
  await store.deleteStudent('ada', { by_seat: null, by_roles: [] });
  const saved = await checkIn(store, { ada: 'A', obi: 'P' }, known);
  expect(saved?.session.attendance_records).toMatchObject([{ student_id: 'obi' }]);
  expect(await store.students.get('ada')).toBeUndefined();

  await store.deleteClassSession('session-1');
  // Null says that the session is gone; the next line checks that the save did not create it
  // again.
  expect(await checkIn(store, { obi: 'A' }, known)).toBeNull();
  expect(await store.classSessions.get('session-1')).toBeUndefined();
});

test('ending a session keeps everything else in it, and the first who ends it counts', async () => {
  const { store, setNow } = await clubStore();
  const session = await store.classSessions.put(aSession());
  // From here on `session` is an older copy than the stored one, and it is this copy that
  // `finishSession` gets below.
  await updateSession('session-1', stored => ({ ...stored, assessment_day: true }), store);
  const ended = await finishSession(session, 'teacher-1', store);
  expect(ended).toMatchObject({
    ended_at: NOW,
    ended_by: 'teacher-1',
    assessment_day: true,
  });
  // Five minutes later, so that a second ending would show in `ended_at` as well as in `ended_by`.
  setNow('2026-01-17T10:05:00.000Z');
  expect(await finishSession(session, 'teacher-2', store)).toEqual(ended);
  expect(await store.classSessions.get('session-1')).toEqual(ended);
  expect(await finishSession({ ...session, class_session_id: 'gone' }, 't', store)).toBeNull();
});

test('a deleted session counts neither as a missed week nor as a missed assessment', async () => {
  const { store } = await clubStore();
  const weeks = [1, 2].map(week_number =>
    aSession({
      class_session_id: `s${week_number}`,
      week_number,
      scheduled_assessment_queue: week_number === 2 ? ['ada'] : [],
      attendance_records: marks({ ada: 'A' }),
    }),
  );
  await store.classSessions.putMany(weeks);
  // The child as she stands with both weeks counted: two absences, a flag for the missed
  // assessment, and a note that somebody got in touch.
  await store.students.put({
    ...ada,
    consecutive_absences: 2,
    follow_up_contacted_on: '2026-01-17',
    active_flags: ['FLAG_ABSENT_CATCHUP'],
  });
  await deleteSession(weeks[1]!, store);
  expect(await store.students.get('ada')).toMatchObject({
    consecutive_absences: 1,
    active_flags: [],
  });
  // Checked on its own, as the key must be gone and `toMatchObject` says nothing about keys that
  // it isn't given.
  expect(await store.students.get('ada')).not.toHaveProperty('follow_up_contacted_on');
  expect(await store.sessionTombstones('club-1')).toMatchObject([{ class_session_id: 's2' }]);
});

test('weeks absent are right also when the laptop goes off after a session was deleted', async () => {
  const { store } = await clubStore();
  const away = { attendance_records: marks({ ada: 'A' }) };
  const weeks = [1, 2].map(week_number =>
    aSession({ class_session_id: `s${week_number}`, week_number, ...away }),
  );
  await store.classSessions.putMany(weeks);
  await store.students.put({ ...ada, consecutive_absences: 2 });
  const change = store.change.bind(store);
  const isLogged = vi.spyOn(console, 'error').mockReturnValue();
  // Every call of `change` fails but the first, which the next statement lets through to the real
  // method. So whatever must not be lost has to be in that first write.
  const writes = vi.spyOn(store, 'change').mockRejectedValue(new Error('The laptop is off.'));
  writes.mockImplementationOnce(change);
  await deleteSession(weeks[1]!, store);
  writes.mockRestore();
  isLogged.mockRestore();
  expect(await store.classSessions.list()).toHaveLength(1);
  // One absence is left although no second write succeeded, so the deletion and the new count went
  // in together.
  expect(await store.students.get('ada')).toMatchObject({ consecutive_absences: 1 });
});
