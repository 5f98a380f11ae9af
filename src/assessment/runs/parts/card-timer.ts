import { type Signal, signal } from '@preact/signals';
import { createContext } from 'preact';
import { useContext, useLayoutEffect } from 'preact/hooks';

/** The clock of the part that lies behind the child's card. */
export interface CardTimer {
  phase: 'before' | 'running' | 'over';
  start: () => void;
  /** The child has read everything in time. */
  finish: () => void;
}

/** For the child's card, which covers the part and its clock; null where nothing is timed. */
export const CardTimerPlace = createContext<Signal<CardTimer | null>>(signal(null));

/** Lets an adult who has no other card start and stop the part while the child reads from the device. */
export function useCardTimer(
  phase: CardTimer['phase'] | null,
  { start, finish }: Pick<CardTimer, 'start' | 'finish'>,
): void {
  const timer = useContext(CardTimerPlace);
  useLayoutEffect(() => {
    timer.value = phase && { phase, start, finish };
    return () => {
      timer.value = null;
    };
  }, [phase, timer]);
}
