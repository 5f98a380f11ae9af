/*
 * Draws a line of the grid with its skip button and works out from signals whether the line is
 * skipped and whether the cursor is in it. The button has no click handler: ScoreGrid catches the
 * click and decides between skip and undo.
 */
import { computed, type ReadonlySignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import type { LineRange } from '../../../rules/assessment/marks/marks.ts';
import { NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import styles from './GridLine.module.css';
import type { MarkSignal } from './use-item-marks.ts';

interface GridLineProps {
  line: LineRange;
  /** From 1. */
  number: number;
  /** Of all items of the grid. */
  marks: readonly MarkSignal[];
  current: ReadonlySignal<number>;
  disabled: boolean;
  children: ComponentChildren;
}

/** A line of items with the button that marks all of it as skipped. */
export function GridLine(props: GridLineProps) {
  const { line, number, marks, current, disabled, children } = props;
  const { start, end } = line;
  // The end of a line is inclusive, so 3 to 5 is sliced as 3 to 6. One item with another outcome,
  // or with none, makes the line count as not skipped.
  const skipped = useMemo(
    () =>
      computed(() =>
        marks.slice(start, end + 1).every(mark => mark.value?.outcome === 'SKIPPED_LINE'),
      ),
    [marks, start, end],
  );
  // A move from item 3 to 4 within a line leaves this true, so the line is not drawn again for it.
  const hasCursor = useMemo(
    () => computed(() => current.value >= start && current.value <= end),
    [current, start, end],
  );
  const isSkipped = skipped.value;
  return (
    <div class={styles.line} data-line={number}>
      <button
        type="button"
        {...NEIGHBOURS_COUNT}
        class={styles.skip}
        aria-label={`Skip line ${number}`}
        aria-pressed={isSkipped}
        // Only here: Tab then leaves a long text at once.
        tabIndex={hasCursor.value ? 0 : -1}
        title={
          isSkipped ? 'Line skipped (all wrong). Tap to undo.' : 'Skip the whole line (all wrong)'
        }
        disabled={disabled}
      >
        <span class={styles.number}>{number}</span>
        <span>{isSkipped ? 'undo' : 'skip'}</span>
      </button>
      <div class={styles.items}>{children}</div>
    </div>
  );
}
