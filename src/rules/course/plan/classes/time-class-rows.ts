import { clockAt } from '../clock-text.ts';
import type { ClassTimelineRow, RowProblem } from './timeline-rows.ts';

/** A row that knows when the plan would start it, but not yet when its class gets there. */
export interface TimedRow extends Omit<ClassTimelineRow, 'start_min' | 'start_clock' | 'problems'> {
  readonly planned_min: number | null;
}

/**
 * Lets one class walk through its rows. Parts of its own take time, so it may come late to the
 * next thing that the whole club does together. While another class has a block for itself, it waits.
 */
export function timeClassRows(
  rows: readonly TimedRow[],
  startClock: string,
  totalMin: number,
): ClassTimelineRow[] {
  let end: number | null = null;
  return rows.map(({ planned_min, ...row }, i) => {
    if (!row.enabled) return { ...row, start_min: null, start_clock: null, problems: [] };
    const planned = planned_min ?? 0;
    const start: number = row.whole ? planned : Math.max(end ?? 0, planned);
    end = start + row.minutes;
    const next = rows.slice(i + 1).find(({ enabled }) => enabled);
    const over = row.whole ? null : overrun(end, next, startClock, totalMin);
    return {
      ...row,
      start_min: start,
      start_clock: clockAt(startClock, start),
      problems: over ? [over] : [],
    };
  });
}

function overrun(
  end: number,
  next: TimedRow | undefined,
  startClock: string,
  totalMin: number,
): RowProblem | null {
  if (next && !next.whole) return null;
  const limit = next?.planned_min ?? totalMin;
  const over_min = end - limit;
  if (over_min <= 0) return null;
  const clock = clockAt(startClock, limit);
  const text = next
    ? `${over_min} min over: ${next.label} starts at ${clock} for every class.`
    : `${over_min} min over: the session ends at ${clock}.`;
  return { kind: 'OVER', over_min, next_index: next?.block_index ?? null, text };
}
