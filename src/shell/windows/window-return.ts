import { useEffect } from 'preact/hooks';

/** Calls `read` when somebody comes back to this window: another one may have changed the records. */
export function useOnReturn(read: () => unknown): void {
  useEffect(() => {
    const onFocus = () => void read();
    window.addEventListener('focus', onFocus);
    return () => window.removeEventListener('focus', onFocus);
  }, [read]);
}
