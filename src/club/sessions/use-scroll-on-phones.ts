import type { RefObject } from 'preact';
import { useEffect, useRef } from 'preact/hooks';

/** Leaves time for the second click of a double click. */
const DOUBLE_CLICK_MS = 400;

/** Brings an element into view a moment later, where it lies below the calendar and not beside it. */
export function useScrollOnPhones(target: RefObject<HTMLElement | null>) {
  const timer = useRef(0);
  const cancel = () => clearTimeout(timer.current);
  useEffect(() => cancel, []);
  return {
    cancel,
    start: () => {
      if (!matchMedia('(max-width: 64rem)').matches) return;
      timer.current = window.setTimeout(() => target.current?.scrollIntoView(), DOUBLE_CLICK_MS);
    },
  };
}
