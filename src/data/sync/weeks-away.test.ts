/*
 * Checks the stored count of weeks a child has been away after a laptop and phones with different
 * sessions exchange data. The tests fill a store per device, send the laptop's list or merge an
 * earlier bundle, and then read the count back from the receiving side. Several also mark, rename
 * or delete on one device between two sends, and there the order of the steps is the thing under
 * test. Starting counts are written by hand beside the sessions, so a change to one usually needs
 * a change to the other.
 */
import { expect, test } from 'vitest';
import { recomputeAbsenceStreaks } from '../../rules/club/sessions/attendance.ts';
import { absenceFollowUps } from '../../rules/model/attendance-weeks.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Store } from '../../store/store.ts';
import { aChild, aClub, aSession, marks } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { at } from '../../testing/sync/states.ts';
import { deviceWith, merge } from '../../testing/sync/stored-club.ts';
import { childOf, meet, rename, send } from '../../testing/sync/two-devices.ts';
import { deleteSession } from '../club/delete-session.ts';
import { saveAttendance } from '../club/save-attendance.ts';
import { updateSession } from '../club/update-session.ts';
import { loadClub } from '../load-club.ts';
import { buildBundle } from './bundles.ts';

/*
 * How many weeks a child has been away, on a laptop that has every session and on phones that have the last ones.
 */

/** The Saturdays from a week on, on which the child came (P) or was away (A). */
function saturdays(came: string, firstWeek = 1): ClassSession[] {
  // One session a week without a gap: 'AAA' from week 2 gives weeks 2, 3 and 4. The cast lets any
  // letter through, so callers must pass nothing but P and A.
  return [...came].map((status, i) =>
    sessionOfWeek(firstWeek + i, { 'child-1': status as 'P' | 'A' }),
  );
}

/**
 * Reads the count as the device stored it and works nothing out, so a wrong merge or save shows up
 * here.
 */
const weeksAway = async (device: Store) => (await childOf(device)).consecutive_absences;

/** An adult marks the child on this device, now unless told otherwise. */
async function mark(
  device: Store,
  sessionId: string,
  status: 'P' | 'A',
  updated_at = device.nowIso(),
): Promise<void> {
  // The given time replaces the one on the mark, so a test can put two marks on one session a
  // minute apart.
  const marked = marks({ 'child-1': status }).map(one => ({ ...one, updated_at }));
  // Read from this device just before saving, so the save starts from what this device knows and
  // not from the other one's sessions.
  const known = { sessions: await device.classSessions.list(), students: [await childOf(device)] };
  await saveAttendance(sessionId, marked, known, device);
}

// The columns are the Saturdays from week 1, how many of them the phone holds at first, and the
// unbroken absences at the end: PAAAA ends in 4, AAPPA in 1.
test.each([
  ['PAAAA', 1, 4],
  ['AAPPA', 2, 1],
] as const)(
  'a phone that missed some Saturdays learns how long a child has been away (%s)',
  async (came, heard, weeks) => {
    const held = saturdays(came);
    const away = { students: [aChild({ consecutive_absences: weeks })], class_sessions: held };
    const laptop = await deviceWith(away, `${saturdayOf(5)}T15:00:00.000Z`);
    // The phone's own count fits what it holds: 0 after the single P, 2 after AA. The laptop's
    // list must therefore raise it in one case and lower it in the other.
    const before = aChild({ consecutive_absences: came[0] === 'P' ? 0 : heard });
    const phone = await deviceWith({ students: [before], class_sessions: held.slice(0, heard) });
    await send('ROSTER', laptop, phone);
    expect(await weeksAway(phone)).toBe(weeks);

    // Week 6 exists on the phone alone.
    await phone.classSessions.put(sessionOfWeek(6));
    // "All present" comes first, and those who are away are marked after it.
    await mark(phone, 'w6', 'P', `${saturdayOf(6)}T10:00:00.000Z`);
    expect(await weeksAway(phone)).toBe(0);
    // The P has just set the count to 0, so this A must bring back the weeks before it: 4 becomes
    // 5, and 1 becomes 2.
    await mark(phone, 'w6', 'A', `${saturdayOf(6)}T10:01:00.000Z`);
    expect(await weeksAway(phone)).toBe(weeks + 1);
    // The laptop has not heard of week 6 and still says 4 or 1. Its list must not take the new
    // absence away.
    await send('ROSTER', laptop, phone);
    expect(await weeksAway(phone)).toBe(weeks + 1);
  },
);

