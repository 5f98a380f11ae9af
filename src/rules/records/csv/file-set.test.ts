/*
 * Tests the set of five CSV files as a whole, built from small clubs by buildCsvFiles. filesOf
 * gives the files in their fixed order and rowsOf gives one file's rows by column name; both start
 * from the same two children with no records. The cases follow rules that cut across the files:
 * when names may appear, what the date range limits, which records count, how rows are sorted, and
 * how changes between rounds are calculated.
 */
import { expect, test } from 'vitest';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { anAttempt } from '../../../testing/assessment/class-notes.ts';
import { aChild, aClub, aSession, marks } from '../../../testing/club/club.ts';
import { rowsByColumn } from '../../../testing/csv-rows.ts';
import { roundWeeksOf } from '../../assessment/big/assessment-windows.ts';
import type { PlacementLevel, Wave } from '../../model/club-constants.ts';
import { ALL_DATES, inDateRange, isRangeInverted } from '../date-range.ts';
import { type CsvOptions, columnText, csvFileText } from './csv-file.ts';
import {
  buildCsvFiles,
  CSV_COLUMNS,
  CSV_FILE_NAMES,
  type CsvFileName,
  type CsvSource,
} from './file-set.ts';

/**
 * Adaeze stands first in the list of students but has the higher code, so output sorted by code
 * has to put Obinna first.
 */
const ADA = aChild({ student_id: 'ada', learner_code: 'ZLM-002', display_name: 'Adaeze' });
const OBI = aChild({ student_id: 'obi', learner_code: 'ZLM-001', display_name: 'Obinna' });
const JANUARY = { from: '2026-01-10', to: '2026-01-31' };

/**
 * The fields in club replace the defaults whole: a test that passes students gets only those.
 */
function filesOf(club: Partial<CsvSource>, options: Partial<CsvOptions> = {}) {
  return buildCsvFiles(
    { students: [ADA, OBI], assessments: [], class_sessions: [], config: aClub().config, ...club },
    { range: ALL_DATES, include_names: false, ...options },
  );
}

function rowsOf(name: CsvFileName, club: Partial<CsvSource>, options?: Partial<CsvOptions>) {
  return rowsByColumn(filesOf(club, options).find(file => file.name === name)!);
}

/**
 * The record is Adaeze's. Its day of assessment and its time of completion move together, so the
 * two can't disagree about which round came later.
 */
function big(id: string, level: PlacementLevel, wave: Wave, week_number: number, day: string) {
  const dates = { assessed_on: day, completed_at: `${day}T10:00:00.000Z` };
  return aBigAssessment(level, wave, {
    assessment_id: id,
    student_id: 'ada',
    week_number,
    ...dates,
  });
}

/**
 * One record of each kind, all for Adaeze, so that she has a row in all five files and a leaked
 * name could show up in any of them.
 */
const BUSY_CLUB = {
  assessments: [big('base', 'L4', 'BASELINE', 1, '2026-01-10')],
  class_sessions: [aSession({ attendance_records: marks({ ada: 'P' }) })],
  quiz_attempts: [anAttempt({ student_id: 'ada' })],
};

test('a name is in no file unless asked for, and then stands beside the code', () => {
  // The full text is searched, header included, so the column itself has to be gone and not just
  // its cells.
  const plain = filesOf(BUSY_CLUB);
  expect(plain.map(file => file.name)).toEqual(CSV_FILE_NAMES);
  expect(plain.map(csvFileText).join()).not.toMatch(/Adaeze|Obinna|display_name/);

  const named = filesOf(BUSY_CLUB, { include_names: true });
  // The positions follow the order of the files. In attendance, the third, the name is at 4, after
  // week_number, session_date, day and learner_code.
  expect(named.map(file => file.header.indexOf('display_name'))).toEqual([1, 2, 4, 2, 1]);
  for (const file of named) {
    expect(rowsByColumn(file).at(-1)).toMatchObject({
      learner_code: 'ZLM-002',
      display_name: 'Adaeze',
    });
  }
});

