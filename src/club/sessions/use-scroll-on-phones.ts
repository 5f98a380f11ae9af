import type { RefObject } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { DOUBLE_PRESS_MS } from '../../ui/buttons/double-press.ts';

/** Brings an element into view a moment later, where it lies below the calendar and not beside it. */
export function useScrollOnPhones(target: RefObject<HTMLElement | null>) {
  const timer = useRef(0);
  const cancel = () => clearTimeout(timer.current);
  useEffect(() => cancel, []);
  return {
    cancel,
    start: () => {
      if (!matchMedia('(max-width: 64rem)').matches) return;
      // Leaves time for the second click of a double click.
      timer.current = window.setTimeout(() => target.current?.scrollIntoView(), DOUBLE_PRESS_MS);
    },
  };
}
