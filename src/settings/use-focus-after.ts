import { useEffect, useRef } from 'preact/hooks';
import { focusIfLost } from '../ui/focus-if-lost.ts';

/** For a button that is disabled while its work runs, which drops the focus: it gets it back afterwards. */
export function useFocusAfter(isRunning: boolean) {
  const pressed = useRef<HTMLElement | null>(null);
  useEffect(() => {
    if (isRunning) return;
    focusIfLost(pressed.current);
    pressed.current = null;
  }, [isRunning]);
  return (work: () => unknown) => (press: { currentTarget: HTMLElement }) => {
    pressed.current = press.currentTarget;
    work();
  };
}
