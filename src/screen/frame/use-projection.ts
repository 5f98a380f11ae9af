import { useEffect, useLayoutEffect } from 'preact/hooks';
import { session } from '../../shell/session/session.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';

/**
 * What every projected page does while it is shown: the projector's theme, a display that stays
 * awake, and no automatic lock for `idleLockMs`, as nobody touches the laptop while a class sings.
 */
export function useProjection(idleLockMs: number): void {
  useLayoutEffect(() => {
    const marks = document.documentElement.dataset;
    const before = marks['theme'];
    marks['theme'] = 'projection';
    return () => {
      if (before === undefined) delete marks['theme'];
      else marks['theme'] = before;
    };
  }, []);

  useEffect(() => session.holdIdleLock(idleLockMs), [idleLockMs]);
  useAwakeScreen(true);
}
