import { useEffect, useLayoutEffect, useRef, useState } from 'preact/hooks';

/** Turns the device into the child's card and back; it turns back by itself when there is no card. */
export function useChildView(hasCard: boolean) {
  const [isWanted, setWanted] = useState(false);
  useEffect(() => {
    if (!hasCard) setWanted(false);
  }, [hasCard]);
  const isShown = isWanted && hasCard;
  const opener = useRef<Element | null>(null);
  // The page was hidden, and with it the button that led here.
  useLayoutEffect(() => {
    if (!isShown && opener.current instanceof HTMLElement) opener.current.focus();
  }, [isShown]);
  return {
    isShown,
    open: () => {
      opener.current = document.activeElement;
      setWanted(true);
    },
    close: () => setWanted(false),
  };
}
