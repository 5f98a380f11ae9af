import { useEffect } from 'preact/hooks';
import { ScreenWakeLock } from './wake-lock.ts';

/** Nobody taps while a child reads, a class sings or a code is held up, and the display must not go dark. */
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
