import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { aPlan } from '../../../testing/course/plans.ts';
import { sessionReturnees } from '../../course/buddies/returnees.ts';
import { hasBegun } from '../../model/begun.ts';
import type { ClassSession } from '../../model/class-session.ts';
import { buildChildRecords, presentAbsentCounts } from '../../records/child-records-file.ts';
import { attendanceRows } from '../../records/csv/attendance-file.ts';
import { recordFacts } from '../../records/record-facts.ts';
import { weekCounts } from '../../records/report/week-counts.ts';
import { attendanceSummary } from '../figures/attendance-figures.ts';
import { attendanceRate } from '../overview/class-attendance.ts';
import { splitSessions } from '../overview/session-split.ts';
import { attendanceCounts, markUnmarked, recomputeAbsenceStreaks } from './attendance.ts';
import {
  clubDays,
  hasMarksOfOthers,
  isDayUnmarked,
  lastMarkOfOthers,
  strayCheckIn,
  unheardDay,
} from './club-days.ts';
import { classHomeSeries } from './home-ticks.ts';
import { weekRegister } from './week-register.ts';

const [ada, obi] = ['ada', 'obi'].map(id => aChild({ student_id: id, learner_code: id }));
const children = [ada!, obi!];
const firstDay = aSession({
  class_session_id: 'first',
  session_date: '2027-02-06',
  ended_at: '2027-02-06T12:00:00.000Z',
  attendance_records: marks({ ada: 'P', obi: 'P' }),
});
const laptops = aSession({
  class_session_id: 'laptop',
  session_date: '2027-02-13',
  ended_at: '2027-02-13T12:00:00.000Z',
  attendance_records: marks({ ada: 'P', obi: 'A' }),
});
const phones = aSession({
  class_session_id: 'phone',
  session_date: '2027-02-13',
  created_at: '2027-02-13T12:30:00.000Z',
  attendance_records: marks({ ada: 'P', obi: 'P' }).map(mark => ({
    ...mark,
    home_practised: true,
  })),
});
const sessions = [firstDay, laptops, phones];
const today = '2027-02-13';
const phone = {
  deviceId: 'phone',
  teachers: [{ teacher_id: 'obi', display_name: 'Obi', seat: null }],
};

test('a child whom two devices checked in on one day came once', () => {
  expect(recordFacts(ada!, sessions).sessions_attended).toBe(2);
  const { attendance } = buildChildRecords(obi!, { class_sessions: sessions }, '');
  expect(presentAbsentCounts(attendance)).toEqual({ present: 2, absent: 0 });
  const byId = new Map(children.map(child => [child.student_id, child]));
  const rows = attendanceRows(sessions, byId, { from: '2027-02-01', to: today });
  expect(rows.map(({ session, child }) => `${session.session_date} ${child.student_id}`)).toEqual([
    '2027-02-06 ada',
    '2027-02-06 obi',
    '2027-02-13 ada',
    '2027-02-13 obi',
  ]);
  expect(attendanceSummary(sessions, children, today).spark).toEqual([2, 2]);
  expect(classHomeSeries(sessions, children, today).series).toMatchObject([
    { here: 2, practised: 0 },
    { here: 2, practised: 2 },
  ]);
});

test('whom one device marked absent by name is not here by the other one’s “All present”', () => {
  const heldBy = (device_id: string, absent: string) => {
    const attendance_records = marks({ [absent]: 'A' }, today);
    const session = { ...laptops, class_session_id: device_id, attendance_records };
    const context = { now: `${today}T10:00:00.000Z`, device_id, sessions: [] };
    const rest = markUnmarked(
      session,
      ['ada', 'obi', 'uju'].filter(id => id !== absent),
      'P',
      context,
    );
    return { ...session, attendance_records: [...attendance_records, ...rest] };
  };
  const both = [heldBy('laptop', 'ada'), heldBy('phone', 'obi')];
  for (const held of [both, [...both].reverse()]) {
    const came = clubDays(held)[0]!.attendance_records.filter(mark => mark.status === 'P');
    expect(came.map(mark => mark.student_id)).toEqual(['uju']);
    expect(weekRegister(held, children).rows.map(({ week }) => week)).toEqual(['A', 'A']);
    expect(
      recomputeAbsenceStreaks(children, held).map(child => child.consecutive_absences),
    ).toEqual([1, 1]);
  }
  const late = { ...both[1]!, attendance_records: marks({ ada: 'P' }, today) };
  const told = { ...both[0]!, attendance_records: marks({ ada: 'A' }, '2027-02-11') };
  for (const held of [
    [both[0]!, late],
    [told, both[1]!],
  ]) {
    const ofAda = clubDays(held)[0]!.attendance_records.find(mark => mark.student_id === 'ada');
    expect(ofAda?.status).toBe('P');
  }
});

test('the lists keep both sessions of a day only when both were planned or held', () => {
  const done = (all: typeof sessions) =>
    splitSessions(all, today, '2027-02-01').done.map(held => held.class_session_id);
  expect(done(sessions)).toEqual(['laptop', 'first']);
  const planned = { ...phones, club_plan: aPlan([]), ended_at: '2027-02-13T16:00:00.000Z' };
  expect(done([firstDay, laptops, planned])).toHaveLength(3);
  expect(clubDays([firstDay, laptops, planned])).toHaveLength(2);
  // Each says who came on that day, not who was marked on one device.
  const [, ofLaptop] = splitSessions([firstDay, laptops, planned], today, '2027-02-01').done;
  expect(attendanceCounts(ofLaptop!, children)).toMatchObject({ present: 2, absent: 0 });
});

