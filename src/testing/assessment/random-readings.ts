import { type RandomSource, seededRandom } from '../../base/seeded-random.ts';
import {
  type MarkAction,
  subtaskLines,
  subtaskTokens,
} from '../../rules/assessment/marks/marks.ts';
import type { ResponseLang } from '../../rules/assessment/marks/scoring.ts';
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

/** Answers to the questions, most of them right, in any language. */
export function randomAnswers(random: RandomSource, questions: readonly { q_id: string }[]) {
  return questions.map(({ q_id }) => ({
    type: 'COMPREHENSION_ANSWER' as const,
    q_id,
    is_correct: random() < 0.7,
    response_lang: pick<ResponseLang>(random, ['EN', 'IG', 'MIX', 'NONE']),
  }));
}

/** Picks one of some things. */
export type Pick = <Item>(items: readonly Item[]) => Item;

/** A mark of one of these kinds, with any tag. */
export function randomMark(pickOne: Pick, kinds: readonly MarkAction['kind'][]): MarkAction {
  const kind = pickOne(kinds);
  if (kind === 'accent') return { kind, tag: pickOne(ACCENT_TAGS) };
  if (kind === 'error') return { kind, tag: pickOne(DECODING_TAGS) };
  return { kind };
}

/** So many seconds into a run that began at nine. */
export function timeInRun(seconds: number): string {
  return new Date(Date.UTC(2026, 0, 17, 9, 0, seconds)).toISOString();
}
