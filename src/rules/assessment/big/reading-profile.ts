import type { ClubConfig } from '../../model/club-config.ts';
import type { ReadingLevel } from '../../model/club-constants.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import type { TimedResult } from './timed-results.ts';
import type { WaveResult } from './wave-state.ts';

export type RtiCutoffs = NonNullable<ClubConfig['rti_cutoffs']>;

export const DEFAULT_RTI_CUTOFFS: RtiCutoffs = {
  beginner_max_cwpm: 20,
  next_level_min_comp_ratio: 0.8,
};

/** How a child reads a whole passage: a teaching aid, not a label. */
export function readingProfile(
  orf: TimedResult,
  wordCount: number,
  { asked, correct }: { asked: number; correct: number },
  cutoffs: RtiCutoffs = DEFAULT_RTI_CUTOFFS,
): ReadingLevel {
  if (orf.rate_per_min <= 0) return 'NONREADER';
  if (orf.rate_per_min <= cutoffs.beginner_max_cwpm) return 'BEGINNER';
  if (orf.last_item_index < wordCount) return 'INSTRUCTIONAL';
  const understands = asked > 0 && correct / asked >= cutoffs.next_level_min_comp_ratio;
  return understands ? 'NEXT_LEVEL_READY' : 'FLUENT';
}

/**
 * The profile to tell of one child. More than reading a passage well makes a child ready for the next level: without
 * the rest, the page that says so would say beside it that the child stays.
 */
export function toldProfile(
  { rti_profile }: Pick<WaveResult, 'rti_profile'>,
  { computed_result }: Pick<Assessment, 'computed_result'>,
): ReadingLevel {
  const isReady = computed_result?.promotion_eligible ?? false;
  return rti_profile === 'NEXT_LEVEL_READY' && !isReady ? 'FLUENT' : rti_profile;
}
