import { useEffect } from 'preact/hooks';
import { ScreenWakeLock } from './wake-lock.ts';

/** While a child reads or a code is held up nobody taps, and the phone must not go dark. */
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