test('a long absence stays as long on a phone, until the child comes', async () => {
  const students = [aChild({ consecutive_absences: 12 })];
  // Twelve absences in weeks 1 to 12, then a session in week 13 for which no mark is given yet.
  const class_sessions = [...saturdays('A'.repeat(12)), sessionOfWeek(13)];
  const laptop = await deviceWith({ students, class_sessions }, `${saturdayOf(13)}T08:00:00.000Z`);
  const phone = await deviceWith();
  await send('ROSTER', laptop, phone);
  expect(await weeksAway(phone)).toBe(12);
  await mark(phone, 'w13', 'A', `${saturdayOf(13)}T09:00:00.000Z`);
  // A thirteenth absence is expected to leave the count at 12, unlike the plus one in the test
  // above.
  expect(await weeksAway(phone)).toBe(12);
  await mark(phone, 'w13', 'P', `${saturdayOf(13)}T09:10:00.000Z`);
  expect(await weeksAway(phone)).toBe(0);
});

// F is a Saturday on which both children were away, and it counts like any other absence. PFA
// gives 2 (F and A), PAFA gives 3, and in PFPAA the second P ends the first absence, which leaves
// 2.
test.each([
  ['hasn’t heard of a Saturday on which nobody came', 'PFA', 1, [2]],
  ['hasn’t heard of one between two absences', 'PAFA', 1, [3]],
  ['was there on it, and not when the child came since', 'PFPAA', 2, [2]],
] as const)(
  'a phone that %s asks after the same children as the laptop',
  async (_, weeks, heard, away) => {
    // The second child misses only the F weeks and comes in the last week of each row, so that
    // child ends at 0 and the expected list has one entry.
    const held = [...weeks].map((came, i) => {
      const day = saturdayOf(i + 2);
      const fellOut = came === 'F';
      const attendance_records = marks(
        { 'child-1': came === 'P' ? 'P' : 'A', 'child-2': fellOut ? 'A' : 'P' },
        day,
      );
      return sessionOfWeek(i + 2, {}, { attendance_records, ended_at: `${day}T12:00:00.000Z` });
    });
    const children = [aChild(), aChild({ student_id: 'child-2', learner_code: 'ZLM-002' })];
    // Each child is worked out alone, so the first result can only be that child's. If nothing
    // comes back, the child stays as it was.
    const after = (sessions: readonly ClassSession[]) => ({
      students: children.map(child => recomputeAbsenceStreaks([child], sessions)[0] ?? child),
      class_sessions: [...sessions],
    });
    // One week after the last session: for PFA, held in weeks 2 to 4, this is the Saturday of week
    // 5.
    const now = `${saturdayOf(weeks.length + 2)}T08:00:00.000Z`;
    const laptop = await deviceWith(after(held), now);
    const phone = await deviceWith(after(held.slice(0, heard)), now);
    await send('ROSTER', laptop, phone);
    for (const device of [laptop, phone]) {
      const { students } = await loadClub('club-1', ['students'], device);
      const asked = absenceFollowUps(students);
      expect(asked.map(child => child.consecutive_absences)).toEqual(away);
    }
  },
);

