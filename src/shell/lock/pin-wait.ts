import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { session } from '../session/session.ts';

/** Counts down the wait after too many wrong PINs, also one that began elsewhere or before a reload. */
export function usePinWait(): { ms: number; look: () => void } {
  const ms = useSignal(session.pinWaitMs());
  const look = () => {
    ms.value = session.pinWaitMs();
  };
  const isWaiting = ms.value > 0;

  useEffect(() => {
    window.addEventListener('storage', look);
    return () => window.removeEventListener('storage', look);
  }, []);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setInterval(look, 250);
    return () => clearInterval(timer);
  }, [isWaiting]);

  return { ms: ms.value, look };
}
