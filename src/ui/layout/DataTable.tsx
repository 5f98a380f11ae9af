import type { ComponentChildren, HTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './DataTable.module.css';

export interface Column<Row> {
  label: ComponentChildren;
  cell: (row: Row) => ComponentChildren;
  /** Numbers stand at the end of their column. */
  numeric?: boolean;
  /** Where it gives something, that stands across this column and all after it. */
  across?: (row: Row) => ComponentChildren;
}

interface DataTableProps<Row> {
  /** Names the table for screen readers. */
  label: string;
  /** The first column names the row; on a phone it heads the row's card. */
  columns: readonly Column<Row>[];
  rows: readonly Row[];
  rowKey: (row: Row) => string | number;
  /** Attributes of a row's element, such as its test id. */
  rowProps?: (row: Row) => HTMLAttributes<HTMLTableRowElement> & { 'data-testid'?: string };
  /** Shown in place of a table without rows. */
  empty?: ComponentChildren;
  class?: string;
  'data-testid'?: string;
}

/** A table that becomes a list of cards where it is narrow. */
export function DataTable<Row>(props: DataTableProps<Row>) {
  const { label, columns, rows, rowKey, rowProps, empty, class: extra } = props;
  if (rows.length === 0 && empty) return <>{empty}</>;
  return (
    <div class={classNames(styles.frame, extra)}>
      <table aria-label={label} data-testid={props['data-testid']} class={styles.table}>
        <thead>
          <tr>
            {columns.map((column, index) => (
              <th key={index} scope="col" class={column.numeric ? styles.numeric : undefined}>
                {column.label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(row => (
            <tr key={rowKey(row)} {...rowProps?.(row)}>
              {cellsOf(row, columns)}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

function cellsOf<Row>(row: Row, columns: readonly Column<Row>[]) {
  const from = columns.findIndex(column => column.across?.(row));
  const cells = (from < 0 ? columns : columns.slice(0, from)).map((column, index) =>
    index === 0 ? (
      <th key={index} scope="row">
        {column.cell(row)}
      </th>
    ) : (
      <td key={index} class={column.numeric ? styles.numeric : undefined}>
        <span class={styles.label} aria-hidden="true">
          {column.label}
        </span>
        <div class={styles.value}>{column.cell(row)}</div>
      </td>
    ),
  );
  if (from < 0) return cells;
  const rest = (
    <td key="across" colSpan={columns.length - from}>
      {columns[from]!.across!(row)}
    </td>
  );
  return [...cells, rest];
}
