/*
 * Gives the words for waves, reading levels and timed parts, and turns results into one-line
 * texts. Each label record is keyed by its full type, so a new wave, level or part does not
 * compile until it has a text here. The functions keep no state, and they put a fixed phrase where
 * figures would mean nothing, such as a part that was skipped.
 */
import type { ReadingLevel, Wave } from '../../model/club-constants.ts';
import type { TimedPartKind } from './timed-parts.ts';
import type { TimedResult } from './timed-results.ts';

export const WAVE_NAMES: Readonly<Record<Wave, string>> = {
  BASELINE: 'Baseline',
  MIDLINE: 'Midline',
  ENDLINE: 'Endline',
};

/** As they are named in the usual weeks. */
export const WAVE_LABELS: Readonly<Record<Wave, string>> = {
  BASELINE: 'Baseline (week 1)',
  MIDLINE: 'Midline (week 12)',
  ENDLINE: 'Endline (week 24)',
};

export const NO_FORM_TWICE = 'A child does not get the same form twice.';

/**
 * The report labels start from a copy of these, so a change here shows there too, except for
 * INSTRUCTIONAL.
 */
export const RTI_PROFILE_LABELS: Readonly<Record<ReadingLevel, string>> = {
  NONREADER: 'Non-reader',
  BEGINNER: 'Beginner reader',
  INSTRUCTIONAL: 'Reads with support',
  FLUENT: 'Fluent reader',
  NEXT_LEVEL_READY: 'Ready for the next level',
};

/** In the summary report. */
export const REPORT_PROFILE_LABELS: Readonly<Record<ReadingLevel, string>> = {
  ...RTI_PROFILE_LABELS,
  INSTRUCTIONAL: 'Reads with help',
};

export const TIMED_PART_LABELS: Readonly<Record<TimedPartKind, string>> = {
  LETTER: 'Letter sounds (timed)',
  NONWORD: 'Made-up words (timed)',
  ORF: 'Passage (timed)',
};

export const TIMED_RATE_UNITS: Readonly<Record<TimedPartKind, string>> = {
  LETTER: 'correct letter sounds / min',
  NONWORD: 'correct made-up words / min',
  ORF: 'correct words / min',
};

/** `3 of 8 (38%)` */
export function countShareText({ count, of }: { count: number; of: number }): string {
  // The zero case comes first because 0 / 0 would print NaN%. The share is rounded to a whole
  // percent: 3 of 8 is 37.5, shown as 38%.
  return of === 0 ? '—' : `${count} of ${of} (${Math.round((count * 100) / of)}%)`;
}

export function comprehensionText(asked: number, correct: number): string {
  // The total is the first argument here, so 5 and 4 read as “4 of 5 (80%)”.
  return asked === 0 ? 'Not asked' : countShareText({ count: correct, of: asked });
}

/** `52.5 · 42 right of 45 in 48 s` */
export function timedResultText(result: TimedResult): string {
  // Both flags are tested before the figures are read, so a part that was skipped or stopped never
  // shows a rate.
  if (result.skipped_by_rule) return 'Skipped (L0 / L1 rule)';
  if (result.early_stop) return 'Stopped early (first row all wrong) · 0';
  const { rate_per_min, correct_count, last_item_index, elapsed_sec } = result;
  return `${rate_per_min.toFixed(1)} · ${correct_count} right of ${last_item_index} in ${elapsed_sec} s`;
}

/** `+2.5`, `−3.0` or `no change` */
export function signedChange(value: number, decimals = 1, suffix = ''): string {
  // The test is on the value before rounding: 0.04 gives “+0.0”, not “no change”.
  if (value === 0) return 'no change';
  // The sign is written by hand as a true minus sign, not a hyphen, so the number itself goes in
  // without one.
  return `${value > 0 ? '+' : '−'}${Math.abs(value).toFixed(decimals)}${suffix}`;
}
