import { clamp } from '../../../base/clamp.ts';
import { sum } from '../../../base/sum.ts';
import { type LetterStroke, strokeLength } from './stroke-path.ts';

export interface WritingPlan {
  readonly play_ms: number;
  readonly total_ms: number;
  /** In writing order; `from` and `to` are shares of one play. */
  readonly strokes: readonly {
    readonly letter: number;
    readonly stroke: number;
    readonly from: number;
    readonly to: number;
  }[];
}

export const WRITING_PLAYS = 3;

// Together 20 seconds a play: slow enough for a child to follow with a finger in the air.
const LEAD_IN_MS = 600;
const WRITING_MS = 16_900;
const HOLD_MS = 2500;

const LETTER_GAP_MS = 1000;
const STROKE_GAP_MS = 500;
/** Even the dot of an i must be seen to happen. */
const SHORTEST_STROKE_MS = 400;
const UNITS_PER_SEC = { min: 12, max: 40 };

export function writingTiming(letters: readonly LetterStroke[]): WritingPlan {
  const strokes = letters.flatMap((row, letter) =>
    row.strokes.map((d, stroke) => ({ letter, stroke, length: strokeLength(d) })),
  );
  if (strokes.length === 0) return { play_ms: 0, total_ms: 0, strokes: [] };

  const gaps = strokes.map(({ stroke }, index) => {
    if (index === 0) return 0;
    return stroke === 0 ? LETTER_GAP_MS : STROKE_GAP_MS;
  });
  const seconds = Math.max(1, (WRITING_MS - sum(gaps)) / 1000);
  const length = sum(strokes.map(stroke => stroke.length));
  const speed = clamp(length / seconds, UNITS_PER_SEC.min, UNITS_PER_SEC.max);

  let clock = LEAD_IN_MS;
  const timed = strokes.map(({ letter, stroke, length }, index) => {
    const from = clock + gaps[index]!;
    clock = from + Math.max(SHORTEST_STROKE_MS, (1000 * length) / speed);
    return { letter, stroke, from, to: clock };
  });
  const play_ms = Math.round(clock + HOLD_MS);
  return {
    play_ms,
    total_ms: play_ms * WRITING_PLAYS,
    strokes: timed.map(each => ({ ...each, from: each.from / play_ms, to: each.to / play_ms })),
  };
}
