import { signal } from '@preact/signals';
import { createContext } from 'preact';
import { useEffect, useRef } from 'preact/hooks';

/** The run that was left for long while a child read: only the adult knows whether the child read on. */
export const interrupted = signal<string | null>(null);

/** A glance at a message is shorter, a call that is answered longer. */
const INTERRUPTED_AFTER_MS = 10_000;

export interface RunWithReading {
  readonly id: string;
  isReading(): boolean;
  readonly readAgain: () => void;
}

/** For the bars of its timed parts. */
export const ReadingRun = createContext<RunWithReading | null>(null);

/** Since when nobody has seen the timer that runs. Kept while the device is locked. */
let left: { id: string; atMs: number } | null = null;

/** Whether to ask if the child reads the open part again. */
export function useInterrupted(run: RunWithReading | null, isTimerRunning: boolean): boolean {
  const isRunning = useRef(isTimerRunning);
  isRunning.current = isTimerRunning;
  useEffect(() => {
    if (!run) return;
    const { id } = run;
    const leave = () => {
      if (isRunning.current && left?.id !== id) left = { id, atMs: Date.now() };
    };
    const comeBack = () => {
      if (left?.id === id && Date.now() - left.atMs > INTERRUPTED_AFTER_MS) interrupted.value = id;
      left = null;
    };
    const look = () => (document.hidden ? leave() : comeBack());
    // During a call a small phone closes the page, and loads it anew after that.
    if (isRunning.current && left?.id !== id) left = { id, atMs: 0 };
    look();
    document.addEventListener('visibilitychange', look);
    return () => {
      document.removeEventListener('visibilitychange', look);
      leave();
    };
  }, [run]);
  const wasInterrupted = run !== null && interrupted.value === run.id;
  const isAsked = wasInterrupted && run.isReading();
  useEffect(() => {
    // Whoever names the last word has answered.
    if (wasInterrupted && !isAsked) interrupted.value = null;
  }, [wasInterrupted, isAsked]);
  return isAsked;
}
