/*
 * Sorts one timed reading into a level by speed, then by how far the child got, then by its
 * answers; the first limit not passed decides.
 */
import type { ClubConfig } from '../../model/club-config.ts';
import type { ReadingLevel } from '../../model/club-constants.ts';
import type { TimedResult } from './timed-results.ts';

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
  // A count of words reached, not an index: 53 of 54 is unfinished.
  if (orf.last_item_index < wordCount) return 'INSTRUCTIONAL';
  // Without questions, nobody counts as understanding.
  const understands = asked > 0 && correct / asked >= cutoffs.next_level_min_comp_ratio;
  return understands ? 'NEXT_LEVEL_READY' : 'FLUENT';
}
