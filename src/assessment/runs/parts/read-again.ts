import { signal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { isTimerRunning } from './use-running-clock.ts';

/**
 * The run whose open part has begun again by itself, until its next step. A device that wakes up may do so right
 * before it locks: the adult who unlocks it is still told.
 */
export const readAgain = signal<string | null>(null);

/** The run whose page was out of sight for long while a child read: only the adult knows whether the child read on. */
export const interrupted = signal<string | null>(null);

/** A glance at a message is shorter, a call that is answered longer. */
const INTERRUPTED_AFTER_MS = 10_000;

export interface RunWithReading {
  readonly id: string;
  isReading(): boolean;
  readonly readAgain: () => void;
}

/** Kept while the device is locked. */
let left: { id: string; atMs: number } | null = null;

function lookWhetherLeft(run: RunWithReading): void {
  if (document.hidden) {
    if (isTimerRunning() && run.isReading()) left = { id: run.id, atMs: Date.now() };
    return;
  }
  const isLong = left?.id === run.id && Date.now() - left.atMs > INTERRUPTED_AFTER_MS;
  if (isLong) interrupted.value = run.id;
  left = null;
}

/** Whether to ask if the child reads the open part again. */
export function useInterrupted(run: RunWithReading): boolean {
  useEffect(() => {
    const look = () => lookWhetherLeft(run);
    look();
    document.addEventListener('visibilitychange', look);
    return () => document.removeEventListener('visibilitychange', look);
  }, [run]);
  const wasInterrupted = interrupted.value === run.id;
  const isAsked = wasInterrupted && run.isReading();
  useEffect(() => {
    // Whoever names the last word has answered.
    if (wasInterrupted && !isAsked) interrupted.value = null;
  }, [wasInterrupted, isAsked]);
  return isAsked;
}
