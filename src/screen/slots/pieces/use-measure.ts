import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';
import { hasReadingFont, loadReadingFont } from '../../../ui/reading-font.ts';

/** Measures before the first paint, again once the reading font is there, and at every change of size. */
export function useMeasure(
  boxes: readonly RefObject<Element | null>[],
  measure: () => void,
  keys: readonly unknown[],
): void {
  useLayoutEffect(() => {
    let isShown = true;
    const again = () => {
      if (isShown) measure();
    };
    measure();
    const sizes = new ResizeObserver(again);
    for (const { current } of boxes) if (current) sizes.observe(current);
    // Igbo letters come from further font files, which load when they are first drawn.
    document.fonts.addEventListener('loadingdone', again);
    if (!hasReadingFont()) void loadReadingFont().then(again);
    return () => {
      isShown = false;
      sizes.disconnect();
      document.fonts.removeEventListener('loadingdone', again);
    };
  }, keys);
}
