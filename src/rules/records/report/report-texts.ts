/*
 * Holds wording for the report: what the error tags mean, and how teams, rounds and the benchmark
 * are named.
 */
import type { WaveBenchmark } from '../../assessment/big/wave-summary.ts';
import type { ErrorTag } from '../../model/club-constants.ts';
import { type GroupCode, groupNameOf } from '../../model/levels.ts';
import type { OfCycle } from './big-assessment-tables.ts';

/**
 * The type asks for every tag, so a new one doesn't compile until it has a meaning here.
 */
export const TAG_MEANINGS: Readonly<Record<ErrorTag, string>> = {
  'A-th': 'Accent: th said as t/d',
  'A-vw': 'Accent: vowel variant',
  'A-vf': 'Accent: f/v variant',
  'E-cd': 'Last consonant dropped',
  'E-ep': 'Extra vowel added',
  'E-bd': 'Letter mix-up (b/d) or guessing',
  'E-nm': 'Letter names, not blended',
  hesitation_3s: 'Waited 3 seconds or more',
};

export function groupNowLabel(group: GroupCode | null): string {
  return group ? groupNameOf(group).full : 'No level yet';
}

/** `Baseline (week 25)`, unless held in the usual weeks of the first cycle. */
export function nameInCycle(name: string, { weeks }: OfCycle): string {
  return weeks ? `${name} (${weeks})` : name;
}

/** `at least 45 correct words a minute and 80% of questions right` */
export function benchmarkText({ min_cwpm, min_comp_ratio }: WaveBenchmark): string {
  // Rounded because a share times 100 can miss the whole number: 0.29 * 100 gives
  // 28.999999999999996.
  const percent = Math.round(min_comp_ratio * 100);
  return `at least ${min_cwpm} correct words a minute and ${percent}% of questions right`;
}
