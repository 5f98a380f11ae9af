import { type Signal, useSignal } from '@preact/signals';
import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';
import { focusGridItem, needsKeys } from '../../../rules/assessment/run-view/grid-focus.ts';
import { afterTap } from '../after-tap.ts';
import { NOTICE_MS } from './use-picking.ts';

/**
 * The item that keys act on, the only one that Tab comes to. It is shown on the page's elements
 * themselves: moving it draws no item again. Each new `round` starts at the first.
 */
export function useCursor(grid: RefObject<HTMLElement | null>, round: string): Signal<number> {
  const cursor = useSignal(0);
  useLayoutEffect(() => {
    cursor.value = 0;
    let shown: Element | null = null;
    let isOver = false;
    const show = () => {
      if (isOver) return;
      const item = grid.current?.querySelector(`[data-index="${cursor.peek()}"]`) ?? null;
      if (item === shown) return;
      leave(shown);
      shown = item;
      shown?.setAttribute('aria-current', 'true');
      shown?.setAttribute('tabindex', '0');
    };
    show();
    // A frame after the mark: moving it paints a second row, and a focused item that changes its place
    // in the tab order makes browsers lay out the page at once.
    const unsubscribe = cursor.subscribe(() => void afterTap().then(show));
    return () => {
      isOver = true;
      unsubscribe();
      leave(shown);
    };
  }, [cursor, grid, round]);
  useLayoutEffect(() => keepKeys(grid, cursor), [grid, cursor]);
  return cursor;
}

/**
 * A key marks an item and goes on to the next, which the child hasn’t read when the timer stops. Enter then names the
 * last one read: the cursor goes back to what was marked, unless the adult has moved it since.
 */
export function useLastKeyed(
  grid: RefObject<HTMLElement | null>,
  cursor: Signal<number>,
  keyed: Signal<number | null>,
  hasStopped: boolean,
): void {
  useLayoutEffect(() => {
    if (!hasStopped) keyed.value = null;
    // A paper sheet has no clock: whoever types it in begins with nothing marked.
    if (keyed.peek() === null) return;
    const goBack = () => {
      const last = keyed.peek();
      if (last === null || cursor.peek() !== last + 1) return;
      cursor.value = last;
      if (grid.current?.contains(document.activeElement)) focusGridItem(grid.current, last, false);
    };
    if (window.event?.type === 'click') return goBack();
    // Time also runs out under a finger that is on its way to the key for the next word.
    const timer = setTimeout(goBack, NOTICE_MS);
    return () => clearTimeout(timer);
  }, [hasStopped, grid, cursor, keyed]);
}

/**
 * An adult presses something beside the grid with the mouse while the child reads on. With the focus there, the keys
 * would mark nothing, and each word that the child gets wrong would count as right.
 */
function keepKeys(grid: RefObject<HTMLElement | null>, cursor: Signal<number>): () => void {
  let isByMouse = false;
  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  document.addEventListener('mousedown', () => (isByMouse = true), options);
  document.addEventListener('keydown', () => (isByMouse = false), options);
  document.addEventListener(
    'click',
    ({ target }) => {
      const pressed = target as Element;
      if (!isByMouse || grid.current?.contains(pressed) || needsKeys(pressed)) return;
      focusGridItem(grid.current, cursor.peek(), false);
    },
    { signal: listening.signal },
  );
  return () => listening.abort();
}

function leave(item: Element | null): void {
  item?.removeAttribute('aria-current');
  item?.setAttribute('tabindex', '-1');
}
