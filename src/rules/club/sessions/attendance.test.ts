import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { withReturn } from '../../model/enrollment.ts';
import {
  attendanceCounts,
  awayOf,
  childrenOnRoll,
  forgottenChildren,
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
  expect(markAttendance(session, ['ada', 'obi'], 'P', context)).toBe(session);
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

test('a mark that waited to be stored takes no Home tick away that came in meanwhile', () => {
  const opened = aSession();
  const present = markAttendance(opened, ['ada'], 'P', { sessions: [], ...NOW });
  const ofPhone = { now: '2026-01-24T09:50:00.000Z', device_id: 'other-phone' };
  const came = markAttendance(opened, ['ada'], 'P', { sessions: [], ...ofPhone });
  const stored = setHomePractised(came, 'ada', true, ofPhone);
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
  const marked = markAttendance(friday, ['ada', 'obi'], 'P', { sessions, ...NOW });
  expect(cards(marked)).toEqual([
    ['ada', true],
    ['obi', false],
  ]);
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
  expect(register.counts).toEqual({ present: 1, absent: 0, unmarked: 0 });
  expect(register.rows).toMatchObject([
    { student: { student_id: 'paused' }, bySession: ['P', undefined], week: 'P' },
    { student: { student_id: 'b' }, bySession: ['A', 'P'], week: 'P' },
  ]);
  // "Everyone else absent" stands there as the check-in has it.
  const context = { sessions: [], now: `${friday.session_date}T10:00:00.000Z`, device_id: 'phone' };
  const rainedOff = aSession({ attendance_records: markUnmarked(aSession(), ['b'], 'A', context) });
  expect(weekRegister([rainedOff], children).counts).toMatchObject({ absent: 1, unmarked: 0 });
  const later = aChild({ student_id: 'later', created_at: '2026-01-24T08:00:00.000Z' });
  const back = aChild({ student_id: 'back', back_since: '2026-01-24' });
  const forgotten = aChild({ student_id: 'forgotten' });
  expect(weekRegister([saturday], [later, back, forgotten]).counts.unmarked).toBe(1);
});

test('a child stamped by a wrong clock can still be away today', () => {
  const ahead = [aChild({ created_at: '2027-01-24T08:00:00.000Z' })];
  const session = aSession();
  expect(awayOf(session, ahead, session.session_date)).toEqual(ahead);
  expect(awayOf(session, ahead, '2026-01-18')).toEqual([]);
});

test('whoever is added after “End session” was missing only if marked so', () => {
  const added = (student_id: string, created_at: string) => aChild({ student_id, created_at });
  const children = [
    added('forgotten', '2026-01-17T11:59:00.000Z'),
    added('entered-late', '2026-01-17T12:30:00.000Z'),
    added('new', '2026-01-17T12:30:00.000Z'),
    added('next-day', '2026-01-18T12:30:00.000Z'),
  ];
  const held = { session_date: '2026-01-17', attendance_records: marks({ 'entered-late': 'P' }) };
  const idsAfter = (ended_at: string) => {
    const session = aSession({ ...held, ended_at });
    return {
      roll: childrenOnRoll([session], children).map(child => child.student_id),
      away: awayOf(session, [children[0]!, children[2]!], '2026-01-17').length,
    };
  };
  expect(idsAfter('2026-01-17T12:00:00.000Z')).toEqual({
    roll: ['forgotten', 'entered-late'],
    away: 1,
  });
  const days = ['forgotten', 'entered-late', 'new'];
  expect(idsAfter('2026-01-20T12:00:00.000Z')).toEqual({ roll: days, away: 2 });
  // A laptop whose clock starts years ago.
  expect(idsAfter('2015-01-01T00:30:00.000Z')).toEqual({ roll: days, away: 2 });
});

test('a check-in that was begun has left out every active child without a mark', () => {
  const children = ['ada', 'obi', 'new'].map(student_id => aChild({ student_id }));
  const paused = aChild({ student_id: 'paused', active: false });
  const leftOut = (statuses: Record<string, 'P' | 'A'>) =>
    forgottenChildren(aSession({ attendance_records: marks(statuses) }), [...children, paused]).map(
      child => child.student_id,
    );
  expect(leftOut({ ada: 'P' })).toEqual(['obi', 'new']);
  expect(leftOut({})).toEqual([]);
});

test('weeks are listed newest first and their sessions in the order they took place', () => {
  const session = (class_session_id: string, week_number: number, session_date: string) =>
    aSession({ class_session_id, week_number, session_date });
  const groups = groupSessionsByWeek([
    session('b', 2, '2026-01-17'),
    session('c', 10, '2026-03-14'),
    session('a', 2, '2026-01-16'),
  ]);
  expect(groups.map(group => group.sessions.map(found => found.class_session_id))).toEqual([
    ['c'],
    ['a', 'b'],
  ]);
});

test('weeks absent in a row skip unmarked weeks and end with a visit', () => {
  const week = (week_number: number, status: 'P' | 'A') =>
    aSession({ week_number, attendance_records: marks({ ada: status }) });
  const ada = aChild({ student_id: 'ada' });
  const away = recomputeAbsenceStreaks([ada, aChild()], [week(5, 'A'), week(7, 'A')]);
  expect(away).toEqual([{ ...ada, consecutive_absences: 2 }]);

  const called = { ...away[0]!, follow_up_contacted_on: '2026-02-20' };
  expect(recomputeAbsenceStreaks([called], [week(5, 'A'), week(7, 'A')])).toEqual([]);
  expect(recomputeAbsenceStreaks([called], [week(7, 'A'), week(8, 'P')])).toEqual([ada]);
});

test('nobody asks after a child for the weeks before it came back from a pause, also where only those weeks are known', () => {
  const paused = aChild({ student_id: 'ada', active: false, consecutive_absences: 2 });
  const back = withReturn(paused, saturdayOf(9));
  const { session_date: _, ...listed } = sessionOfWeek(5, { ada: 'A' });
  const before = [listed, sessionOfWeek(7, { ada: 'A' }), sessionOfWeek(8, {})];
  expect(back.consecutive_absences).toBe(0);
  const afterHolidays = withReturn(paused, saturdayOf(24));
  expect(recomputeAbsenceStreaks([back, afterHolidays], before)).toEqual([]);
  const since = [...before, sessionOfWeek(9, { ada: 'A' })];
  expect(recomputeAbsenceStreaks([back], since)).toMatchObject([{ consecutive_absences: 1 }]);
  const byClockAhead = withReturn(paused, saturdayOf(61));
  expect(recomputeAbsenceStreaks([byClockAhead], since)).toMatchObject([
    { consecutive_absences: 3 },
  ]);
});
