import { createContext } from 'preact';
import { useContext, useLayoutEffect, useRef } from 'preact/hooks';

/** Whether "Eyes on teacher" or the dark screen lies over the slot. */
export const UnderCover = createContext(false);

/** Calls `oncover` when a cover comes up, and the function that it gives when the cover goes. */
export function useUnderCover(oncover: () => (() => void) | undefined): void {
  const isCovered = useContext(UnderCover);
  const onuncover = useRef<() => void>(undefined);
  // Not the effect's clean-up: that also runs when a covered step is taken off the stage.
  useLayoutEffect(() => {
    onuncover.current?.();
    onuncover.current = isCovered ? oncover() : undefined;
  }, [isCovered]);
}
