import { useEffect } from 'preact/hooks';

/** For work that runs by itself while a page is open and says so by an event, as backups do. */
export function useWindowEvent(name: string, listener: () => unknown): void {
  useEffect(() => {
    window.addEventListener(name, listener);
    return () => window.removeEventListener(name, listener);
  }, [name, listener]);
}
