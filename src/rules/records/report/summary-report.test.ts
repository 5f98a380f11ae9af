/*
 * Tests the summary report from its input to its figures, and in places on to the CSV text.
 * reportOf fills in a small club whose first week starts on Monday 5 January 2026, and each test
 * replaces just the input it is about. Most expected values are texts, because counts of one or
 * two must show as `<3`; groups of three or more children are used where a figure has to be seen.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClub, anApprovedMove } from '../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../assessment/big/assessment-windows.ts';
import type { PlacementLevel, Wave } from '../../model/club-constants.ts';
import { ALL_DATES } from '../date-range.ts';
import { summaryReportCsv } from './report-csv.ts';
import { buildSummaryReport, type SummaryReportInput } from './summary-report.ts';

const IDS = ['a', 'b', 'c', 'd', 'e'];

/**
 * By default there are five children, no records and no limit on the dates. `today` is the
 * Saturday of week 3, so such a report has three weeks. The start date is a Wednesday, but week 1
 * counts from the Monday before it. `input` is spread last and wins over the defaults.
 */
function reportOf(input: Partial<SummaryReportInput>) {
  return buildSummaryReport({
    start_date: '2026-01-07',
    config: aClub().config,
    students: IDS.map(student_id => aChild({ student_id })),
    assessments: [],
    class_sessions: [],
    range: ALL_DATES,
    today: '2026-01-24',
    ...input,
  });
}

/**
 * One record for each child, all with the same level, round and week. The week is part of the id,
 * so a child tested in two weeks has two different records.
 */
const big = (ids: string[], level: PlacementLevel, wave: Wave, week_number = 2) =>
  ids.map(student_id =>
    aBigAssessment(level, wave, {
      student_id,
      week_number,
      assessment_id: `${student_id}-${100 + week_number}`,
    }),
  );

test('attendance of one or two is hidden; a child who came once in a week came', () => {
  const class_sessions = [
    sessionOfWeek(1, { a: 'P', b: 'A', gone: 'P' }),
    sessionOfWeek(2, { a: 'P', b: 'A', c: 'A' }),
    sessionOfWeek(2, { a: 'A', b: 'P' }),
  ];
  // In week 1, `gone` isn't among the students: counted, it would make three marked and the figure
  // would show. In week 2, a and b each came to one of the two sessions and c to none, so 2 of 3
  // give 67%. Week 3 had no session, and a share of nothing is a dash.
  expect(reportOf({ class_sessions }).weeks).toMatchObject([
    { week: 1, starts: '2026-01-05', marked: '<3', attendance: '<3' },
    { week: 2, marked: '3', attendance: '67%' },
    { week: 3, marked: '0', attendance: '—' },
  ]);
});

test('the list of a week has those who had joined, and those who have left only if marked', () => {
  const students = [
    ...['a', 'b', 'c'].map(student_id => aChild({ student_id })),
    aChild({ student_id: 'left', active: false }),
    aChild({ student_id: 'late', created_at: '2026-01-23T09:00:00.000Z' }),
  ];
  const onList = (to: string) =>
    reportOf({
      students,
      class_sessions: [sessionOfWeek(1, { a: 'P', left: 'A' })],
      range: { from: null, to },
    }).weeks.map(week => week.on_list);
  // Week 1 has a, b, c and `left`, who was marked then; week 2 has no mark for `left`, so three
  // remain. `late` joined on 23 January and counts in week 3 if the report runs to the 24th, but
  // not if it ends on the 22nd.
  expect(onList('2026-01-24')).toEqual(['4', '3', '4']);
  expect(onList('2026-01-22')).toEqual(['4', '3', '3']);
});

