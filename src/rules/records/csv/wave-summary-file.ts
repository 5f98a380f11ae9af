/*
 * Builds the summary of the big assessments, one row per child and 24-week cycle. The rounds that
 * count are grouped by child and cycle first, then active children without a big assessment in the
 * current cycle get an empty row for it, and the rows are sorted by child code and cycle. The
 * columns are generated: a block for each round, then a block of changes for each pair of rounds.
 * As a row holds the rounds of one cycle, a change never compares results across cycles.
 */
import type { CsvCell } from '../../../base/csv-text.ts';
import { percentOf } from '../../../base/figure-text.ts';
import { cycleNoOf } from '../../assessment/big/assessment-windows.ts';
import { type RealWaveRecord, waveCompRatio } from '../../assessment/big/wave-results.ts';
import { type TimedPartField, WAVE_PAIRS } from '../../assessment/big/wave-summary.ts';
import { WAVE_NAMES } from '../../assessment/big/wave-texts.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { sessionCode } from '../../course/calendar/club-cycles.ts';
import type { ClassSession } from '../../model/class-session.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVES, type Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { type CycleRounds, cycleRoundsByStudent } from '../cycle-rounds.ts';
import { levelsGained } from '../levels-gained.ts';
import {
  byCodeOfChild,
  type ChildRow,
  codeColumn,
  NAME_COLUMN,
  statusColumn,
} from './child-columns.ts';
import { type ColumnOf, column, listCell, toOneDecimal } from './csv-file.ts';

/**
 * One child in one cycle; a child tested in two cycles has two rows.
 */
type Row = ChildRow & CycleRounds;

export function waveSummaryRows(club: {
  students: readonly Student[];
  assessments: readonly Assessment[];
  class_sessions: readonly ClassSession[];
  config: ClubConfig;
}): Row[] {
  // The highest week number found in sessions or assessments stands for the club's present week,
  // so no clock is needed. The start value 0 covers a club that has neither.
  const week_number = [...club.class_sessions, ...club.assessments].reduce(
    (latest, record) => Math.max(latest, record.week_number),
    0,
  );
  const current = cycleNoOf(club.config, { week_number });
  const cyclesByChild = cycleRoundsByStudent(club.config, club.assessments);
  return club.students
    .flatMap(child => {
      // The map holds just the children with a big assessment, hence the empty list for the
      // others.
      const cycles = cyclesByChild.get(child.student_id) ?? [];
      // Tells "not tested yet" apart from "no longer here". If the current cycle is 2, an active
      // child tested in cycle 1 gets a second, empty row for cycle 2, an inactive one keeps its
      // single row, and an inactive child who was never tested has no row.
      const isUntested = child.active && !cycles.some(({ cycle_no }) => cycle_no === current);
      const shown = isUntested ? [...cycles, { cycle_no: current, rounds: {} }] : cycles;
      return shown.map(cycle => ({ child, ...cycle }));
    })
    .sort((a, b) => byCodeOfChild(a, b) || a.cycle_no - b.cycle_no);
}

export const WAVE_SUMMARY_COLUMNS: readonly ColumnOf<Row>[] = [
  codeColumn(
    'Code for the child (see students.csv). One row per child for each cycle with a big assessment; children in the club also get a row for the latest cycle.',
  ),
  NAME_COLUMN,
  statusColumn('ACTIVE or INACTIVE.'),
  ...WAVES.flatMap(roundColumns),
  ...WAVE_PAIRS.flatMap(changeColumns),
  column(
    'cycle_no',
    ({ cycle_no }) => cycle_no,
    'Which block of 24 weeks the row is for: 1 = weeks 1–24, 2 = weeks 25–48, and so on. Big assessments are compared only within one block.',
  ),
];

