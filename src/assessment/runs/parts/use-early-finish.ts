import { type ReadonlySignal, useComputed, useSignal } from '@preact/signals';
import { isTooFast } from '../../../rules/assessment/marks/scoring.ts';
import { elapsedSec, stopSeconds } from '../../../rules/assessment/run-view/run-timer.ts';
import { timerNow } from './use-running-clock.ts';

interface RunningTimer {
  /** How many words or letters the child would have read. */
  items: number;
  started: ReadonlySignal<string | null>;
  now: ReadonlySignal<number>;
  limit: number;
  stop: (seconds: number) => void;
}

/**
 * For the button of a child who has read everything in time. A stop can't be taken back, and one by mistake
 * would store a speed that no child has: then the timer runs on, and the adult is told.
 */
export function useEarlyFinish({ items, started, now, limit, stop }: RunningTimer) {
  const pressedIn = useSignal<string | null>(null);
  const isToldTooSoon = useComputed(
    () =>
      started.value !== null &&
      pressedIn.value === started.value &&
      isTooFast(items, elapsedSec(started.value, now.value, limit)),
  );
  const finishEarly = () => {
    const seconds = stopSeconds(started.value, timerNow(), limit);
    if (isTooFast(items, seconds)) pressedIn.value = started.value;
    else stop(seconds);
  };
  return { isToldTooSoon, finishEarly };
}
