import type { ComponentChildren } from 'preact';
import styles from './SheetTable.module.css';

export interface SheetColumn<Row> {
  label: string;
  /** What a short label stands for. */
  title?: string;
  cell: (row: Row) => ComponentChildren;
}

interface SheetTableProps<Row> {
  /** Names the table for screen readers. */
  label: string;
  /** The first column names the row. */
  columns: readonly SheetColumn<Row>[];
  rows: readonly Row[];
  /** All columns but the first hold figures. */
  figures?: boolean;
  /** Stand under the last columns, after the word "Total". */
  totals?: readonly string[];
  'data-testid'?: string;
}

/** A ruled table that stays a table on a phone, where it scrolls sideways, and on paper. */
export function SheetTable<Row>(props: SheetTableProps<Row>) {
  const { label, columns, rows, figures, totals } = props;
  const [first, ...others] = columns;
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be within reach of the keys.
    <section class={styles.frame} aria-label={label} tabIndex={0}>
      <table class={styles.table} data-figures={figures} data-testid={props['data-testid']}>
        <thead>
          <tr>
            {columns.map(column => (
              <th key={column.label} scope="col" title={column.title}>
                {column.label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row, index) => (
            <tr key={index}>
              <th scope="row">{first?.cell(row)}</th>
              {others.map(column => (
                <td key={column.label}>{column.cell(row)}</td>
              ))}
            </tr>
          ))}
        </tbody>
        {totals && (
          <tfoot>
            <tr>
              <th scope="row" colSpan={columns.length - totals.length}>
                Total
              </th>
              {totals.map((total, index) => (
                <td key={index}>{total}</td>
              ))}
            </tr>
          </tfoot>
        )}
      </table>
    </section>
  );
}
