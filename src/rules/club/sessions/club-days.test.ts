/*
 * Holds the figures of dashboard, class overview, records, files and report to one notion of a
 * club day. The sessions of one date count as a single day, and a date without anybody present
 * counts as none. The same sessions go through many separate functions, so one that counted
 * sessions instead of days would stand out here.
 */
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
import { markUnmarked } from './attendance.ts';
import { classHomeSeries } from './home-ticks.ts';

const [ada, obi] = ['ada', 'obi'].map(id => aChild({ student_id: id, learner_code: id }));
const children = [ada!, obi!];
const firstDay = aSession({
  class_session_id: 'first',
  session_date: '2027-02-06',
  ended_at: '2027-02-06T12:00:00.000Z',
  attendance_records: marks({ ada: 'P', obi: 'P' }),
});
/**
 * This session and the next share a date but not their marks: obi is absent on the laptop and
 * present on the phone.
 */
const laptops = aSession({
  class_session_id: 'laptop',
  session_date: '2027-02-13',
  ended_at: '2027-02-13T12:00:00.000Z',
  attendance_records: marks({ ada: 'P', obi: 'A' }),
});
/**
 * The Home ticks are on the phone's marks alone, which shows whether they survive when the day is
 * put together.
 */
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
  // Obi's absence on the laptop gives way to the phone's mark, so two days give 2 present and 0
  // absent, not 2 and 1.
  expect(presentAbsentCounts(attendance)).toEqual({ present: 2, absent: 0 });
  const byId = new Map(children.map(child => [child.student_id, child]));
  const rows = attendanceRows(sessions, byId, { from: '2027-02-01', to: today });
  // Three sessions with two marks each would make six rows, but there is one per child and day,
  // which leaves four.
  expect(rows.map(({ session, child }) => `${session.session_date} ${child.student_id}`)).toEqual([
    '2027-02-06 ada',
    '2027-02-06 obi',
    '2027-02-13 ada',
    '2027-02-13 obi',
  ]);
  expect(attendanceSummary(sessions, children, today).spark).toEqual([2, 2]);
  // On the 13th both ticks count, although the laptop's marks for the same children have none.
  expect(classHomeSeries(sessions, children, today).series).toMatchObject([
    { here: 2, practised: 0 },
    { here: 2, practised: 2 },
  ]);
});

test('a day on which nobody came is no club day, whoever is marked absent', () => {
  const on = (week_number: number, session_date: string, attendance_records = marks({})) =>
    aSession({ class_session_id: session_date, week_number, session_date, attendance_records });
  const held = on(1, '2027-02-06', marks({ ada: 'P', obi: 'P' }, '2027-02-06'));
  const next = on(3, '2027-02-20', marks({ ada: 'P', obi: 'P' }, '2027-02-20'));
  // Puts the given marks on the day of week 2, between two days on which both children came, and
  // collects what each figure makes of it.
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
  // Both children are marked absent on the day itself, with stamps from its beginning and not from
  // the 10:00 of the context.
  const allAway = markUnmarked(on(2, '2027-02-13'), ['ada', 'obi'], 'A', context);
  // Week 2 adds no point to the dashboard or the Home series and doesn't lower the rate of 100.
  // The report keeps its place with a 0, and nobody is a returnee in week 3, as there was no club
  // day to miss.
  const noClubDay = {
    dashboard: [2],
    classes: 100,
    home: 1,
    report: [2, 0, 2],
    returnees: [],
    taught: false,
  };
  // Here one absence was entered the day before, and obi has no mark at all. The outcome must be
  // the same as with everybody marked away.
  expect(countedWhere(marks({ ada: 'A' }, '2027-02-12'))).toEqual(noClubDay);
  expect(countedWhere(allAway)).toEqual(noClubDay);
});
