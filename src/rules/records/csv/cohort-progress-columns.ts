/*
 * Describes a CSV table that mixes two kinds of row: one for a child and one for the total of an
 * entry cohort. Child columns and total columns are written against their own row type, and
 * COHORT_PROGRESS_COLUMNS then wraps their cells so that they stay empty on rows of the other
 * kind. Two helpers generate the repeated columns, one for a big assessment round and one for a
 * point in time. Cohort averages are worked out from the child rows that a total holds, not from
 * printed cells.
 */
import type { CsvCell } from '../../../base/csv-text.ts';
import type { RealWaveRecord } from '../../assessment/big/wave-results.ts';
import { WAVE_NAMES } from '../../assessment/big/wave-texts.ts';
import type { SkillCheck } from '../../assessment/skill/skill-check.ts';
import { sessionCode } from '../../course/calendar/club-cycles.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import { enrollmentOf } from '../../model/enrollment.ts';
import { LEVEL_NAMES_NOTE } from '../../model/levels.ts';
import { tierOf } from '../../model/tiers.ts';
import type { CycleRounds } from '../cycle-rounds.ts';
import { type ChildRow, codeColumn, NAME_COLUMN } from './child-columns.ts';
import { type ColumnOf, column, toOneDecimal } from './csv-file.ts';
import {
  gainAt,
  type LevelProgress,
  PROGRESS_MONTHS,
  type ProgressPoint,
} from './level-progress.ts';

export interface ChildProgressRow extends ChildRow {
  row_type: 'CHILD';
  entry_cohort: string;
  levels: LevelProgress;
  /** The latest cycle with a big assessment. */
  cycle: CycleRounds | undefined;
  /**
   * Null leaves the three skill check cells empty. A check that is there but names no weakest part
   * prints NONE, so the two cases stay apart.
   */
  check: SkillCheck | null;
}

export interface CohortTotalRow {
  row_type: 'COHORT';
  entry_cohort: string;
  /**
   * The child rows of this cohort that are in the file; a child left out there is missing from the
   * averages too.
   */
  children: readonly ChildProgressRow[];
}

const CHILD_COLUMNS: readonly ColumnOf<ChildProgressRow>[] = [
  codeColumn(),
  NAME_COLUMN,
  column(
    'enrollment_status',
    ({ child }) => enrollmentOf(child),
    'ACTIVE, PAUSED (away for a while) or ALUMNI (left; records kept). Alumni are only in the file when ticked.',
  ),
  column(
    'tier',
    ({ child }) => tierOf(child),
    `Track now: B1, B2, INT, ADV or MENTOR (an ADV child who helps and reads in the Book Circle). ${LEVEL_NAMES_NOTE} Empty = no level yet.`,
  ),
  column(
    'entry_date',
    ({ levels }) => levels.entry_date,
    'Date the child was added to the app (YYYY-MM-DD). The 6- and 12-month points count from this day.',
  ),
  column(
    'first_level',
    ({ levels }) => levels.first?.level,
    'Level at the first placement (any finished assessment, including big assessments): L0–L4. Empty = never placed.',
  ),
  column('first_level_on', ({ levels }) => levels.first?.on, 'Date of that first placement.'),
  ...PROGRESS_MONTHS.flatMap((months): ColumnOf<ChildProgressRow>[] => [
    column(
      `level_${months}mo`,
      ({ levels }) => levels.at[months]?.level,
      `Latest level on or before ${months} months after entry_date. Empty if ${months} months have not passed yet, or no placement by then.`,
    ),
    column(
      `level_${months}mo_on`,
      ({ levels }) => levels.at[months]?.on,
      `Date of the placement used for level_${months}mo.`,
    ),
  ]),
  column(
    'level_now',
    ({ levels }) => levels.at.now?.level,
    'Level now (the latest placement). Empty = never placed.',
  ),
  column(
    'levels_gained',
    ({ levels }) => gainAt(levels, 'now'),
    'level_now minus first_level, in levels (L0 → L2 = 2). Empty unless the child has both.',
  ),
  column(
    'big_assessment_cycle_no',
    ({ cycle }) => cycle?.cycle_no,
    'Which block of 24 weeks the big assessment columns are from (1 = weeks 1–24, 2 = weeks 25–48, and so on): the latest block with a big assessment for this child.',
  ),
  ...WAVES.flatMap(roundColumns),
  column(
    'skill_check_on',
    ({ check }) => check?.assessed_on,
    'Date of the latest skill check (the 30-second move-up check is not counted).',
  ),
  column(
    'skill_check_weakest',
    ({ check }) => check && (check.computed?.weakest_subtest ?? 'NONE'),
    'Weakest part in that skill check: subtest1_letters, subtest2_sounds, subtest3_blend, subtest4_read, subtest5_understand or subtest6_grammar; NONE = all mastered.',
  ),
  column(
    'skill_check_memorisation_alert',
    ({ check }) => check?.computed?.memorisation_alert,
    'TRUE if that skill check raised the memorisation alert (reads known words, cannot blend new ones).',
  ),
];

