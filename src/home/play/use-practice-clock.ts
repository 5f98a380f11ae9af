import { useEffect, useRef } from 'preact/hooks';
import type { DayPractice } from './day-practice.ts';

const TICK_MS = 1000;

/** Counts the practice time while the page is shown. `isCovered`: the picker or the gate is open. */
export function usePracticeClock(practice: DayPractice, isCovered: boolean): void {
  const covered = useRef(isCovered);
  covered.current = isCovered;

  useEffect(() => {
    const isVisible = () => document.visibilityState === 'visible';
    const save = () => practice.savePending();
    // Being hidden is often the last that a phone tells a page.
    const onVisibility = () => {
      if (!isVisible()) save();
      practice.skipTime();
    };
    const clock = setInterval(() => practice.tick(isVisible() && !covered.current), TICK_MS);
    document.addEventListener('visibilitychange', onVisibility);
    addEventListener('pagehide', save);
    return () => {
      clearInterval(clock);
      document.removeEventListener('visibilitychange', onVisibility);
      removeEventListener('pagehide', save);
      save();
    };
  }, [practice]);
}
