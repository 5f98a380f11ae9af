import { clamp } from '../../../base/clamp.ts';
import type { StoryResult } from '../placement/placement-state.ts';

/** What the adult has noted in the open timed part; indexes count from 0. */
export interface TimedWork {
  started_at: string | null;
  /** Set when the timer stopped. */
  elapsed_sec: number | null;
  /** The last item the child read. */
  last_index: number | null;
  incorrect: number[];
}

/** The result of a timed part; indexes count from 1. */
export interface TimedResult {
  /** The passage is not given to a child whom the gate placed at L0 or L1. */
  skipped_by_rule: boolean;
  early_stop: boolean;
  elapsed_sec: number;
  last_item_index: number;
  incorrect_indices: number[];
  correct_count: number;
  rate_per_min: number;
}

const MAX_SECONDS = 60;

export function emptyTimedWork(): TimedWork {
  return { started_at: null, elapsed_sec: null, last_index: null, incorrect: [] };
}

/** Right items a minute, with one decimal. */
export function ratePerMinute(count: number, seconds: number): number {
  if (count <= 0) return 0;
  return Math.round((count * 60 * 10) / heldSeconds(seconds)) / 10;
}

/** `lastIndex` and `wrongIndexes` count from 0; what lies beyond the last item read is ignored. */
export function resultOfReading(
  lastIndex: number,
  wrongIndexes: readonly number[],
  seconds: number,
): TimedResult {
  const incorrect_indices = wrongIndexes
    .filter(index => index <= lastIndex)
    .map(index => index + 1);
  const last_item_index = lastIndex + 1;
  const correct_count = last_item_index - incorrect_indices.length;
  return {
    skipped_by_rule: false,
    early_stop: false,
    elapsed_sec: heldSeconds(seconds),
    last_item_index,
    incorrect_indices,
    correct_count,
    rate_per_min: ratePerMinute(correct_count, seconds),
  };
}

/** A child whose gate ran the passage doesn't read it again. */
export function resultOfStory(story: StoryResult): TimedResult {
  const wrong = story.marks.filter(
    mark => mark.outcome === 'ERROR' || mark.outcome === 'SKIPPED_LINE',
  );
  return resultOfReading(
    story.last_word_read_index,
    wrong.map(mark => mark.item_index),
    story.elapsed_seconds,
  );
}

export function earlyStopResult(firstRowLength: number, seconds: number): TimedResult {
  const firstRow = Array.from({ length: firstRowLength }, (_, index) => index);
  return { ...resultOfReading(firstRowLength - 1, firstRow, seconds), early_stop: true };
}

export const SKIPPED_BY_RULE: Readonly<TimedResult> = {
  skipped_by_rule: true,
  early_stop: false,
  elapsed_sec: 0,
  last_item_index: 0,
  incorrect_indices: [],
  correct_count: 0,
  rate_per_min: 0,
};

function heldSeconds(seconds: number): number {
  return clamp(seconds, 1, MAX_SECONDS);
}
