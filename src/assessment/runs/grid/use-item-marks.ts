import { batch, type ReadonlySignal, signal } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { type ItemMark, markAt } from '../../../rules/assessment/marks/marks.ts';

type MarkSignal = ReadonlySignal<ItemMark | undefined>;

/** A signal for each item, so that a change of the marks reaches only the items that it changed. */
export function useItemMarks(
  marks: ReadonlySignal<readonly ItemMark[]>,
  count: number,
): readonly MarkSignal[] {
  const items = useMemo(
    () => Array.from({ length: count }, (_, index) => signal(markAt(marks.peek(), index))),
    [marks, count],
  );
  useLayoutEffect(
    () =>
      marks.subscribe(all => {
        const byItem = new Map(all.map(mark => [mark.item_index, mark]));
        batch(() => {
          for (const [index, item] of items.entries()) item.value = byItem.get(index);
        });
      }),
    [marks, items],
  );
  return items;
}
