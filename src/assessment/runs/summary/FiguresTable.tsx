import type { ComponentChildren } from 'preact';
import styles from './FiguresTable.module.css';

export interface FiguresRow {
  heading: string;
  /** One for each column. */
  cells: readonly ComponentChildren[];
  testid?: string;
  part?: string;
}

interface FiguresTableProps {
  label: string;
  /** Stands above the rows' headings. */
  corner?: string;
  columns: readonly string[];
  rows: readonly FiguresRow[];
  'data-testid': string;
}

/** Figures to compare side by side: on a phone, too, the columns stay columns. */
export function FiguresTable({ label, corner, columns, rows, ...rest }: FiguresTableProps) {
  return (
    <table {...rest} class={styles.table} aria-label={label}>
      <thead>
        <tr>
          {corner ? <th scope="col">{corner}</th> : <td />}
          {columns.map(column => (
            <th key={column} scope="col">
              {column}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map(({ heading, cells, testid, part }) => (
          <tr key={heading} data-testid={testid} data-part={part}>
            <th scope="row">{heading}</th>
            {cells.map((cell, column) => (
              <td key={columns[column]}>{cell}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