test('the columns of the big assessments are explained by the weeks that the club has set', () => {
  // Only the midline is moved, to week 15, while the other rounds keep their default weeks. The
  // texts below must therefore take S15 from the weeks passed in.
  const middleColumn = (name: 'assessments.csv' | 'wave_summary.csv', column: string) =>
    columnText(CSV_COLUMNS[name].find(each => each.column === column)!.meaning, {
      ...roundWeeksOf(),
      MIDLINE: 15,
    });
  expect(middleColumn('wave_summary.csv', 'midline_level')).toBe(
    'Midline (S15 of the cycle): reading level L0–L4.',
  );
  expect(middleColumn('assessments.csv', 'wave')).toContain(
    'BASELINE (S01), MIDLINE (S15) or ENDLINE (S24)',
  );
});

test('a club without records has rows only for its children', () => {
  expect(filesOf({}).map(file => file.rows.length)).toEqual([2, 0, 0, 0, 2]);
  // Obinna's row has 49 cells: code, status, 46 empty ones and the last. A column added to or
  // removed from this file changes the 46.
  expect(filesOf({})[4]!.rows[0]).toEqual(['ZLM-001', 'ACTIVE', ...Array(46).fill(null), 1]);
  // Records alone make no rows: without their child, even the busy club gives five empty files.
  expect(filesOf({ ...BUSY_CLUB, students: [] }).flatMap(file => file.rows)).toEqual([]);
});

// Both ends belong to the range, and a null end leaves that side open, so 2030 is inside once "to"
// is null. A record without a day passes when the range is ALL_DATES.
test.each([
  ['2026-01-10', JANUARY, true],
  ['2026-01-31', JANUARY, true],
  ['2026-01-09', JANUARY, false],
  ['2026-02-01', JANUARY, false],
  ['2030-01-01', { ...JANUARY, to: null }, true],
  ['', { ...JANUARY, from: null }, false],
  [undefined, ALL_DATES, true],
])('day %s in %o: %s', (day, range, isInside) => {
  expect(inDateRange(day, range)).toBe(isInside);
});

test('a range of one day is not inverted, nor is an open one', () => {
  // The three ends lie before the start, on it, and nowhere; only the first makes the range
  // inverted.
  const ends = ['2026-01-09', '2026-01-10', null];
  expect(ends.map(to => isRangeInverted({ from: '2026-01-10', to }))).toEqual([true, false, false]);
});

test('the children show their latest counted assessment, whatever the dates', () => {
  // The range is January, yet the row must show 7 March, because the list of children ignores the
  // dates. The practice of 14 March is newer but does not count.
  const students = [
    { ...ADA, active: false, active_flags: ['FLAG_ROTE_MEMORIZER', 'FLAG_PROMOTION_WATCH'] },
    OBI,
  ] satisfies CsvSource['students'];
  const assessments = [
    aPlacement({
      student_id: 'ada',
      assessed_on: '2026-03-07',
      result: { diagnostic_persona: 'P2_ROTE_MEMORIZER' },
    }),
    aPlacement({ student_id: 'ada' }),
    aPlacement({ student_id: 'ada', assessed_on: '2026-03-14', is_irr_practice: true }),
  ];
  // The text opens with a byte order mark, and its last line ends in a line break too, which is
  // why the split leaves an empty string at the end. Flags share one cell, joined by semicolons.
  expect(
    csvFileText(filesOf({ students, assessments }, { range: JANUARY })[0]!).split('\r\n'),
  ).toEqual([
    '\uFEFFlearner_code,age_years,status,group,level,persona,flags,last_assessed_on,consecutive_absences',
    'ZLM-001,8,ACTIVE,,UNASSESSED,,,,0',
    'ZLM-002,8,INACTIVE,,UNASSESSED,P2_ROTE_MEMORIZER,FLAG_ROTE_MEMORIZER;FLAG_PROMOTION_WATCH,2026-03-07,0',
    '',
  ]);
});

