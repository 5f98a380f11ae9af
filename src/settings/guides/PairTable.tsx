/*
 * Draws pairs of texts as a table whose first column holds the row headers.
 */
import styles from './guides.module.css';

interface PairTableProps {
  caption?: string;
  head: readonly [string, string];
  /**
   * The first text of a pair is also the row's key, so it must not occur twice in one table.
   */
  rows: readonly (readonly [string, string])[];
  testid: string;
}

/** Two columns of words; they fit side by side on a phone too. */
export function PairTable({ caption, head, rows, testid }: PairTableProps) {
  return (
    <table class={styles.pairs} data-testid={testid}>
      {caption && <caption>{caption}</caption>}
      <thead>
        <tr>
          <th scope="col">{head[0]}</th>
          <th scope="col">{head[1]}</th>
        </tr>
      </thead>
      <tbody>
        {rows.map(([name, text]) => (
          <tr key={name} data-testid={`${testid}-row`}>
            <th scope="row">{name}</th>
            <td>{text}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}