test('a level holds from its assessment on, also from one before the dates', () => {
  // The first group is assessed before the report begins, the second in its last week. `gone` is
  // no student of the club, and the record of e is a practice one, which must give no level.
  const assessments = [
    ...['a', 'b', 'c', 'gone'].map(student_id =>
      aPlacement({ student_id, assessed_on: '2026-01-10', week_number: 1 }),
    ),
    ...['a', 'b', 'c', 'd'].map(student_id =>
      aPlacement({
        student_id,
        assessed_on: '2026-01-24',
        week_number: 3,
        result: { assigned_level: 'L2' },
      }),
    ),
    aPlacement({ student_id: 'e', is_irr_practice: true }),
  ];
  const { weeks, totals } = reportOf({ assessments, range: { from: '2026-01-12', to: null } });
  // In week 2, a, b and c hold L1 from 10 January although nobody was assessed that week; d and e
  // have no level yet. In week 3, four move to L2 and e is left over. The total is 4, as the
  // assessments of 10 January lie before the dates.
  expect(weeks).toMatchObject([
    { week: 2, levels: { L1: '3', L2: '0', UNASSESSED: '<3' }, assessments: '0' },
    { week: 3, levels: { L1: '0', L2: '4', UNASSESSED: '<3' }, assessments: '4' },
  ]);
  expect(totals.assessments).toBe('4');
});

test.each([
  [null, '5'],
  ['2026-01-10', '5'],
  ['2026-01-12', '0'],
])('tests from the Saturday before week 1 in a report from %s on: %s', (from, total) => {
  // The records belong to week 0, which has no row of its own, so they are counted in the row of
  // week 1. They stay in for a report from 10 January, as that day is still in week 1, and drop
  // out from Monday 12 January on.
  const assessments = big(IDS, 'L1', 'BASELINE', 0).map(record => ({
    ...record,
    assessed_on: '2026-01-03',
  }));
  const { weeks, totals, waves } = reportOf({ assessments, range: { from, to: null } });
  expect([weeks[0]!.assessments, totals.assessments]).toEqual([total, total]);
  expect(waves.map(round => round.tested)).toEqual(total === '0' ? [] : [total]);
});

test('totals are added up before small counts are hidden, in the file as on the page', () => {
  const weeks = [1, 2, 3];
  // One child is moved and assessed in each of three weeks, so each week shows `<3` while the
  // total is a plain 3.
  const report = reportOf({
    class_sessions: weeks.map(week => ({
      ...sessionOfWeek(week),
      ...anApprovedMove('a', 'UGO_A2', ''),
    })),
    assessments: weeks.map(week =>
      aPlacement({
        student_id: 'a',
        assessed_on: saturdayOf(week),
        week_number: week,
        tags: { 'E-bd': 4 },
      }),
    ),
    quiz_attempts: [
      anAttempt({ student_id: 'a', answered_on: saturdayOf(1), week_number: 1 }),
      anAttempt({ student_id: 'b' }),
      anAttempt({ student_id: 'c', rating: 'WITH_PROMPT' }),
      anAttempt({ student_id: 'd', quiz_context: 'SAME_DAY_LEARN' }),
      anAttempt({ student_id: 'gone' }),
      anAttempt({ student_id: 'b', removed_at: '2026-01-18T10:00:00.000Z' }),
    ],
    students: IDS.map((student_id, i) =>
      aChild({ student_id, current_group: i < 3 ? 'ODUM_B' : null }),
    ),
  });
  // The quiz total is 67%: a and b answered without help, c with a prompt. The answers of d
  // (same-day), of `gone` and the removed one don't count. Each week has too few answers to show a
  // share. The difficulty was noted in three assessments of one child and shows as `<3`, since
  // children are counted. The last empty entry comes from the line break at the end of the file.
  expect(summaryReportCsv(report).split('\r\n')).toEqual([
    '\uFEFFweek,week_starts,on_list,marked,attendance,level_L0,level_L1,level_L2,level_L3,level_L4,level_UNASSESSED,assessments,moved_up,spaced_review_independent',
    '1,2026-01-05,5,0,—,0,<3,0,0,0,4,<3,<3,<3',
    '2,2026-01-12,5,0,—,0,<3,0,0,0,4,<3,<3,<3',
    '3,2026-01-19,5,0,—,0,<3,0,0,0,4,<3,<3,—',
    'total,,,,,,,,,,,3,3,67%',
    '',
    'team_now,children',
    'Intermediate,3',
    'No level yet,<3',
    '',
    'tag,meaning,children',
    'E-bd,Letter mix-up (b/d) or guessing,<3',
    '',
    'from,2026-01-05',
    'to,2026-01-24',
    'note,Cells with 1 or 2 children show <3. No names or codes.',
    expect.stringMatching(/^note,spaced_review_independent: /),
    '',
  ]);
});

