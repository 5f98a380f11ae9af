import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import {
  type MarkAction,
  subtaskLines,
  subtaskTokens,
} from '../../rules/assessment/marks/marks.ts';
import type { PlacementForm } from '../../rules/assessment/placement/placement-bundle.ts';
import {
  type PlacementEvent,
  subtaskOfState,
} from '../../rules/assessment/placement/placement-run.ts';
import type { PlacementRunState } from '../../rules/assessment/placement/placement-state.ts';
import { ACCENT_TAGS, DECODING_TAGS } from '../../rules/model/club-constants.ts';

/** One made-up child, who reads as well or badly in every part. */
export interface RandomReader {
  random: RandomSource;
  /** How often an item goes wrong, from 0 to 1. */
  slips: number;
  isFluent: boolean;
}

export function randomReader(seed: number): RandomReader {
  const random = seededRandom(seed);
  const slips = random() ** 3;
  return { random, slips, isFluent: random() > slips };
}

export function pick<Item>(random: RandomSource, items: readonly Item[]): Item {
  return items[Math.floor(random() * items.length)]!;
}

/** What the adult taps on the grid of the open part while this child reads. */
export function readingEvents(
  { random, slips }: RandomReader,
  form: PlacementForm,
  { state }: PlacementRunState,
  onlyTaps = false,
): PlacementEvent[] {
  const part = subtaskOfState(state);
  if (!part) return [];
  const marks = subtaskTokens(form, part).flatMap((_, index): PlacementEvent[] => {
    if (random() >= slips) return [];
    return randomActions(random, onlyTaps).map(action => ({ type: 'ITEM', index, action }));
  });
  const skipped = subtaskLines(form, part)
    .filter(() => random() < slips / 8)
    .map((line): PlacementEvent => ({ type: 'SKIP_LINE', line }));
  return [...marks, ...skipped];
}

function randomActions(random: RandomSource, onlyTaps: boolean): MarkAction[] {
  const tap: MarkAction = { kind: 'tap' };
  if (onlyTaps) return [tap];
  return pick<() => MarkAction[]>(random, [
    () => [tap],
    () => [tap, tap],
    () => [{ kind: 'hesitation' }],
    () => [{ kind: 'accent', tag: pick(random, ACCENT_TAGS) }],
    () => [{ kind: 'error', tag: pick(random, DECODING_TAGS) }],
    () => [{ kind: 'error', tag: pick(random, DECODING_TAGS) }, tap],
  ])();
}
