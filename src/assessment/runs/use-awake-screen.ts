import { useEffect } from 'preact/hooks';
import { ScreenWakeLock } from '../../shell/wake-lock.ts';

/** A child who reads well gives nothing to tap for a minute: the phone must not go dark meanwhile. */
export function useAwakeScreen(isWanted: boolean): void {
  useEffect(() => {
    if (!isWanted) return;
    const lock = new ScreenWakeLock();
    const ask = () => void lock.want(true);
    ask();
    document.addEventListener('visibilitychange', ask);
    return () => {
      document.removeEventListener('visibilitychange', ask);
      void lock.want(false);
    };
  }, [isWanted]);
}