test('assessments that ended are listed by day and code; stopped ones do not count', () => {
  const of = (assessment_id: string, fields: Parameters<typeof aPlacement>[0]) =>
    aPlacement({ assessment_id, student_id: 'ada', ...fields });
  // Four of the seven give no row: the open one, the practice, the one of a deleted child and the
  // one in February. The stopped one is listed but not counted. It comes after "same-day" because
  // Obinna's code is lower.
  const assessments = [
    of('later', { assessed_on: '2026-01-31', student_id: 'obi', tags: { 'E-cd': 2 } }),
    of('stopped', { status: 'ABANDONED', result: null, assessor_seat: null }),
    of('same-day', { student_id: 'obi', entered_at: '2026-01-17T12:00:00.000Z' }),
    of('open', { status: 'IN_PROGRESS' }),
    of('practice', { is_irr_practice: true }),
    of('deleted-child', { student_id: 'gone' }),
    of('february', { assessed_on: '2026-02-01' }),
  ];
  expect(rowsOf('assessments.csv', { assessments }, { range: JANUARY })).toMatchObject([
    { assessment_id: 'same-day', counted: true, assessor_seat: 'A3', path: 'S0>S1>S3A>S4>S5' },
    { assessment_id: 'stopped', counted: false, assessor_seat: null, level: null, flags: null },
    {
      assessment_id: 'later',
      'tag_E-cd': 2,
      'tag_A-th': 0,
      reached_S3A: true,
      reached_S2A: false,
      story_cwpm: null,
      promotion_eligible: false,
      wave: null,
      wave_replaced: null,
    },
  ]);
});

test('a repeated round is marked and the later one counts; the next cycle replaces nothing', () => {
  // Weeks 1 and 2 lie in the same cycle, so "again" replaces "first". Week 25 opens the next
  // cycle, and its baseline replaces nothing.
  const assessments = [
    big('next-cycle', 'L3', 'BASELINE', 25, '2026-06-27'),
    big('again', 'L1', 'BASELINE', 2, '2026-02-07'),
    big('first', 'L0', 'BASELINE', 1, '2026-01-10'),
    big('mid', 'L2', 'MIDLINE', 12, '2026-03-28'),
  ];
  const replaced = (options?: Partial<CsvOptions>) =>
    rowsOf('assessments.csv', { assessments }, options).map(row => row.wave_replaced);
  expect(replaced()).toEqual([true, false, false, false]);
  // Only the January baseline is left in the file, but it is still marked: the one that replaced
  // it, from February, is found outside the range.
  expect(replaced({ range: JANUARY })).toEqual([true]);

  const paused = aChild({ student_id: 'paused', learner_code: 'ZLM-000', active: false });
  const club = { students: [ADA, OBI, paused], assessments };
  // The summary ignores the range as well and shows the February baseline; L2 − L1 gives 1. Obinna
  // gets an empty row without any records, whereas the paused child, whose code would sort first,
  // gets none. The second cycle has no midline yet, so its change is null.
  expect(rowsOf('wave_summary.csv', club, { range: JANUARY })).toMatchObject([
    { learner_code: 'ZLM-001', cycle_no: 2, baseline_level: null },
    {
      learner_code: 'ZLM-002',
      cycle_no: 1,
      baseline_assessment_id: 'again',
      baseline_to_midline_levels: 1,
    },
    {
      learner_code: 'ZLM-002',
      cycle_no: 2,
      baseline_level: 'L3',
      baseline_to_midline_levels: null,
    },
  ]);
});

