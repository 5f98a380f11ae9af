import type { CardLine } from '../../../rules/assessment/placement/placement-cards.ts';
import styles from './SheetLineGrid.module.css';

interface Props {
  lines: readonly CardLine[];
  /** So many equal columns; with 0 the items share their row. */
  columns?: number;
  /** Ends each row with the number of items so far. */
  runningCount?: boolean;
  /** Starts each row with its first item's number, not with a box for a skipped line. */
  itemNumbers?: boolean;
}

/** The items of a card on a record sheet, line by line, with room under each for a mark. */
export function SheetLineGrid({ lines, columns = 0, runningCount, itemNumbers }: Props) {
  return (
    <div class={styles.grid} style={{ '--columns': columns }}>
      {lines.map(({ number, cells }) => (
        <div key={number} class={styles.line} data-line={number}>
          <span class={styles.start}>
            {itemNumbers ? (
              cells[0]!.index + 1
            ) : (
              <>
                <span class="box" /> L{number}
              </>
            )}{' '}
          </span>
          <span class={columns > 0 ? styles.columns : styles.text}>
            {cells.map(({ index, token, watch }) => (
              <span key={index} class={styles.cell} data-index={index}>
                {token}
                {watch && <sup class={styles.watch}>{watch}</sup>}{' '}
              </span>
            ))}
          </span>
          {runningCount && <span class={styles.count}>{cells.at(-1)!.index + 1}</span>}
        </div>
      ))}
    </div>
  );
}
