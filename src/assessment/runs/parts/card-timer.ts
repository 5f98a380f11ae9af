import { type Signal, signal } from '@preact/signals';
import { createContext } from 'preact';
import { useContext, useLayoutEffect } from 'preact/hooks';

/** The clock of the part that lies behind the child's card. */
export interface CardTimer {
  phase: 'before' | 'running' | 'over';
  start: () => void;
}

/** For the child's card, which covers the part and its clock; null where nothing is timed. */
export const CardTimerPlace = createContext<Signal<CardTimer | null>>(signal(null));

/** Lets an adult who has no other card start the part and see its end while the child reads from the device. */
export function useCardTimer(phase: CardTimer['phase'] | null, start: () => void): void {
  const timer = useContext(CardTimerPlace);
  useLayoutEffect(() => {
    timer.value = phase && { phase, start };
    return () => {
      timer.value = null;
    };
  }, [phase, timer]);
}

/** What an adult needs to take the device back, mark a few words from memory and find the button that stops the timer. */
const AFTER_CARD_MS = 15_000;
let hiddenAt = 0;

export function noteCardHidden(): void {
  hiddenAt = Date.now();
}

/** When a child who is said to have finished read the last word: the card covers the button that says so. */
export function endOfReading(): number {
  const now = Date.now();
  const isJustHidden = hiddenAt <= now && now < hiddenAt + AFTER_CARD_MS;
  return isJustHidden ? hiddenAt : now;
}
