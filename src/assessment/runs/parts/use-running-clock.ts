import { type ReadonlySignal, useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';

const TICK_MS = 250;

/** The current time in milliseconds, which moves only while something runs. */
export function useRunningClock(isRunning: boolean): ReadonlySignal<number> {
  const now = useSignal(Date.now());
  useEffect(() => {
    if (!isRunning) return;
    const tick = () => {
      now.value = Date.now();
    };
    tick();
    const ticking = setInterval(tick, TICK_MS);
    // A hidden page ticks rarely or not at all.
    document.addEventListener('visibilitychange', tick);
    return () => {
      clearInterval(ticking);
      document.removeEventListener('visibilitychange', tick);
    };
  }, [isRunning, now]);
  return now;
}