test('the commonest difficulty comes first, equal ones in the order of the tags', () => {
  // Ranked by the number of children, not by how often a tag was noted: `A-th` has 20 notes but
  // from one child, so it comes last, though it is first in the order of the tags.
  const assessments = IDS.map(student_id =>
    aPlacement({ student_id, tags: { 'E-nm': 9, 'E-cd': 1, 'A-th': student_id === 'a' ? 20 : 0 } }),
  );
  expect(reportOf({ assessments }).common_tags).toEqual([
    { tag: 'E-cd', children: '5' },
    { tag: 'E-nm', children: '5' },
    { tag: 'A-th', children: '<3' },
  ]);
});

// A start long before the club began is cut to its first week. Dates that end before that week
// give no rows, and neither do dates in the wrong order, even with both in week 2.
test.each([
  [{ from: '0002-01-05', to: '2026-01-12' }, [1, 2]],
  [{ from: '2025-01-01', to: '2026-01-04' }, []],
  [{ from: '2026-01-15', to: '2026-01-13' }, []],
])('the dates %o have the weeks %o', (range, weeks) => {
  expect(reportOf({ range }).weeks.map(row => row.week)).toEqual(weeks);
});

test('a slip in the year is refused in words', () => {
  expect(() => reportOf({ range: { from: null, to: '9026-01-24' } })).toThrow('Check the year');
});

test('big assessments are counted by round and against the line that the club has set', () => {
  // Five children do the first round; e misses the second, and d falls back to L0.
  const assessments = [
    ...big(IDS, 'L1', 'BASELINE'),
    ...big(['a', 'b', 'c'], 'L4', 'MIDLINE', 12),
    ...big(['d'], 'L0', 'MIDLINE', 12),
  ];
  const report = reportOf({ assessments, wave_benchmark: { min_cwpm: 20, min_comp_ratio: 0.6 } });
  // At the lowered line, the three children at L4 reach the benchmark. In the first round all five
  // score 0 on the passage but none on the letters.
  expect(report.waves).toMatchObject([
    { wave: 'BASELINE', tested: '5', zero: { letter: '0', orf: '5' }, at_benchmark: '0' },
    {
      wave: 'MIDLINE',
      tested: '4',
      zero: { orf: '<3' },
      at_benchmark: '3',
      profiles: { NONREADER: '<3' },
    },
  ]);
  const text = summaryReportCsv(report);
  // The change counts the four children who did both rounds: three up, none the same, and d down,
  // hidden as `<3`. The five of the first round don't enter it.
  expect(text).toContain('\r\nBASELINE,5,0,0,5,0,5,0,0,0,0\r\n');
  expect(text).toContain('\r\nBASELINE_to_MIDLINE,4,3,0,<3\r\n\r\nfrom,');
  expect(text).toContain('at least 20 correct words a minute and 60% of questions right');
});

