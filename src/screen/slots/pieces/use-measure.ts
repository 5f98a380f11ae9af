import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';

const READING_FONTS = ['400 1em Andika', '700 1em Andika'];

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
    if (!READING_FONTS.every(font => document.fonts.check(font))) {
      void Promise.allSettled(READING_FONTS.map(font => document.fonts.load(font))).then(again);
    }
    return () => {
      isShown = false;
      sizes.disconnect();
      document.fonts.removeEventListener('loadingdone', again);
    };
  }, keys);
}
