import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';

/** More than a window shows, and few enough to be drawn between two keys. */
const AT_ONCE = 40;
const STEP = 60;
const PAUSE_MS = 100;
/** On a slow phone nobody waits for the rest of the list until everything is read. */
const PAUSE_WHILE_READING_MS = 1500;

/**
 * How many rows of a long list to draw by now: some at once, the others step by step while nobody
 * types. It starts anew whenever `filters` change.
 */
export function useGrowingCount(total: number, filters: string, isReading = false): number {
  const progress = useSignal({ filters, count: AT_ONCE });
  const count = progress.value.filters === filters ? progress.value.count : AT_ONCE;

  useEffect(() => {
    if (count >= total) return;
    const grow = () => {
      progress.value = { filters, count: count + STEP };
    };
    const timer = setTimeout(grow, isReading ? PAUSE_WHILE_READING_MS : PAUSE_MS);
    return () => clearTimeout(timer);
  }, [count, total, filters, isReading]);

  return count;
}
