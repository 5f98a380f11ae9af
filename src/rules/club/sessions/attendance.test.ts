/*
 * Checks how marks are made, merged and counted, from one mark in a session to a child's weeks
 * absent in a row. Sessions are treated as values: markAttendance returns a changed copy, newMarks
 * picks out of it what has to be stored, and layMarksOver lays that over whatever is stored by
 * then. Counts, register and streaks are read from the marks afterwards. The time and the device
 * come in through the context, which is why exact stamps can be expected.
 */
import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import {
  attendanceCounts,
  groupSessionsByWeek,
  layMarksOver,
  markAttendance,
  markUnmarked,
  newMarks,
  recomputeAbsenceStreaks,
} from './attendance.ts';
import { isHomePractised, setHomePractised } from './home-ticks.ts';
import { weekRegister } from './week-register.ts';

const NOW = { now: '2026-01-24T10:00:00.000Z', device_id: 'phone' };

test('a changed mark starts afresh at its place in the list; an equal one changes nothing', () => {
  const [ada, obi] = marks({ ada: 'P', obi: 'P' });
  const session = aSession({
    attendance_records: [
      { ...ada!, home_practised: true, returnee: true, read_to_three: true },
      obi!,
    ],
  });
  const context = { sessions: [session], ...NOW };
  // The very same object comes back, not an equal copy, because no id is left after those with an
  // equal status are filtered out.
  expect(markAttendance(session, ['ada', 'obi'], 'P', context)).toBe(session);
  // Ada's record is built anew, so her ticks are gone, but its key was already in the map and
  // keeps the first place. An unknown id goes to the end.
  expect(markAttendance(session, ['ada', 'new'], 'A', context).attendance_records).toEqual([
    {
      student_id: 'ada',
      status: 'A',
      needs_catchup_card: false,
      updated_at: NOW.now,
      updated_by_device: 'phone',
    },
    obi,
    expect.objectContaining({ student_id: 'new', status: 'A' }),
  ]);
});

test('a mark for everyone else lies at the beginning of the day, the absences first', () => {
  const stampOf = (status: 'P' | 'A') =>
    markUnmarked(aSession(), ['ada'], status, { sessions: [], ...NOW })[0]!.updated_at;
  // The stamps come from the session's date and not from NOW, a week later. Being one second
  // later, "present" wins over "absent" where both were given to everyone else.
  expect([stampOf('A'), stampOf('P')]).toEqual([
    '2026-01-17T00:00:00.000Z',
    '2026-01-17T00:00:01.000Z',
  ]);
});

test('a mark that waited to be stored takes no Home tick away that came in meanwhile', () => {
  const opened = aSession();
  const present = markAttendance(opened, ['ada'], 'P', { sessions: [], ...NOW });
  const ofPhone = { now: '2026-01-24T09:50:00.000Z', device_id: 'other-phone' };
  const came = markAttendance(opened, ['ada'], 'P', { sessions: [], ...ofPhone });
  const stored = setHomePractised(came, 'ada', true, ofPhone);
  // The mark of 10:00 is newer than the stored one of about 09:50 and replaces it, but
  // withLaterParts carries over the tick, which the waiting mark knew nothing of.
  const [mark] = layMarksOver(stored, newMarks(opened, present)).attendance_records;
  expect(mark?.updated_at).toBe(NOW.now);
  expect(isHomePractised(mark)).toBe(true);
});

test('a child back after a week away gets a catch-up card at its first session only', () => {
  const missed = aSession({
    class_session_id: 's1',
    week_number: 3,
    attendance_records: marks({ ada: 'A', obi: 'P' }),
  });
  const friday = aSession({ class_session_id: 's2', week_number: 4, session_date: '2026-01-30' });
  const saturday = aSession({ class_session_id: 's3', week_number: 4, session_date: '2026-01-31' });
  const cards = (session: typeof friday) =>
    session.attendance_records.map(record => [record.student_id, record.needs_catchup_card]);

  const sessions = [missed, friday, saturday];
  // The list still holds Friday without marks. markAttendance puts its own marked copy in that
  // place before it asks who is returning.
  const marked = markAttendance(friday, ['ada', 'obi'], 'P', { sessions, ...NOW });
  expect(cards(marked)).toEqual([
    ['ada', true],
    ['obi', false],
  ]);
  // Friday has to be passed with its marks here: they show that Ada has already been back in week
  // 4, so Saturday gives no second card.
  const later = { sessions: [missed, marked, saturday], ...NOW };
  expect(cards(markAttendance(saturday, ['ada'], 'P', later))).toEqual([['ada', false]]);
});

test('paused children are not counted but keep their line in the register of the week', () => {
  const children = [
    aChild({ student_id: 'b', learner_code: 'B' }),
    aChild({ student_id: 'paused', learner_code: 'A', active: false }),
    aChild({ student_id: 'gone', learner_code: 'C', active: false }),
  ];
  const friday = aSession({ attendance_records: marks({ paused: 'P', b: 'A' }) });
  const saturday = aSession({ attendance_records: marks({ b: 'P' }) });
  expect(attendanceCounts(friday, children)).toEqual({ present: 0, absent: 1, unmarked: 0 });
  const register = weekRegister([friday, saturday], children);
  // In the week one visit outweighs an absence: B was away on Friday and here on Saturday, so the
  // week counts as present.
  expect(register.counts).toEqual({ present: 1, absent: 0, unmarked: 0 });
  // The child "gone" is inactive and has no mark, so it gets no line, while the paused child's
  // mark keeps it one.
  expect(register.rows).toMatchObject([
    { student: { student_id: 'paused' }, bySession: ['P', undefined], week: 'P' },
    { student: { student_id: 'b' }, bySession: ['A', 'P'], week: 'P' },
  ]);
});

test('weeks are listed newest first and their sessions in the order they took place', () => {
  const session = (class_session_id: string, week_number: number, session_date: string) =>
    aSession({ class_session_id, week_number, session_date });
  const groups = groupSessionsByWeek([
    session('b', 2, '2026-01-17'),
    session('c', 10, '2026-03-14'),
    session('a', 2, '2026-01-16'),
  ]);
  // Week 10 comes before week 2 since weeks are compared as numbers, and "a" of the 16th before
  // "b" of the 17th although it was passed last.
  expect(groups.map(group => group.sessions.map(found => found.class_session_id))).toEqual([
    ['c'],
    ['a', 'b'],
  ]);
});

test('weeks absent in a row skip unmarked weeks and end with a visit', () => {
  const week = (week_number: number, status: 'P' | 'A') =>
    aSession({ week_number, attendance_records: marks({ ada: status }) });
  const ada = aChild({ student_id: 'ada' });
  // Week 6 has no mark and doesn't break the row, so 5 and 7 make 2. The second child's number
  // stays as it was, and it is left out.
  const away = recomputeAbsenceStreaks([ada, aChild()], [week(5, 'A'), week(7, 'A')]);
  expect(away).toEqual([{ ...ada, consecutive_absences: 2 }]);

  const called = { ...away[0]!, follow_up_contacted_on: '2026-02-20' };
  // The streak is still 2, so neither the number nor the follow-up date changes and nobody is
  // returned.
  expect(recomputeAbsenceStreaks([called], [week(5, 'A'), week(7, 'A')])).toEqual([]);
  // The visit in week 8 brings the streak to 0. Below 2 the follow-up is over, and its date is
  // removed along with the count.
  expect(recomputeAbsenceStreaks([called], [week(7, 'A'), week(8, 'P')])).toEqual([ada]);
});
