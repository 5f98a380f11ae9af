import { useEffect, useLayoutEffect, useRef, useState } from 'preact/hooks';
import { focusCurrentItem } from '../../rules/assessment/run-view/grid-focus.ts';

/** Turns the device into the child's card and back; it turns back by itself when there is no card. */
export function useChildView(hasCard: boolean) {
  const [isWanted, setWanted] = useState(false);
  useEffect(() => {
    if (!hasCard) setWanted(false);
  }, [hasCard]);
  const isShown = isWanted && hasCard;
  const opener = useRef<Element | null>(null);
  // The page was hidden, and with it the word that the keys mark and the button that led here.
  useLayoutEffect(() => {
    const { current } = opener;
    if (isShown || !current || focusCurrentItem()) return;
    if (current instanceof HTMLElement) current.focus({ preventScroll: true });
  }, [isShown]);
  // With the card, not after it: a Back in between would leave the page.
  useLayoutEffect(() => (isShown ? closeOnBack(() => setWanted(false)) : undefined), [isShown]);
  return {
    isShown,
    open: () => {
      opener.current = document.activeElement;
      setWanted(true);
    },
    close: () => setWanted(false),
  };
}

/**
 * Back, by a phone's key or a swipe on a touchpad, only closes the card. The page before may name the child's level,
 * and the child holds the device.
 */
export function closeOnBack(close: () => void): () => void {
  history.pushState({ ...history.state, isChildCard: true }, '');
  addEventListener('popstate', close);
  return () => {
    removeEventListener('popstate', close);
    // Closed in another way, its entry would cost the adult a second Back.
    if (history.state?.isChildCard) history.back();
  };
}
