/*
 * Lays the summary report out as one CSV text. The weeks form the main table under the file's
 * header; the other tables follow below it, each with its own heading row and its own number of
 * columns. Counts and shares arrive as finished text with small numbers already hidden, so nothing
 * is added up here and the totals are taken as the report gives them.
 */
import { type CsvCell, csvText } from '../../../base/csv-text.ts';
import { TIMED_PARTS } from '../../assessment/big/wave-summary.ts';
import { READING_LEVELS } from '../../model/club-constants.ts';
import { benchmarkText, groupNowLabel, nameInCycle, TAG_MEANINGS } from './report-texts.ts';
import { REPORT_LEVEL_KEYS, type SummaryReport } from './summary-report.ts';

type Rows = CsvCell[][];

/**
 * Used twice: for the header and for the number of blanks in the total row. A column added here
 * needs its cell at the same place in weekRows, or the figures slip under the wrong heading.
 */
const COLUMNS_WITHOUT_TOTAL = [
  'week_starts',
  'on_list',
  'marked',
  'attendance',
  ...REPORT_LEVEL_KEYS.map(level => `level_${level}`),
];
const HEADER = [
  'week',
  ...COLUMNS_WITHOUT_TOTAL,
  'assessments',
  'moved_up',
  'spaced_review_independent',
];

export function summaryReportFileName({ from, to }: SummaryReport): string {
  return `summary-report-${from}-to-${to}.csv`;
}

/** The tables of the report under each other, an empty line between two. */
export function summaryReportCsv(report: SummaryReport): string {
  // The order of this list is the order in the file. A table that returns no rows is left out
  // together with the empty line before it.
  const further = [teamRows, tagRows, roundRows, pairRows, noteRows]
    .map(rowsOf => rowsOf(report))
    .flatMap(rows => (rows.length > 0 ? [[], ...rows] : []));
  return csvText(HEADER, [...weekRows(report), ...further]);
}

function weekRows({ weeks, totals }: SummaryReport): Rows {
  // One empty cell for each column that has no total. With six level keys that makes ten, which
  // puts the first total under `assessments`.
  const blanks = COLUMNS_WITHOUT_TOTAL.map(() => null);
  return [
    ...weeks.map(row => [
      row.week,
      row.starts,
      row.on_list,
      row.marked,
      row.attendance,
      ...REPORT_LEVEL_KEYS.map(level => row.levels[level]),
      row.assessments,
      row.moved_up,
      row.spaced_review,
    ]),
    ['total', ...blanks, totals.assessments, totals.moved_up, totals.spaced_review],
  ];
}

function teamRows({ teams_now }: SummaryReport): Rows {
  // The heading stands even when no team follows, unlike in the tables of the big assessments,
  // which vanish when empty.
  return [
    ['team_now', 'children'],
    ...teams_now.map(({ group, children }) => [groupNowLabel(group), children]),
  ];
}

function tagRows({ common_tags }: SummaryReport): Rows {
  return [
    ['tag', 'meaning', 'children'],
    ...common_tags.map(({ tag, children }) => [tag, TAG_MEANINGS[tag], children]),
  ];
}

function roundRows({ waves }: SummaryReport): Rows {
  if (waves.length === 0) return [];
  // The three `zero_` headings are written by hand, but their cells follow the order of
  // TIMED_PARTS, so a change to that list has to be made here too. The profile headings and cells
  // both come from READING_LEVELS and stay in step.
  return [
    [
      'big_assessment',
      'children_tested',
      'zero_letter_sounds',
      'zero_made_up_words',
      'zero_passage',
      'at_benchmark',
      ...READING_LEVELS.map(profile => `profile_${profile}`),
    ],
    ...waves.map(round => [
      nameInCycle(round.wave, round),
      round.tested,
      ...TIMED_PARTS.map(part => round.zero[part]),
      round.at_benchmark,
      ...READING_LEVELS.map(profile => round.profiles[profile]),
    ]),
  ];
}

function pairRows({ wave_pairs }: SummaryReport): Rows {
  if (wave_pairs.length === 0) return [];
  return [
    ['big_assessment_change', 'children_tested_both', 'level_up', 'level_same', 'level_down'],
    ...wave_pairs.map(pair => [
      nameInCycle(`${pair.from}_to_${pair.to}`, pair),
      pair.both,
      pair.up,
      pair.same,
      pair.down,
    ]),
  ];
}

function noteRows({ from, to, waves, wave_benchmark, wave_weeks }: SummaryReport): Rows {
  const notes = [
    'Cells with 1 or 2 children show <3. No names or codes.',
    'spaced_review_independent: share of quiz answers on skills taught 7 or more days earlier that were answered without help.',
  ];
  if (waves.length > 0) {
    const planned = `weeks ${Object.values(wave_weeks).join(', ')}`;
    // A round carries `weeks` when it was held outside the usual weeks of the first cycle. The
    // planned weeks alone would then not match the rounds shown, so the note says that they come
    // round again.
    const ofEvery = waves.some(({ weeks }) => weeks) ? ' of every 24 weeks' : '';
    notes.push(
      `Big assessments (${planned}${ofEvery}) done in these dates. zero_*: children who scored 0 a minute (a skipped passage counts as 0). at_benchmark: ${benchmarkText(wave_benchmark)} (a reference line, not a pass mark).`,
    );
  }
  return [['from', from], ['to', to], ...notes.map(note => ['note', note])];
}
