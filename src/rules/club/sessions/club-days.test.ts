import { expect, test } from 'vitest';
import { aChild, aSession, marks } from '../../../testing/club/club.ts';
import { sessionReturnees } from '../../course/buddies/returnees.ts';
import { hasBegun } from '../../model/begun.ts';
import { buildChildRecords, presentAbsentCounts } from '../../records/child-records-file.ts';
import { attendanceRows } from '../../records/csv/attendance-file.ts';
import { recordFacts } from '../../records/record-facts.ts';
import { weekCounts } from '../../records/report/week-counts.ts';
import { attendanceSummary } from '../figures/attendance-figures.ts';
import { attendanceRate } from '../overview/class-attendance.ts';
import { markUnmarked, recomputeAbsenceStreaks } from './attendance.ts';
import { clubDays, strayCheckIn } from './club-days.ts';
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
      classes: attendanceRate(soFar, children),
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
