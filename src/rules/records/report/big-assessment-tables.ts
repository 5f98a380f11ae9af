import { inBothRounds } from '../../assessment/big/wave-results.ts';
import {
  TIMED_PARTS,
  type TimedPartField,
  WAVE_PAIRS,
  type WaveBenchmark,
  waveSummary,
} from '../../assessment/big/wave-summary.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { READING_LEVELS, type ReadingLevel, type Wave } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import { cycleRoundsByStudent } from '../cycle-rounds.ts';
import { levelsGained } from '../levels-gained.ts';
import { byKey, suppressCount, suppressParts } from './small-counts.ts';

export interface SummaryRound {
  wave: Wave;
  tested: string;
  zero: Record<TimedPartField, string>;
  at_benchmark: string;
  profiles: Record<ReadingLevel, string>;
}

export interface SummaryPair {
  from: Wave;
  to: Wave;
  both: string;
  up: string;
  same: string;
  down: string;
}

export function bigAssessmentTables(input: {
  students: readonly Student[];
  assessments: readonly Assessment[];
  benchmark: WaveBenchmark;
  config: ClubConfig;
}): { waves: SummaryRound[]; wave_pairs: SummaryPair[] } {
  const waves = waveSummary(input)
    .rounds.filter(round => round.tested > 0)
    .map(round => {
      const { total, parts } = suppressParts(READING_LEVELS.map(level => round.profiles[level]));
      const zero = TIMED_PARTS.map(part => suppressCount(round.zero[part].count));
      return {
        wave: round.wave,
        tested: total,
        zero: byKey(TIMED_PARTS, zero),
        at_benchmark: suppressCount(round.benchmark.count),
        profiles: byKey(READING_LEVELS, parts),
      };
    });
  return { waves, wave_pairs: pairsOf(input.config, input.assessments) };
}

/**
 * Each child counts with its latest cycle that has both rounds. Across cycles a new baseline would
 * be held against the midline before it, and every child who learnt would seem to have gone down.
 */
function pairsOf(config: ClubConfig, assessments: readonly Assessment[]): SummaryPair[] {
  const children = [...cycleRoundsByStudent(config, assessments).values()];
  return WAVE_PAIRS.flatMap(pair => {
    const gains = children.flatMap(cycles => {
      const ofCycles = cycles.flatMap(({ rounds }) => {
        const both = inBothRounds(rounds, pair);
        if (!both) return [];
        const [{ computed_result: earlier }, { computed_result: later }] = both;
        return [levelsGained(earlier.assigned_level, later.assigned_level)];
      });
      return ofCycles.slice(-1);
    });
    if (gains.length === 0) return [];
    const whoWent = (sign: number) => gains.filter(gain => Math.sign(gain) === sign).length;
    const { total: both, parts } = suppressParts([1, 0, -1].map(whoWent));
    const [up, same, down] = parts as [string, string, string];
    return [{ ...pair, both, up, same, down }];
  });
}
