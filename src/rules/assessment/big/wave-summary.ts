/*
 * Turns the big assessments of one cycle into figures for each round and for the change from one
 * round to the next. Records of children outside the given list are dropped first, then the rest
 * are grouped by child with one record for each round. Rounds count every child tested in them,
 * pairs only the children who have both, so the means of a pair can differ from those of its
 * rounds. With nobody to count, means and weeks are null and counts are 0.
 */
import { sum } from '../../../base/sum.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import {
  PLACEMENT_LEVELS,
  type PlacementLevel,
  READING_LEVELS,
  type ReadingLevel,
  WAVES,
  type Wave,
} from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { heldInWeek } from './assessment-windows.ts';
import {
  latestWavesByStudent,
  type RealWaveRecord,
  replacedWaves,
  waveCompRatio,
} from './wave-results.ts';

/**
 * Only neighbouring rounds are compared. A child who missed MIDLINE is in neither pair, even with
 * the other two rounds done.
 */
export const WAVE_PAIRS = [
  { from: 'BASELINE', to: 'MIDLINE' },
  { from: 'MIDLINE', to: 'ENDLINE' },
] as const satisfies readonly { from: Wave; to: Wave }[];

/** The timed results of a big assessment. */
export const TIMED_PARTS = ['letter', 'nonword', 'orf'] as const;
export type TimedPartField = (typeof TIMED_PARTS)[number];

export interface WaveBenchmark {
  min_cwpm: number;
  min_comp_ratio: number;
}

export const DEFAULT_BENCHMARK: Readonly<WaveBenchmark> = { min_cwpm: 45, min_comp_ratio: 0.8 };

export interface CountOf {
  count: number;
  of: number;
}

export type MeanRates = Record<TimedPartField, number | null>;

export interface RoundSummary {
  wave: Wave;
  /** The club week in which it was held; null while nobody is tested. */
  week: number | null;
  tested: number;
  /** Children without one right item; some were spared the part. */
  zero: Record<TimedPartField, CountOf & { skipped: number }>;
  benchmark: CountOf;
  mean: MeanRates;
  levels: Record<PlacementLevel, number>;
  profiles: Record<ReadingLevel, number>;
}

export interface PairSummary {
  from: Wave;
  to: Wave;
  /** The club weeks in which these children did the two; newcomers come in any week. Null while nobody did both. */
  weeks: readonly [from: number, to: number] | null;
  both: number;
  mean_from: MeanRates;
  mean_to: MeanRates;
  /**
   * The mean of each child's own change, rounded once. It can differ by a tenth from the two
   * means: 1.0 and 1.1 going to 1.1 and 1.1 give means of 1.1 and 1.1, yet a change of 0.1.
   */
  mean_change: MeanRates;
  /** Row: level in the first round; column: level in the second. */
  moves: number[][];
  up: number;
  same: number;
  down: number;
}

export interface WaveSummary {
  benchmark: WaveBenchmark;
  rounds: RoundSummary[];
  pairs: PairSummary[];
  /** Children and rounds with more than one record. */
  replaced: number;
}

export function waveBenchmark({
  fluency_ref_cwpm,
  comp_ref_ratio,
}: Pick<ClubConfig, 'fluency_ref_cwpm' | 'comp_ref_ratio'>): WaveBenchmark {
  // Each limit falls back by itself, and only when it is null or undefined, so a configured 0
  // stays 0.
  return {
    min_cwpm: fluency_ref_cwpm ?? DEFAULT_BENCHMARK.min_cwpm,
    min_comp_ratio: comp_ref_ratio ?? DEFAULT_BENCHMARK.min_comp_ratio,
  };
}

/** The club's rounds and the changes between them; pass the assessments of one cycle. */
export function waveSummary(input: {
  students: readonly Student[];
  assessments: readonly Assessment[];
  benchmark: WaveBenchmark;
}): WaveSummary {
  const { benchmark } = input;
  const ids = new Set(input.students.map(child => child.student_id));
  // The count of replaced records uses this filtered list too, so it leaves out the same children
  // as the figures.
  const records = input.assessments.filter(record => ids.has(record.student_id));
  const byChild = [...latestWavesByStudent(records).values()];
  return {
    benchmark,
    rounds: WAVES.map(wave => {
      // A child without this round adds an empty list and so disappears, which makes the length
      // the number of children tested.
      const ofRound = byChild.flatMap(rounds => rounds[wave] ?? []);
      return roundSummary(wave, ofRound, benchmark);
    }),
    pairs: WAVE_PAIRS.map(({ from, to }) => {
      const both = byChild.flatMap(({ [from]: first, [to]: second }): TwoResults[] =>
        first && second ? [[first, second]] : [],
      );
      return pairSummary(from, to, both);
    }),
    replaced: replacedWaves(records).length,
  };
}

type TwoResults = readonly [first: RealWaveRecord, second: RealWaveRecord];

