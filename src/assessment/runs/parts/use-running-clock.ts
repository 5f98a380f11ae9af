import { type ReadonlySignal, useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';

const TICK_MS = 250;

/** How long the page has been open. Nobody can set this clock, but it stands still while a phone sleeps. */
export const pageAge = { ms: () => performance.now() };

/** How much the device's clock differs from the page's age; null while no timer runs. */
let lead: number | null = null;
/** How far the clock was set on while the timer ran. */
let setOnMs = 0;
let wasShown = false;

/**
 * The current time in milliseconds, by which a timer starts, runs and stops. A device that finds a network
 * may set its clock, and the child who is reading has read no longer for it.
 */
export function timerNow(): number {
  const now = Date.now();
  if (lead !== null) {
    const newLead = now - pageAge.ms();
    if (wasShown) setOnMs += newLead - lead;
    lead = newLead;
    wasShown = !document.hidden;
  }
  return now - setOnMs;
}

export const timerNowIso = (): string => new Date(timerNow()).toISOString();

/** `timerNow()`, which moves only while something runs. */
export function useRunningClock(isRunning: boolean): ReadonlySignal<number> {
  const now = useSignal(Date.now());
  useEffect(() => {
    if (!isRunning) return;
    lead = Date.now() - pageAge.ms();
    wasShown = !document.hidden;
    const tick = () => {
      now.value = timerNow();
    };
    tick();
    const ticking = setInterval(tick, TICK_MS);
    // A hidden page ticks rarely or not at all.
    document.addEventListener('visibilitychange', tick);
    return () => {
      clearInterval(ticking);
      document.removeEventListener('visibilitychange', tick);
      lead = null;
      setOnMs = 0;
    };
  }, [isRunning, now]);
  return now;
}
