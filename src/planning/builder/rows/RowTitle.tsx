/*
 * Writes the name of a row with its pills and a line below, and makes it the switch for the
 * details if a block stands behind it. The open row is held as one key in the view, so a press
 * either writes this row's key or clears it with null. The parent works out isOpen from that key
 * and passes it back, and the scrolling here follows that change.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import {
  hasDeletedType,
  isUnheardType,
} from '../../../rules/course/plan/block-types/block-types.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import {
  blockOfRow,
  isAfterPictureBook,
  isRowDone,
  rowSubLine,
} from '../../../rules/planning/builder/class-row.ts';
import { shortClassName } from '../../../rules/planning/builder/class-summaries.ts';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import type { RowProps } from '../class-view.ts';
import styles from './PlanRow.module.css';

/**
 * The rows are needed because "after the picture book" depends on the neighbours and not on this
 * row alone.
 */
interface RowTitleProps extends RowProps {
  rows: readonly ClassTimelineRow[];
  isOpen: boolean;
}

/** What the row is; a block's opens its details. */
export function RowTitle({ view, row, rows, isOpen }: RowTitleProps) {
  const { day, plan, cls, stories, openRow } = view;
  const block = blockOfRow(plan, row);
  const subLine = rowSubLine(day, plan, row, stories.packOf);
  // Stays empty for a row without a block, which draws no button; hence the optional call below.
  const toggle = useRef<HTMLButtonElement>(null);
  // The details that closed above may have been higher than the window.
  useLayoutEffect(() => {
    // Runs once the new layout is in place and before it is painted. With 'nearest' a button that
    // is already in view stays put; one that slid above the window is brought back to its edge.
    if (isOpen) toggle.current?.scrollIntoView({ block: 'nearest' });
  }, [isOpen]);
  // Shared by both forms below, so a class part and a block show the same title and differ only in
  // whether it can be pressed.
  const words = (
    <>
      <span class={styles.name}>
        <b data-testid="row-title">
          {row.label}
          {row.half && ` · ${row.half === 1 ? 'first' : 'second'} half`}
        </b>
        {isAfterPictureBook(day, plan, rows, row) && (
          <StatusPill>after the picture book</StatusPill>
        )}
        {row.whole && <StatusPill>Everyone</StatusPill>}
        {!row.whole && (!block || block.only) && (
          <StatusPill class={styles.own}>{shortClassName(cls)} only</StatusPill>
        )}
        {isRowDone(day, plan, row, cls) && <StatusPill tone="good">✓ Done</StatusPill>}
        {block && hasDeletedType(day.config, block) && (
          <StatusPill
            title={
              isUnheardType(day.config, block)
                ? undefined
                : 'This block type was deleted in Teach › Blocks'
            }
          >
            Custom card
          </StatusPill>
        )}
      </span>
      <span class={styles.sub} title={subLine}>
        {subLine}
      </span>
    </>
  );
  // A class part has no details here, so it gets a plain box instead of a button that would do
  // nothing.
  if (!block) return <div class={styles.title}>{words}</div>;
  return (
    <button
      ref={toggle}
      type="button"
      class={styles.title}
      aria-expanded={isOpen}
      data-testid="row-toggle"
      onClick={() => (openRow.value = isOpen ? null : row.key)}
    >
      {words}
      <span class={styles.more}>{isOpen ? '▴' : '▾'} Details</span>
    </button>
  );
}
