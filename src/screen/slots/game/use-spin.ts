import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { SpinStep } from '../../../rules/course/games/club-game/board-layout.ts';

/** The light that runs over a bingo board. A new board or leaving this one calls it off. */
export function useSpin(seed: number, onstop: () => void) {
  const lit = useSignal<number | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latestOnstop = useRef(onstop);
  latestOnstop.current = onstop;

  function end(): void {
    clearTimeout(timer.current);
    lit.value = null;
  }
  useLayoutEffect(() => end, [seed]);

  function start([step, ...rest]: readonly SpinStep[]): void {
    if (step && rest[0]) {
      lit.value = step.cell;
      timer.current = setTimeout(start, rest[0].at_ms - step.at_ms, rest);
    } else {
      // The last step is the call itself.
      end();
      latestOnstop.current();
    }
  }

  return { lit, start };
}
