import { useSignal } from '@preact/signals';
import { useTimeout } from './use-timeout.ts';

/** So that a redraw lands just after the change it waits for. */
const MARGIN_MS = 20;

/**
 * The wall clock at this drawing. `msToChange` says when the picture next changes, null for never;
 * the component is drawn again then. No tick is counted, so a late one never shows a wrong time.
 */
export function useNow(msToChange: (now: number) => number | null, marginMs = MARGIN_MS): number {
  const ticks = useSignal(0);
  const now = Date.now();
  const wait = msToChange(now);
  useTimeout(() => ticks.value++, wait === null ? null : wait + marginMs, [ticks.value, now]);
  return now;
}

export function msToNextSecond(now: number): number {
  return 1000 - (now % 1000);
}
