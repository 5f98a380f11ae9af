/*
 * Tests the windows in steps and gives only the first fault: valid weeks, then order, then the
 * latest start. The first step must stay first, as the later ones read weeks from every span.
 */
import { SESSIONS_PER_CYCLE } from '../../course/calendar/club-cycles.ts';
import type { WaveWindows, WeekSpan } from '../../model/club-config.ts';
import { WAVES } from '../../model/club-constants.ts';

const LAST_WINDOW_WEEK = 60;

/** What is wrong with the windows, or null. */
export function checkWaveWindows(windows: Partial<WaveWindows>): string | null {
  const spans = WAVES.map(wave => windows[wave]);
  if (!spans.every(isWindow)) {
    return 'Week numbers 1–60, and each one starts no later than it ends.';
  }
  // Sharing a week counts as overlap: after a window that ends in week 13, the next may start in
  // 14.
  const inOrder = spans.every((span, i) => i === 0 || spans[i - 1]!.to_week < span.from_week);
  if (!inOrder) return 'The three windows go in order (start, middle, end) and do not overlap.';
  // Only the start is limited; a window may run on past the cycle.
  const canCome = spans.every(({ from_week }) => from_week <= SESSIONS_PER_CYCLE);
  return canCome ? null : 'No round can begin after week 24.';
}

function isWindow(span: WeekSpan | undefined): span is WeekSpan {
  if (!span) return false;
  const { from_week, to_week } = span;
  return [from_week, to_week].every(isWindowWeek) && from_week <= to_week;
}

function isWindowWeek(week: number): boolean {
  return Number.isInteger(week) && week >= 1 && week <= LAST_WINDOW_WEEK;
}
