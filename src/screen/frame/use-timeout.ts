import { useEffect, useRef } from 'preact/hooks';

/** One pending call, armed anew whenever the delay or a key changes; none with a delay of null. */
export function useTimeout(
  run: () => void,
  delayMs: number | null,
  keys: readonly unknown[],
): void {
  const latest = useRef(run);
  latest.current = run;
  useEffect(() => {
    if (delayMs === null) return;
    const timer = setTimeout(() => latest.current(), delayMs);
    return () => clearTimeout(timer);
  }, [delayMs, ...keys]);
}
