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
import { suppressCount, suppressCounts } from './small-counts.ts';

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
    .map(round => ({
      wave: round.wave,
      tested: suppressCount(round.tested),
      zero: suppressCounts(TIMED_PARTS, part => round.zero[part].count),
      at_benchmark: suppressCount(round.benchmark.count),
      profiles: suppressCounts(READING_LEVELS, profile => round.profiles[profile]),
    }));
  return { waves, wave_pairs: pairsOf(input.config, input.assessments) };
}

/**
 * Each child counts with its latest cycle that has both rounds. Across cycles a new baseline would
 * be held against the midline before it, and every child who learnt would seem to have gone down.
 */
function pairsOf(config: ClubConfig, assessments: readonly Assessment[]): SummaryPair[] {
  const children = [...cycleRoundsByStudent(config, assessments).values()];
  return WAVE_PAIRS.flatMap(({ from, to }) => {
    const gains = children.flatMap(cycles => {
      const ofCycles = cycles.flatMap(({ rounds }) => {
        const earlier = rounds[from]?.computed_result.assigned_level;
        const later = rounds[to]?.computed_result.assigned_level;
        return earlier && later ? [levelsGained(earlier, later)] : [];
      });
      return ofCycles.slice(-1);
    });
    if (gains.length === 0) return [];
    const whoWent = (sign: number) =>
      suppressCount(gains.filter(gain => Math.sign(gain) === sign).length);
    const both = suppressCount(gains.length);
    return [{ from, to, both, up: whoWent(1), same: whoWent(0), down: whoWent(-1) }];
  });
}
