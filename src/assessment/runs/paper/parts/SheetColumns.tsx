import type { ComponentChildren } from 'preact';
import styles from './SheetColumns.module.css';

/** The items of a part, then its boxes: beside them where there is room. */
export function SheetColumns({ items, boxes }: Record<'items' | 'boxes', ComponentChildren>) {
  return (
    <div class={styles.place}>
      <div class={styles.columns}>
        <div class={styles.items}>{items}</div>
        <div class={styles.boxes}>{boxes}</div>
      </div>
    </div>
  );
}
