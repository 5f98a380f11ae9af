import { useLayoutEffect, useRef } from 'preact/hooks';
import { hasDeletedType } from '../../../rules/course/plan/block-types/block-types.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/class-timelines.ts';
import {
  blockOfRow,
  isAfterPictureBook,
  isRowDone,
  rowSubLine,
} from '../../../rules/planning/builder/class-row.ts';
import { shortClassName } from '../../../rules/planning/builder/class-summaries.ts';
import { classNames } from '../../../ui/class-names.ts';
import type { RowProps } from '../class-view.ts';
import styles from './PlanRow.module.css';

interface RowTitleProps extends RowProps {
  rows: readonly ClassTimelineRow[];
  isOpen: boolean;
}

/** What the row is; a block's opens its details. */
export function RowTitle({ view, row, rows, isOpen }: RowTitleProps) {
  const { day, plan, cls, stories, openRow } = view;
  const block = blockOfRow(plan, row);
  const subLine = rowSubLine(day, plan, row, stories.packOf);
  const toggle = useRef<HTMLButtonElement>(null);
  // The details that closed above may have been higher than the window.
  useLayoutEffect(() => {
    if (isOpen) toggle.current?.scrollIntoView({ block: 'nearest' });
  }, [isOpen]);
  const words = (
    <>
      <span class={styles.name}>
        <b data-testid="row-title">
          {row.label}
          {row.half && ` · ${row.half === 1 ? 'first' : 'second'} half`}
        </b>
        {isAfterPictureBook(plan, rows, row) && (
          <span class={styles.tag}>after the picture book</span>
        )}
        {row.whole && <span class={styles.tag}>Everyone</span>}
        {!row.whole && (!block || block.only) && (
          <span class={classNames(styles.tag, styles.own)}>{shortClassName(cls)} only</span>
        )}
        {isRowDone(day, plan, row, cls) && (
          <span class={classNames(styles.tag, styles.done)}>✓ Done</span>
        )}
        {block && hasDeletedType(day.config, block) && (
          <span class={styles.tag} title="This block type was deleted in Teach › Blocks">
            Custom card
          </span>
        )}
      </span>
      <span class={styles.sub} title={subLine} data-testid="row-sub">
        {subLine}
      </span>
    </>
  );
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