function roundSummary(
  wave: Wave,
  records: readonly RealWaveRecord[],
  benchmark: WaveBenchmark,
): RoundSummary {
  const tested = records.length;
  return {
    wave,
    week: middleOf(records.map(heldInWeek)),
    tested,
    zero: byTimedPart(part => {
      // Spared children are part of this count, not extra to it: four zeros with three spared
      // means that one child tried and got nothing right.
      const zero = records.filter(record => record.wave[part].rate_per_min === 0);
      const skipped = zero.filter(record => record.wave[part].skipped_by_rule).length;
      return { count: zero.length, of: tested, skipped };
    }),
    benchmark: {
      count: records.filter(record => meetsBenchmark(record, benchmark)).length,
      of: tested,
    },
    mean: byTimedPart(part => meanOf(records.map(record => rateOf(record, part)))),
    levels: tally(
      PLACEMENT_LEVELS,
      records.map(record => record.computed_result.assigned_level),
    ),
    profiles: tally(
      READING_LEVELS,
      records.map(record => record.wave.rti_profile),
    ),
  };
}

/** One child who joined late doesn't move a round's week. */
function middleOf(weeks: readonly number[]): number | null {
  // Sorts a copy and takes the lower middle, so the answer is a week that really occurred: 2, 2, 9
  // gives 2, and 1, 1, 2, 6 gives 1. An empty list looks at index -1 and ends as null.
  return [...weeks].sort((a, b) => a - b)[Math.floor((weeks.length - 1) / 2)] ?? null;
}

function meetsBenchmark(record: RealWaveRecord, benchmark: WaveBenchmark): boolean {
  const ratio = waveCompRatio(record);
  // Both limits are inclusive: with the defaults, a rate of 45 and a ratio of 0.8 pass. A child
  // without a ratio does not meet the benchmark but still counts among those tested.
  return (
    rateOf(record, 'orf') >= benchmark.min_cwpm &&
    ratio !== null &&
    ratio >= benchmark.min_comp_ratio
  );
}

function pairSummary(from: Wave, to: Wave, both: readonly TwoResults[]): PairSummary {
  // Each row is an array of its own; one shared row would count every move in all rows at once.
  const moves = PLACEMENT_LEVELS.map(() => PLACEMENT_LEVELS.map(() => 0));
  const steps = both.map(([first, second]) => {
    const [before, after] = [levelRank(first), levelRank(second)];
    // A child going from rank 1 to rank 3 adds one to row 1, column 3, and gives a step of 2,
    // counted as up. Both levels must be in PLACEMENT_LEVELS, or there is no such cell.
    moves[before]![after]!++;
    return after - before;
  });
  const fromWeek = middleOf(both.map(([first]) => heldInWeek(first)));
  const toWeek = middleOf(both.map(([, second]) => heldInWeek(second)));
  return {
    from,
    to,
    weeks: fromWeek && toWeek ? [fromWeek, toWeek] : null,
    both: both.length,
    mean_from: byTimedPart(part => meanOf(both.map(([first]) => rateOf(first, part)))),
    mean_to: byTimedPart(part => meanOf(both.map(([, second]) => rateOf(second, part)))),
    mean_change: byTimedPart(part =>
      meanOf(both.map(([first, second]) => rateOf(second, part) - rateOf(first, part))),
    ),
    moves,
    up: steps.filter(step => step > 0).length,
    same: steps.filter(step => step === 0).length,
    down: steps.filter(step => step < 0).length,
  };
}

function rateOf(record: RealWaveRecord, part: TimedPartField): number {
  return record.wave[part].rate_per_min;
}

function levelRank({ computed_result }: RealWaveRecord): number {
  // The order of PLACEMENT_LEVELS decides what counts as up or down.
  return PLACEMENT_LEVELS.indexOf(computed_result.assigned_level);
}

function byTimedPart<Value>(read: (part: TimedPartField) => Value) {
  return {
    letter: read('letter'),
    nonword: read('nonword'),
    orf: read('orf'),
  } satisfies Record<TimedPartField, Value>;
}

function meanOf(values: readonly number[]): number | null {
  if (values.length === 0) return null;
  // Rates have one decimal. Added up as they are, halves round down in one order and up in another.
  const tenths = sum(values.map(value => Math.round(value * 10)));
  // Divides whole tenths and rounds once: 20.1 and 20.2 become 201 + 202 = 403, then 201.5, then
  // 202, which is 20.2. In a mean change, a negative half rounds towards zero: -1.5 tenths gives
  // -0.1.
  return Math.round(tenths / values.length) / 10;
}

function tally<Key extends string>(
  keys: readonly Key[],
  values: readonly Key[],
): Record<Key, number> {
  // Starts from the keys, so a level that nobody has still gets its 0 and the keys keep their
  // order.
  const counts = keys.map(key => [key, values.filter(value => value === key).length]);
  return Object.fromEntries(counts) as Record<Key, number>;
}
