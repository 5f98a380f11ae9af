import { useEffect } from 'preact/hooks';

/** Backups also run by themselves while their page is open, and say so by an event. */
export function useWindowEvent(name: string, listener: () => unknown): void {
  useEffect(() => {
    window.addEventListener(name, listener);
    return () => window.removeEventListener(name, listener);
  }, [name, listener]);
}
