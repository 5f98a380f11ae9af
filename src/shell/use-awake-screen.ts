import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { ScreenWakeLock } from './wake-lock.ts';

/** Longer than a beginner needs for the longest page, and short enough for a phone that is left lying. */
const READING_MS = 3 * 60_000;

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

/** For a page that no idle lock ends: the display may go dark once nobody has touched it for a while. */
export function useAwakeWhileRead(): void {
  const isRead = useSignal(true);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const noteTouch = () => {
      isRead.value = true;
      clearTimeout(timer);
      timer = setTimeout(() => {
        isRead.value = false;
      }, READING_MS);
    };
    noteTouch();
    // A laptop's cards are turned by key.
    const types = ['pointerdown', 'keydown'];
    for (const type of types) addEventListener(type, noteTouch, { capture: true });
    return () => {
      clearTimeout(timer);
      for (const type of types) removeEventListener(type, noteTouch, { capture: true });
    };
  }, []);
  useAwakeScreen(isRead.value);
}
