import { useEffect } from 'preact/hooks';

/** Calls `read` when somebody comes back to this window: another one may have changed the records. */
export function useOnReturn(read: () => unknown): void {
  useEffect(() => {
    const onFocus = () => void read();
    window.addEventListener('focus', onFocus);
    return () => window.removeEventListener('focus', onFocus);
  }, [read]);
}

/** For a phone that wakes up and a window that is uncovered: neither gets a focus event. Gives the way to stop. */
export function onSeenAgain(listener: () => unknown): () => void {
  const onChange = () => {
    if (document.visibilityState === 'visible') void listener();
  };
  document.addEventListener('visibilitychange', onChange);
  return () => document.removeEventListener('visibilitychange', onChange);
}