/**
 * A point in time gives two neighbouring columns, the average and the number of children behind
 * it, so that an average over very few can be recognised.
 */
const TOTAL_COLUMNS: readonly ColumnOf<CohortTotalRow>[] = [
  column(
    'cohort_children',
    ({ children }) => children.length,
    'COHORT rows: children of this entry cohort in the file.',
  ),
  ...PROGRESS_MONTHS.flatMap(months =>
    gainColumns(
      months,
      `${months}mo`,
      `average of level_${months}mo minus first_level, over the children who have both`,
    ),
  ),
  ...gainColumns('now', 'now', 'average levels_gained, over the children who have it'),
];

type Row = ChildProgressRow | CohortTotalRow;

/**
 * The first two columns read fields that both kinds of row have, so they need no check of
 * row_type. The order of this list is the order of the columns in the file.
 */
export const COHORT_PROGRESS_COLUMNS: readonly ColumnOf<Row>[] = [
  column(
    'row_type',
    ({ row_type }) => row_type,
    'CHILD = one child. COHORT = the total for one entry cohort (after all the children; only the cohort_ columns and entry_cohort are filled).',
  ),
  column(
    'entry_cohort',
    ({ entry_cohort }) => entry_cohort || null,
    'Entry cohort: the year and quarter the child joined, e.g. 2026-Q1 (Q1 = January–March). Set when the child is added; cannot be changed.',
  ),
  ...CHILD_COLUMNS.map(({ cell, ...entry }) => ({
    ...entry,
    // Only the cell is replaced. The spread carries the other fields over, names_only among them,
    // and without that flag csvFileOf would write the names even when they were not asked for. The
    // test of row_type also narrows the row to the type that the inner cell accepts.
    cell: (row: Row) => (row.row_type === 'CHILD' ? cell(row) : null),
  })),
  ...TOTAL_COLUMNS.map(({ cell, ...entry }) => ({
    ...entry,
    // Null on a child's row keeps "does not apply" apart from a real 0, such as a count of no
    // children.
    cell: (row: Row) => (row.row_type === 'COHORT' ? cell(row) : null),
  })),
];

/**
 * Has to stay a function declaration, as does gainColumns: the column lists above call them while
 * the module loads, and a const defined down here could not be used yet.
 */
function roundColumns(round: Wave): ColumnOf<ChildProgressRow>[] {
  // MIDLINE with the name cwpm becomes midline_cwpm. The inner cell runs only if the child has a
  // record for the round, so it may read the record without checks. The meaning is a function
  // because the session it mentions depends on the weeks of the club; columnText fills them in.
  const ofRound = (name: string, cell: (kept: RealWaveRecord) => CsvCell, meaning: string) =>
    column<ChildProgressRow>(
      `${round.toLowerCase()}_${name}`,
      ({ cycle }) => cycle?.rounds[round] && cell(cycle.rounds[round]),
      weeks => `${WAVE_NAMES[round]} (${sessionCode(weeks[round])})${meaning}`,
    );
  return [
    ofRound(
      'level',
      kept => kept.computed_result.assigned_level,
      ' big assessment in that cycle: reading level L0–L4. Empty = not tested.',
    ),
    ofRound('clspm', ({ wave }) => wave.letter.rate_per_min, ': correct letter sounds per minute.'),
    ofRound(
      'cnwpm',
      ({ wave }) => wave.nonword.rate_per_min,
      ': correct made-up words per minute.',
    ),
    ofRound(
      'cwpm',
      ({ wave }) => wave.orf.rate_per_min,
      ': correct words per minute in the passage.',
    ),
  ];
}

/**
 * The point is what gainAt is asked for, and the stem only goes into the names: 6 and 6mo give
 * cohort_gain_6mo_avg and cohort_gain_6mo_n. Both cells use gainsOf, so the count is the number
 * that the average was divided by.
 */
function gainColumns(
  point: ProgressPoint,
  stem: string,
  average: string,
): ColumnOf<CohortTotalRow>[] {
  // The empty list makes flatMap drop a child without a gain. A gain of 0 must stay, since it
  // lowers the average, which is why this is ?? and not ||.
  const gainsOf = ({ children }: CohortTotalRow) =>
    children.flatMap(({ levels }) => gainAt(levels, point) ?? []);
  return [
    column(
      `cohort_gain_${stem}_avg`,
      row => averageOf(gainsOf(row)),
      `COHORT rows: ${average} (1 decimal).`,
    ),
    column(
      `cohort_gain_${stem}_n`,
      row => gainsOf(row).length,
      'COHORT rows: how many children that average is over.',
    ),
  ];
}

/**
 * No gains give null, because 0 / 0 would be NaN. Gains of 1, 2 and 2 add up to 5, and 5 / 3 =
 * 1.67 is rounded to 1.7.
 */
function averageOf(gains: readonly number[]): number | null {
  if (gains.length === 0) return null;
  return toOneDecimal(gains.reduce((sum, gain) => sum + gain, 0) / gains.length);
}