test('rounds of several cycles stand one after the other, each with its own weeks', () => {
  // Given out of order on purpose, as the report has to sort them. The first Baseline is spread
  // over weeks 1 and 2 and must still come out as one round of five.
  const assessments = [
    ...big(['a'], 'L4', 'MIDLINE', 48),
    ...big(IDS, 'L3', 'BASELINE', 36),
    ...big(IDS, 'L1', 'ENDLINE', 24),
    ...big(['a', 'b', 'c'], 'L1', 'BASELINE', 1),
    ...big(['d', 'e'], 'L2', 'BASELINE', 2),
  ];
  const report = reportOf({ assessments });
  expect(report.waves.map(round => [round.wave, round.weeks, round.tested])).toEqual([
    ['BASELINE', undefined, '5'],
    ['ENDLINE', undefined, '5'],
    ['BASELINE', 'week 36', '5'],
    ['MIDLINE', 'week 48', '<3'],
  ]);
  // The new baseline is held neither against the endline before it nor against the first one.
  expect(report.wave_pairs).toEqual([
    {
      from: 'BASELINE',
      to: 'MIDLINE',
      weeks: 'weeks 36–48',
      both: '<3',
      up: '<3',
      same: '0',
      down: '0',
    },
  ]);
  // Without the records of the first cycle, the rounds of the second must keep their names: the
  // cycle follows from the week number, not from the earliest record at hand.
  const ofSecond = assessments.filter(({ week_number }) => week_number > 24);
  expect(reportOf({ assessments: ofSecond }).waves).toEqual(report.waves.slice(2));
  const text = summaryReportCsv(report);
  expect(text).toContain('\r\nBASELINE (week 36),5,');
  expect(text).toContain('\r\nBASELINE_to_MIDLINE (weeks 36–48),<3,<3,0,0\r\n');
});

test('a change names the weeks of the children who did both, whoever else joined later', () => {
  // Four children have their Baseline in week 35 and no Midline. They outnumber the three who did
  // both, yet the change must name week 25.
  const assessments = [
    ...big(['a', 'b', 'c'], 'L1', 'BASELINE', 25),
    ...big(['a', 'b', 'c'], 'L2', 'MIDLINE', 36),
    ...big(['d', 'e', 'f', 'g'], 'L1', 'BASELINE', 35),
  ].map(record => ({ ...record, assessed_on: saturdayOf(record.week_number) }));
  // `today` is moved to week 40, so that the dates of these records lie within the report.
  const [pair] = reportOf({ assessments, today: saturdayOf(40) }).wave_pairs;
  expect(pair).toMatchObject({ weeks: 'weeks 25–36', both: '3', up: '3' });
});

test('a first Middle round that was moved behind the holidays is named by its own week', () => {
  // Week 15 lies inside the window that this club has set, but outside the usual one, so the round
  // is still named by its week.
  const wave_windows = { ...DEFAULT_WAVE_WINDOWS, MIDLINE: { from_week: 15, to_week: 16 } };
  const assessments = [...big(IDS, 'L1', 'BASELINE'), ...big(IDS, 'L3', 'MIDLINE', 15)];
  const config = { ...aClub().config, wave_windows };
  const report = summaryReportCsv(reportOf({ assessments, config }));
  // The Baseline keeps its plain name in its own row. In the change it is named too, as week 1,
  // although its records are of week 2. One round with a named week is enough to bring `of every
  // 24 weeks` into the note.
  for (const text of [
    '\r\nBASELINE,5,',
    '\r\nMIDLINE (week 15),5,',
    '\r\nBASELINE_to_MIDLINE (weeks 1–15),5,',
    'Big assessments (weeks 1, 15, 24 of every 24 weeks) done in these dates.',
  ]) {
    expect(report).toContain(text);
  }
});

test('a placement in the next cycle leaves a report with one cycle’s rounds as it is', () => {
  const assessments = big(IDS, 'L1', 'BASELINE');
  // Week 25 belongs to the second cycle. An ordinary placement there must neither add a round nor
  // put weeks behind the name of the first Baseline.
  const later = aPlacement({ student_id: 'a', week_number: 25 });
  const { waves } = reportOf({ assessments: [...assessments, later] });
  expect(waves).toEqual(reportOf({ assessments }).waves);
});
