import { useEffect, useRef } from 'preact/hooks';
import { focusIfLost } from '../../ui/focus-if-lost.ts';

/** For what a link far down the page opens at its top: eyes and keyboard go there with it. */
export function useArrival<Target extends HTMLElement>(opened: string) {
  const target = useRef<Target>(null);
  useEffect(() => {
    target.current?.focus({ preventScroll: true });
    target.current?.scrollIntoView({ block: 'nearest' });
  }, [opened]);
  return target;
}

/** When what a link of this page opened is closed, they go back to that link. */
export function useReturnToLink(openedHref: string | null) {
  const page = useRef<HTMLDivElement>(null);
  const last = useRef(openedHref);
  useEffect(() => {
    if (openedHref === null && last.current !== null) {
      const link = page.current?.querySelector<HTMLElement>(
        `a[href="${CSS.escape(last.current)}"]`,
      );
      focusIfLost(link ?? null);
      if (document.activeElement === link) link?.scrollIntoView({ block: 'center' });
    }
    last.current = openedHref;
  }, [openedHref]);
  return page;
}