function roundColumns(round: Wave): ColumnOf<Row>[] {
  // A round that is missing stays undefined and cell is not called, so the cell functions can rely
  // on a record. The description is a function because the session code depends on the week in
  // which the round is held.
  const ofRound = (name: string, cell: (kept: RealWaveRecord) => CsvCell, meaning: string) =>
    column<Row>(
      `${round.toLowerCase()}_${name}`,
      ({ rounds: { [round]: kept } }) => kept && cell(kept),
      weeks => `${WAVE_NAMES[round]} (${sessionCode(weeks[round])} of the cycle): ${meaning}`,
    );
  // In the rate columns 0 is a value, such as a part stopped early. An untested round has no value
  // at all, and assessment_id is the column that shows which of the two it is.
  return [
    ofRound(
      'assessment_id',
      kept => kept.assessment_id,
      'id of the big assessment that counts (see assessments.csv). Empty = not tested.',
    ),
    ofRound('assessed_on', kept => kept.assessed_on, 'date (YYYY-MM-DD).'),
    ofRound('form_id', ({ wave }) => wave.form_id, 'test form, WAVE_A, WAVE_B or WAVE_C.'),
    ofRound('level', kept => kept.computed_result.assigned_level, 'reading level L0–L4.'),
    ofRound(
      'clspm',
      ({ wave }) => wave.letter.rate_per_min,
      'correct letter sounds per minute (50 sounds, 60 seconds). 0 if stopped early.',
    ),
    ofRound(
      'cnwpm',
      ({ wave }) => wave.nonword.rate_per_min,
      'correct made-up words per minute (30 words, 60 seconds). 0 if stopped early.',
    ),
    ofRound(
      'cwpm',
      ({ wave }) => wave.orf.rate_per_min,
      'correct words per minute in the passage. 0 if skipped (level L0 or L1) or stopped early.',
    ),
    ofRound(
      'comp_asked',
      ({ wave }) => wave.comprehension.asked,
      'passage questions asked (only those up to the last word read).',
    ),
    ofRound(
      'comp_correct',
      ({ wave }) => wave.comprehension.correct,
      'questions answered correctly (English or Igbo).',
    ),
    ofRound('comp_ratio', waveCompRatio, 'correct ÷ asked (empty if none asked).'),
    ofRound(
      'rti_profile',
      ({ wave }) => wave.rti_profile,
      'reading profile NONREADER, BEGINNER, INSTRUCTIONAL, FLUENT or NEXT_LEVEL_READY. A teaching aid, not a label.',
    ),
    ofRound(
      'l1_flags',
      ({ wave }) => listCell(wave.l1_flags),
      'Igbo-accent tags ticked after the test (L1-TH, L1-EP, L1-VOW, L1-LET), separated by “;”.',
    ),
  ];
}

/**
 * Null means that the two records cannot be compared; 0 means no change.
 */
type Change = (earlier: RealWaveRecord, later: RealWaveRecord) => number | null;

function changeColumns({ from, to }: { from: Wave; to: Wave }): ColumnOf<Row>[] {
  const [first, second] = [from.toLowerCase(), to.toLowerCase()];
  // The change is worked out when both rounds are in the row. The needs text completes the
  // description and is replaced where doing both rounds is not enough for a value.
  const ofPair = (name: string, change: Change, meaning: string, needs = 'did both') =>
    column<Row>(
      `${first}_to_${second}_${name}`,
      ({ rounds: { [from]: earlier, [to]: later } }) => earlier && later && change(earlier, later),
      `${meaning}, ${second} minus ${first}; empty unless the child ${needs}.`,
    );
  // All changes are later minus earlier, so a positive number is progress.
  return [
    ofPair('levels', levelChange, 'Levels moved up (negative = down)'),
    ofPair('clspm', rateChange('letter'), 'Change in letter sounds per minute'),
    ofPair('cnwpm', rateChange('nonword'), 'Change in made-up words per minute'),
    ofPair('cwpm', rateChange('orf'), 'Change in passage words per minute'),
    ofPair(
      'comp_points',
      comprehensionChange,
      'Change in questions right, in percentage points',
      'did both and was asked questions both times',
    ),
  ];
}

/**
 * The order of the arguments sets the sign: from L1 to L3 is 2, and from L3 to L1 is negative.
 */
function levelChange(earlier: RealWaveRecord, later: RealWaveRecord): number {
  return levelsGained(earlier.computed_result.assigned_level, later.computed_result.assigned_level);
}

/**
 * Subtracting decimals leaves residue, as 0.3 - 0.1 gives 0.19999999999999998, so the difference
 * is rounded and not just the two rates.
 */
function rateChange(part: TimedPartField): Change {
  return (earlier, later) =>
    toOneDecimal(later.wave[part].rate_per_min - earlier.wave[part].rate_per_min);
}

/** Between whole percents, as the screens show them: 33 and 67 are 34 points apart. */
function comprehensionChange(earlier: RealWaveRecord, later: RealWaveRecord): number | null {
  // Rounding comes before subtracting: 1 of 3 and then 2 of 3 become 33 and 67, so the change is
  // 34, although the exact difference is 33.3.
  const percentRight = ({ wave: { comprehension } }: RealWaveRecord) =>
    percentOf(comprehension.correct, comprehension.asked);
  // Compared with null explicitly because 0 percent is a real result: from 0 to 50 is a change of
  // 50, which a truthiness test would lose. Null arises when no question was asked.
  const [before, after] = [percentRight(earlier), percentRight(later)];
  return before === null || after === null ? null : after - before;
}
