import { type ReadonlySignal, signal } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import { type ItemMark, markAt } from '../../../rules/assessment/marks/marks.ts';

export type MarkSignal = ReadonlySignal<ItemMark | undefined>;

/** A signal for each item, so that a change of the marks reaches only the items that it changed. */
export function useItemMarks(
  marks: ReadonlySignal<readonly ItemMark[]>,
  count: number,
): readonly MarkSignal[] {
  const items = useMemo(
    () => Array.from({ length: count }, (_, index) => signal(markAt(marks.peek(), index))),
    [marks, count],
  );
  useLayoutEffect(() => {
    let shown: readonly ItemMark[] = items.flatMap(item => item.peek() ?? []);
    return marks.subscribe(all => {
      // Marks that did not change are the same objects.
      const changed = [
        ...shown.filter(mark => !all.includes(mark)),
        ...all.filter(mark => !shown.includes(mark)),
      ];
      shown = all;
      for (const { item_index } of changed) {
        const item = items[item_index];
        if (item) item.value = markAt(all, item_index);
      }
    });
  }, [marks, items]);
  return items;
}
