import { type Signal, useSignal } from '@preact/signals';
import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';
import { afterPaint } from '../../../ui/after-paint.ts';

/**
 * The item that keys act on, the only one that Tab comes to. It is shown on the page's elements
 * themselves: moving it draws no item again. Other items than before (`text`) start at the first.
 */
export function useCursor(grid: RefObject<HTMLElement | null>, text = ''): Signal<number> {
  const cursor = useSignal(0);
  useLayoutEffect(() => {
    cursor.value = 0;
    let shown: Element | null = null;
    return cursor.subscribe(index => {
      const item = grid.current?.querySelector(`[data-index="${index}"]`) ?? null;
      const left = shown;
      shown = item;
      left?.removeAttribute('aria-current');
      item?.setAttribute('aria-current', 'true');
      // When the focused item changes its place in the tab order, browsers lay out the page at once.
      void afterPaint().then(() => {
        left?.setAttribute('tabindex', '-1');
        shown?.setAttribute('tabindex', '0');
      });
    });
  }, [cursor, grid, text]);
  return cursor;
}
