import { useEffect, useRef } from 'preact/hooks';

/** For what a link far down the page opens at its top: eyes and keyboard go there with it. */
export function useArrival<Target extends HTMLElement>(opened: string) {
  const target = useRef<Target>(null);
  useEffect(() => {
    target.current?.focus({ preventScroll: true });
    target.current?.scrollIntoView({ block: 'nearest' });
  }, [opened]);
  return target;
}
