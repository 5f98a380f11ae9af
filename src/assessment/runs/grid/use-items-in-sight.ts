import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';

/**
 * While a child reads, nobody should have to look for the items. For each new `start` of the reading
 * the page scrolls until they stand above the bar, or else as many as fit from the first on. While
 * `start` is null, as once a timer has stopped, it stays still. After the child's card, which hid them, and
 * when the phone is turned, they always come back into sight.
 */
export function useItemsInSight(grid: RefObject<HTMLElement | null>, start: string | null): void {
  useLayoutEffect(() => {
    // Once the rest of the page is drawn as well.
    if (start !== null) queueMicrotask(() => grid.current && scrollToItems(grid.current));
  }, [grid, start]);
  useLayoutEffect(() => {
    const items = grid.current!;
    // The window's width: its height also changes with the browser's own bars.
    let width = innerWidth;
    const watch = new ResizeObserver(() => {
      const before = width;
      width = items.offsetHeight === 0 ? 0 : innerWidth;
      if (width !== 0 && width !== before) scrollToItems(items);
    });
    watch.observe(items);
    return () => watch.disconnect();
  }, [grid]);
}

function scrollToItems(grid: HTMLElement): void {
  const page = document.documentElement;
  const header = Number.parseFloat(getComputedStyle(page).getPropertyValue('--shell-top'));
  const bar = document.querySelector<HTMLElement>('[data-bar-room]')?.offsetHeight ?? 0;
  const { top } = grid.getBoundingClientRect();
  // What the adult needs beside the items while the child reads.
  const { bottom } = (document.querySelector('[data-below-items]') ?? grid).getBoundingClientRect();
  const covered = Math.max(0, bottom - (innerHeight - bar));
  scrollBy({ top: Math.min(covered, top - header), behavior: 'instant' });
}