test('a child who came on one of the week’s two days was not away', async () => {
  // Both days carry week number 5. The first child has a mark on the first day only and obi on the
  // second only, so looking at the second day alone would miss that the first child came.
  const held = [
    { session_date: '2026-02-07', attendance_records: marks({ 'child-1': 'P' }) },
    { session_date: '2026-02-11', attendance_records: marks({ obi: 'P' }) },
  ].map((day, i) => aSession({ ...day, class_session_id: `day-${i}`, week_number: 5 }));
  const obi = aChild({ student_id: 'obi', learner_code: 'ZLM-002' });
  const records = { students: [aChild(), obi], class_sessions: held };
  const laptop = await deviceWith(records, '2026-02-18T09:00:00.000Z');
  const phone = await deviceWith({ ...records, class_sessions: held.slice(0, 1) });
  // The new name shows that the laptop's record of the child arrived, which the count by itself
  // would not prove.
  await rename(laptop, 'Adaeze');
  await send('ROSTER', laptop, phone);
  expect(await childOf(phone)).toMatchObject({ display_name: 'Adaeze', consecutive_absences: 0 });
});

test('a child who came on a phone has been away only since then, holidays not counted', async () => {
  // Week 3 has no session and must not count. Week 2 is an absence here but a P on the phone, so
  // of the laptop's 3 weeks only 4 and 5 remain.
  const held = [2, 4, 5].map(week => sessionOfWeek(week, { 'child-1': 'A' }));
  const away = { students: [aChild({ consecutive_absences: 3 })], class_sessions: held };
  const laptop = await deviceWith(away, `${saturdayOf(5)}T15:00:00.000Z`);
  const phone = await deviceWith({ students: [aChild()], class_sessions: saturdays('P', 2) });
  await send('ROSTER', laptop, phone);
  expect(await weeksAway(phone)).toBe(2);
});

test('a mark put right two weeks later reaches the phones, and changes no other mark', async () => {
  const class_sessions = [2, 3, 4].map(week =>
    sessionOfWeek(
      week,
      { 'child-1': 'A', 'child-2': 'P' },
      { ended_at: `${saturdayOf(week)}T12:00:00.000Z` },
    ),
  );
  const students = [
    aChild({ consecutive_absences: 3 }),
    aChild({ student_id: 'child-2', learner_code: 'ZLM-002' }),
  ];
  const records = { students, class_sessions };
  const [laptop, phone] = [
    await deviceWith(records, `${saturdayOf(4)}T15:00:00.000Z`),
    await deviceWith(records, `${saturdayOf(4)}T15:10:00.000Z`),
  ];
  const newPhone = await deviceWith({}, `${saturdayOf(4)}T15:20:00.000Z`);
  // The correction leaves weeks 3 and 4 as absences, so the count goes from 3 to 2.
  await mark(laptop, 'w2', 'P');
  // The phone changes the other child's mark in the same session, so taking over the laptop's
  // whole session would lose it.
  const other = marks({ 'child-2': 'A' }).map(one => ({ ...one, updated_at: phone.nowIso() }));
  await saveAttendance('w2', other, { sessions: class_sessions, students }, phone);
  // One phone already holds the three sessions with the old mark, the other starts empty. Both
  // must arrive at 2.
  for (const device of [phone, newPhone]) {
    await send('ROSTER', laptop, device);
    expect(await weeksAway(device)).toBe(2);
  }
  const corrected = await phone.classSessions.get('w2');
  // The P came from the laptop, the A was made on the phone: the session is merged mark by mark.
  expect(corrected?.attendance_records.map(({ status }) => status)).toEqual(['P', 'A']);
  expect(corrected?.ended_at).toBeTruthy();
});

test('a phone that got its list during check-in learns later how that day went', async () => {
  const markedAt = (status: 'P' | 'A', updated_at: string) =>
    marks({ 'child-1': status }).map(one => ({ ...one, updated_at }));
  const ended_at = at('12:00');
  // The laptop's mark is from 10:20 and the phone's from 10:00, so the later A has to win. With
  // week 3 that makes 2 weeks away.
  const ended = { ended_at, attendance_records: markedAt('A', at('10:20')) };
  const class_sessions = [sessionOfWeek(2, {}, ended), ...saturdays('A', 3)];
  const away = { students: [aChild({ consecutive_absences: 2 })], class_sessions };
  const laptop = await deviceWith(away, `${saturdayOf(4)}T09:00:00.000Z`);
  // As the phone saw it during check-in: the child present, and no end given for the session.
  const during = sessionOfWeek(2, {}, { attendance_records: markedAt('P', at('10:00')) });
  const heard = { students: [aChild()], class_sessions: [during] };
  const phone = await deviceWith(heard, `${saturdayOf(4)}T09:10:00.000Z`);
  await send('ROSTER', laptop, phone);
  expect(await weeksAway(phone)).toBe(2);
  const attendance_records = [{ status: 'A' }];
  // The phone must also learn that the session ended, besides the changed mark.
  expect(await phone.classSessions.get('w2')).toMatchObject({ ended_at, attendance_records });
});

