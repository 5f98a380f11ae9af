/*
 * Tells a component whether its page is in sight, and draws it again when that changes.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';

export function usePageVisible(): boolean {
  const isVisible = useSignal(document.visibilityState === 'visible');
  useEffect(() => {
    const follow = () => {
      isVisible.value = document.visibilityState === 'visible';
    };
    // Catches a change between the first drawing and this effect.
    follow();
    document.addEventListener('visibilitychange', follow);
    return () => document.removeEventListener('visibilitychange', follow);
  }, []);
  return isVisible.value;
}
