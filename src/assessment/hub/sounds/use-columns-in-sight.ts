import { useSignal } from '@preact/signals';
import type { RefObject } from 'preact';
import { useLayoutEffect } from 'preact/hooks';

export const COLUMN_PX = 32;

/** Columns come and go in steps of this many, not with every pixel scrolled. */
const STEP = 10;
/** Up to here the table is drawn whole. */
const FEW_COLUMNS = 100;

/** From `from` up to, but without, `to`. */
export interface ColumnRange {
  from: number;
  to: number;
}

/** The children whose cells are drawn. All 20,000 cells of a large club would stall an old laptop. */
export function useColumnsInSight(box: RefObject<HTMLElement | null>, count: number): ColumnRange {
  const first = useSignal(0);
  useLayoutEffect(() => {
    const element = box.current!;
    const follow = () => {
      first.value = Math.floor(element.scrollLeft / COLUMN_PX / STEP) * STEP;
    };
    follow();
    element.addEventListener('scroll', follow, { passive: true });
    return () => element.removeEventListener('scroll', follow);
  }, [count]);

  if (count <= FEW_COLUMNS) return { from: 0, to: count };
  // As wide as the window can get, so that a change of its size needs no watching.
  const across = Math.ceil(Math.max(screen.width, innerWidth) / COLUMN_PX);
  const to = Math.min(count, first.value + across + STEP);
  return { from: Math.max(0, Math.min(first.value, to) - STEP), to };
}
