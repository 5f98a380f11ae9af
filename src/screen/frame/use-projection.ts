import { useEffect, useLayoutEffect } from 'preact/hooks';
import { loadMusicPlayer } from '../../media/audio/music/use-music.ts';
import { session } from '../../shell/session/session.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';

/**
 * What every projected page does while it is shown: the projector's theme, a display that stays
 * awake, no automatic lock for `idleLockMs`, as nobody touches the laptop while a class sings, and
 * no class music under its spoken sounds.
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

  // It hears the sounds of its own window only, and then also stops what another window plays.
  useEffect(() => void loadMusicPlayer(), []);
}