test('a list is from before the last club day until another device’s end or marks have come', () => {
  const { ended_at: _, ...unended } = laptops;
  const open = { ...unended, attendance_records: [] };
  const isBehind = (last: ClassSession) => unheardDay([firstDay, last], '2027-02-20', phone);
  const byPhone = marks({ ada: 'P' }).map(mark => ({ ...mark, updated_by_device: 'phone' }));
  expect(isBehind(open)).toBe(open);
  expect(isBehind({ ...open, attendance_records: byPhone })).not.toBeNull();
  expect(isBehind({ ...open, attendance_records: marks({ ada: 'P' }) })).toBeNull();
  expect(isBehind(laptops)).toBeNull();
  expect(unheardDay([firstDay, open], '2027-02-13', phone)).toBeNull();
});

test.each([
  ['2027-02-17', 'phone', 'obi', true],
  ['2027-02-20', 'phone', 'obi', false],
  ['2027-02-20', 'laptop', 'ngozi', true],
  // The phone has taken the check-in of the laptop's session.
  ['2027-02-20', 'phone', 'ngozi', true],
])(
  'a next session made on %s, changed last on the %s, for %s, came with a list from after a day that nobody ended: %s',
  (day, updated_by_device, teacher_id, isHeard) => {
    const { ended_at: _, ...unended } = laptops;
    const open = { ...unended, attendance_records: [] };
    const created_at = `${day}T08:00:00.000Z`;
    const { teacher_roles } = aSession();
    const next = aSession({
      session_date: '2027-02-20',
      created_at,
      updated_by_device,
      teacher_roles: { ...teacher_roles, T1: { ...teacher_roles.T1, teacher_id } },
    });
    expect(unheardDay([firstDay, open, next], '2027-02-20', phone)).toBe(isHeard ? null : open);
  },
);

test('another device’s last marks are as late as its press of “everyone else”', () => {
  const planned = aSession({ session_date: '2027-02-13' });
  const now = '2027-02-13T09:20:00.000Z';
  const context = { sessions: [], now, device_id: 'laptop' };
  const attendance_records = markUnmarked(planned, ['ada'], 'P', context);
  const session = { ...planned, attendance_records };
  expect(lastMarkOfOthers(session, 'phone')).toBe(now);
  expect(lastMarkOfOthers(session, 'laptop')).toBeNull();
});

test('laptop and phones wait for the check-in where a family has only sent word the day before', () => {
  const held = (attendance_records: ClassSession['attendance_records']) => ({
    ...laptops,
    attendance_records,
  });
  const markedOn = (day: string, statuses: Parameters<typeof marks>[0]) =>
    held(marks(statuses).map(mark => ({ ...mark, updated_at: `${day}T10:00:00.000Z` })));
  const days: [ClassSession, boolean][] = [
    [held([]), true],
    [markedOn('2027-02-12', { ada: 'A' }), true],
    [markedOn('2027-02-13', { ada: 'A' }), false],
    // By a clock that is behind.
    [markedOn('2027-02-12', { ada: 'P', obi: 'A' }), false],
  ];
  for (const [day, isOpen] of days) {
    expect(isDayUnmarked(day, [firstDay, day])).toBe(isOpen);
    expect(hasMarksOfOthers(day, 'phone')).toBe(!isOpen);
  }
});

test('a day is no club day where a family has only sent word, or “everyone else” was absent and nobody came', () => {
  const on = (week_number: number, session_date: string, attendance_records = marks({})) =>
    aSession({ class_session_id: session_date, week_number, session_date, attendance_records });
  const held = on(1, '2027-02-06', marks({ ada: 'P', obi: 'P' }, '2027-02-06'));
  const next = on(3, '2027-02-20', marks({ ada: 'P', obi: 'P' }, '2027-02-20'));
  const countedWhere = (attendance_records: ReturnType<typeof marks>) => {
    const told = on(2, '2027-02-13', attendance_records);
    const soFar = [told, held];
    const sessions = [next, ...soFar];
    const dates = { start_date: '2027-02-01', from: '2027-02-01', to: '2027-02-21' };
    const results = { history: [], assessments: [], answers: [] };
    return {
      dashboard: attendanceSummary(soFar, children, '2027-02-14').spark,
      classes: attendanceRate(soFar, () => children),
      home: classHomeSeries(soFar, children, '2027-02-14').series.length,
      report: weekCounts({
        ...{ ...dates, ...results, sessions },
        ...{ students: children, every_session: sessions },
      }).map(week => week.marked),
      returnees: sessionReturnees(next, sessions),
      taught: hasBegun(told),
    };
  };
  const context = { now: '2027-02-13T10:00:00.000Z', device_id: 'laptop', sessions: [held] };
  const allAway = markUnmarked(on(2, '2027-02-13'), ['ada', 'obi'], 'A', context);
  const noClubDay = {
    dashboard: [2],
    classes: 100,
    home: 1,
    report: [2, 0, 2],
    returnees: [],
    taught: false,
  };
  expect(countedWhere(marks({ ada: 'A' }, '2027-02-12'))).toEqual(noClubDay);
  expect(countedWhere(allAway)).toEqual(noClubDay);
  expect(countedWhere(marks({ ada: 'A' }, '2027-02-13'))).toEqual({
    dashboard: [2, 0],
    classes: 50,
    home: 2,
    report: [2, 1, 2],
    returnees: ['ada', 'obi'],
    taught: false,
  });
});

test('only somebody present on a far day speaks for a check-in under a wrong clock', () => {
  const strayWith = (status: 'P' | 'A') => {
    const far = { ...laptops, attendance_records: marks({ ada: status }) };
    return strayCheckIn([{ ...firstDay, session_date: '2027-01-30' }, far], '2027-02-01');
  };
  expect(strayWith('P')?.class_session_id).toBe('laptop');
  // The family is away for weeks.
  expect(strayWith('A')).toBeNull();
});
