import { type Pacing, segmentIndexAt } from './pacing.ts';
import type { RunTimedEvent } from './session-clock.ts';

export const MINUTE_MS = 60_000;

/** One segment in session time, after everything the adults did to it. */
export interface SegmentSpan {
  readonly from: number;
  readonly to: number;
  readonly planned_min: number;
}

/** Session time that an adult jumped over. */
export interface SkippedStretch {
  readonly from: number;
  readonly to: number;
  /** The segment was skipped before any of it ran: its first bell never rang. */
  readonly whole: boolean;
}

const WARNING_MS = 2 * MINUTE_MS;

/** Everything that rings or shows while the clock runs, in time order. */
export function timedEvents(
  pacing: Pacing,
  spans: readonly SegmentSpan[],
  skips: readonly SkippedStretch[],
): RunTimedEvent[] {
  const placeAt = (at: number, segment_index: number) => ({
    at_sec: at / 1000,
    segment_index,
    skipped: skips.some(({ from, to, whole }) => (whole ? at >= from : at > from) && at < to),
  });

  const warnings = spans.slice(0, -1).map(
    ({ from, to }, i): RunTimedEvent => ({
      kind: 'PRE_SWITCH',
      ...placeAt(Math.max(from, to - WARNING_MS), i),
    }),
  );
  const bells = spans.flatMap(({ from, to, planned_min }, i) =>
    (pacing.segments[i]?.club_bells ?? []).flatMap(({ at, bell, banner }): RunTimedEvent[] => {
      // Half-time stays where the plan had it: an extension comes at the end.
      const time = at === 'HALF' ? from + (planned_min * MINUTE_MS) / 2 : from;
      if (at === 'HALF' && time >= to) return [];
      return [{ kind: 'CLUB_BELL', ...placeAt(time, i), bell, ...(banner && { banner }) }];
    }),
  );
  const prompts = pacing.events.map(({ kind, at_min }): RunTimedEvent => {
    const index = segmentIndexAt(pacing, at_min);
    const { from, planned_min } = spans[index]!;
    const offset = Math.min(at_min - pacing.segments[index]!.from_min, planned_min);
    return { kind, ...placeAt(from + offset * MINUTE_MS, index) };
  });
  return [...warnings, ...bells, ...prompts].sort((a, b) => a.at_sec - b.at_sec);
}
