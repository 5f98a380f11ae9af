/*
 * Turns big assessments into the report's rows: one for each round that was held, one for each
 * change between two rounds. The real records are split by cycle, each cycle goes through
 * waveSummary alone, and the rows are joined again in the order of the cycles. Counts become text
 * as the last step, after the adding up, so that one or two children show as `<3`.
 */
import {
  assessmentsByCycle,
  isUsualWeek,
  namedWeek,
} from '../../assessment/big/assessment-windows.ts';
import { isRealWaveRecord } from '../../assessment/big/wave-results.ts';
import {
  TIMED_PARTS,
  type TimedPartField,
  type WaveBenchmark,
  waveSummary,
} from '../../assessment/big/wave-summary.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { READING_LEVELS, type ReadingLevel, type Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { suppressCount, suppressCounts } from './small-counts.ts';

export interface OfCycle {
  /** `week 36`: when it was held, unless in the usual weeks of the first cycle. */
  weeks?: string;
}

/**
 * The counts are texts because `<3` may stand in place of a number, so they can't be added up any
 * more.
 */
export interface SummaryRound extends OfCycle {
  wave: Wave;
  tested: string;
  zero: Record<TimedPartField, string>;
  at_benchmark: string;
  profiles: Record<ReadingLevel, string>;
}

export interface SummaryPair extends OfCycle {
  from: Wave;
  to: Wave;
  both: string;
  up: string;
  same: string;
  down: string;
}

interface BigAssessmentTables {
  waves: SummaryRound[];
  wave_pairs: SummaryPair[];
}

interface TablesInput {
  students: readonly Student[];
  assessments: readonly Assessment[];
  benchmark: WaveBenchmark;
  config: ClubConfig;
}

/**
 * The rounds of each cycle by themselves, the earliest first. Counted together, a new baseline would stand before the
 * endline of the cycle before, and a club that learnt would seem to have got worse.
 */
export function bigAssessmentTables(input: TablesInput): BigAssessmentTables {
  // Filtered before the split, so that an ordinary placement in a later cycle doesn't open a cycle
  // in the tables.
  const held = input.assessments.filter(isRealWaveRecord);
  const cycles = [...assessmentsByCycle(input.config, held)].sort(([a], [b]) => a - b);
  const tables = cycles.map(([, assessments]) => tablesOfCycle({ ...input, assessments }));
  return {
    waves: tables.flatMap(({ waves }) => waves),
    wave_pairs: tables.flatMap(({ wave_pairs }) => wave_pairs),
  };
}

function tablesOfCycle(input: Parameters<typeof waveSummary>[0]): BigAssessmentTables {
  const { rounds, pairs } = waveSummary(input);
  // Rounds in which nobody was tested drop out, and `week!` relies on that: a round with children
  // is taken to have a week. Pairs without weeks drop out as well. `both` is summed from the plain
  // counts: 3 up, 0 the same and 1 down give `4`, though the 1 shows as `<3`.
  return {
    waves: rounds
      .filter(({ tested }) => tested > 0)
      .map(({ wave, week, tested, zero, benchmark, profiles }) => ({
        wave,
        ...ofCycle([wave, week!]),
        tested: suppressCount(tested),
        zero: suppressCounts(TIMED_PARTS, part => zero[part].count),
        at_benchmark: suppressCount(benchmark.count),
        profiles: suppressCounts(READING_LEVELS, level => profiles[level]),
      })),
    wave_pairs: pairs.flatMap(({ from, to, weeks, up, same, down }) =>
      weeks
        ? {
            from,
            to,
            ...ofCycle([from, weeks[0]], [to, weeks[1]]),
            both: suppressCount(up + same + down),
            up: suppressCount(up),
            same: suppressCount(same),
            down: suppressCount(down),
          }
        : [],
    ),
  };
}

type Held = [wave: Wave, week: number];

function ofCycle(...held: Held[]): OfCycle {
  // One round outside its usual weeks is enough for a pair to name both: a Baseline in its usual
  // weeks and a Midline in week 15 give `weeks 1–15`.
  if (held.every(round => isUsualWeek(...round))) return {};
  return { weeks: weeksText(held.map(round => namedWeek(...round))) };
}

/** `week 24`, `weeks 12–24` */
function weeksText(weeks: readonly number[]): string {
  const [first, last] = [Math.min(...weeks), Math.max(...weeks)];
  return first === last ? `week ${first}` : `weeks ${first}–${last}`;
}