test('an older list that comes after the newest counts no absence that was put right since', async () => {
  const away = {
    students: [aChild({ consecutive_absences: 3 })],
    class_sessions: saturdays('AAA', 2),
  };
  const laptop = await deviceWith(away, `${saturdayOf(4)}T11:00:00.000Z`);
  const phone = await deviceWith({});
  // Built before the correction, so this bundle still carries week 2 as an absence and a count of
  // 3.
  const older = await buildBundle(aClub(), 'ROSTER', null, laptop);
  await mark(laptop, 'w2', 'P');
  const ended_at = laptop.nowIso();
  await updateSession('w4', session => ({ ...session, ended_at }), laptop);
  await send('ROSTER', laptop, phone);

  // The older bundle arrives last. Going by order of arrival would bring back 3, while weeks 3 and
  // 4 make 2.
  await merge(phone, older);
  expect(await weeksAway(phone)).toBe(2);
});

test('an older session deleted on a phone counts nowhere once the laptop has heard of it', async () => {
  const held = saturdays('AAAA');
  const away = { students: [aChild({ consecutive_absences: 4 })], class_sessions: held };
  const phone = await deviceWith(away, `${saturdayOf(5)}T15:00:00.000Z`);
  const laptop = await deviceWith(away, `${saturdayOf(5)}T15:10:00.000Z`);
  // This is week 2, in the middle of the absence, so the count has to close over the gap: 4
  // becomes 3.
  await deleteSession(held[1]!, phone);
  // The laptop still holds week 2 at this point, and its list must not bring the session back.
  // Only the meeting after it tells the laptop of the deletion.
  await send('ROSTER', laptop, phone);
  await meet(phone, laptop);
  for (const device of [laptop, phone]) expect(await weeksAway(device)).toBe(3);
});

test.each(['laptop', 'phone'])(
  'a session made by mistake on the %s and deleted on a phone counts nowhere',
  async madeOn => {
    // Made on the laptop, week 5 is already in its list and in its count of 5. Made on the phone,
    // the laptop knows 4 weeks and the phone adds the fifth.
    const weeks = madeOn === 'laptop' ? 5 : 4;
    const away = {
      students: [aChild({ consecutive_absences: weeks })],
      class_sessions: saturdays('A'.repeat(weeks)),
    };
    const laptop = await deviceWith(away, `${saturdayOf(5)}T15:00:00.000Z`);
    const phone = await deviceWith({}, `${saturdayOf(5)}T15:10:00.000Z`);
    await send('ROSTER', laptop, phone);
    const missOn = async (week: number) => {
      const id = `w${week}`;
      // Puts an empty session only where there is none, so one that came from the laptop is not
      // overwritten.
      if (!(await phone.classSessions.get(id))) await phone.classSessions.put(sessionOfWeek(week));
      await mark(phone, id, 'A', `${saturdayOf(week)}T09:00:00.000Z`);
    };
    await missOn(5);
    expect(await weeksAway(phone)).toBe(5);
    await deleteSession(sessionOfWeek(5), phone);
    expect(await weeksAway(phone)).toBe(4);
    // It has not heard of the deletion.
    await rename(laptop, 'Adaeze');
    await send('ROSTER', laptop, phone);
    expect(await weeksAway(phone)).toBe(4);
    // The deleted week 5 stays out of the sum: weeks 1 to 4 and week 6 make 5.
    await missOn(6);
    expect(await weeksAway(phone)).toBe(5);
  },
);