test('changes between rounds are later minus earlier, and need questions both times', () => {
  // Only the letter rate and the comprehension counts are set; the other figures stay those of the
  // fixture. The nested objects are copied, so the record made by big is not changed.
  const scored = (
    level: PlacementLevel,
    round: Wave,
    rate: number,
    correct: number,
    asked: number,
  ) => {
    const record = big(round, level, round, 1, '2026-01-10');
    const { letter, comprehension } = record.wave!;
    const wave = {
      ...record.wave!,
      letter: { ...letter, rate_per_min: rate },
      comprehension: { ...comprehension, correct, asked },
    };
    return { ...record, wave };
  };
  // The letter rate goes 20 − 12.3 = 7.7 and then 18.5 − 20 = −1.5. Comprehension is 34 points and
  // not 33, which fits shares rounded before subtracting: 67 − 33. At the endline no question was
  // asked, so there is no ratio and no change to it.
  const assessments = [
    scored('L1', 'BASELINE', 12.3, 1, 3),
    scored('L3', 'MIDLINE', 20, 2, 3),
    scored('L2', 'ENDLINE', 18.5, 0, 0),
  ];
  // The row at index 0 is Obinna's, who has no assessments here.
  expect(rowsOf('wave_summary.csv', { assessments })[1]).toMatchObject({
    baseline_comp_ratio: 1 / 3,
    endline_comp_ratio: null,
    baseline_to_midline_levels: 2,
    baseline_to_midline_clspm: 7.7,
    baseline_to_midline_comp_points: 34,
    midline_to_endline_levels: -1,
    midline_to_endline_clspm: -1.5,
    midline_to_endline_comp_points: null,
  });
  // A fall is a number: it gets no apostrophe against formulas.
  expect(csvFileText(filesOf({ assessments })[4]!)).toContain(',-1,-1.5,');
});

test('attendance goes session by session, and leaves out deleted children', () => {
  const session = (session_date: string, statuses: Parameters<typeof marks>[0]) =>
    aSession({ session_date, attendance_records: marks(statuses) });
  // The sessions are given out of order, and one lies after January. The first day mixes both
  // children with a deleted one, to show the sort by code and the gap that leaves no row.
  const class_sessions = [
    session('2026-01-24', { obi: 'P' }),
    session('2026-01-17', { ada: 'P', gone: 'P', obi: 'A' }),
    session('2026-02-07', { ada: 'P' }),
  ];
  expect(filesOf({ class_sessions }, { range: JANUARY })[2]!.rows).toEqual([
    [2, '2026-01-17', 'SAT', 'ZLM-001', 'A'],
    [2, '2026-01-17', 'SAT', 'ZLM-002', 'P'],
    [2, '2026-01-24', 'SAT', 'ZLM-001', 'P'],
  ]);
});

test('a quiz answer marked down for its accent alone counts as independent', () => {
  // Both attempts carry the same accent tags, so only the extra error tag can make the difference.
  // Obinna's E-cd keeps his answer at NEEDS_SUPPORT, while Adaeze's counts as INDEPENDENT though
  // her rating stays as it was given.
  const accent = { rating: 'NEEDS_SUPPORT', exempt_tags: ['A-th', 'A-vw'] } as const;
  const quiz_attempts = [
    anAttempt({ student_id: 'ada', ...accent }),
    anAttempt({ student_id: 'obi', ...accent, error_tags: ['E-cd'] }),
    anAttempt({ student_id: 'gone' }),
    anAttempt({ student_id: 'ada', removed_at: '2026-01-18T10:00:00.000Z' }),
    anAttempt({ student_id: 'ada', answered_on: '2026-02-01' }),
  ];
  // Two rows are left of five: a deleted child, a removed attempt and an answer from February drop
  // out.
  expect(rowsOf('quiz_attempts.csv', { quiz_attempts }, { range: JANUARY })).toMatchObject([
    { learner_code: 'ZLM-001', counted_as: 'NEEDS_SUPPORT', error_tags: 'E-cd', rater_seat: 'A1' },
    {
      rating: 'NEEDS_SUPPORT',
      counted_as: 'INDEPENDENT',
      accent_tags: 'A-th;A-vw',
      error_tags: null,
    },
  ]);
});
