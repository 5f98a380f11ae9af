/*
 * Two small building blocks for the prompts, a paragraph for one text and a list for several, that
 * draw nothing when empty, which spares their callers the test.
 */
import styles from './Prompts.module.css';

/** Nothing without a text. */
export function Line({ text, testid }: { text: string | null | undefined; testid: string }) {
  return text ? <p data-testid={testid}>{text}</p> : null;
}

/** Nothing without lines. */
export function Lines({ lines, testid }: { lines: readonly string[]; testid?: string }) {
  if (lines.length === 0) return null;
  // With the index as key, two equal lines may stand in one list.
  return (
    <ul class={styles.lines} data-testid={testid}>
      {lines.map((line, index) => (
        <li key={index}>{line}</li>
      ))}
    </ul>
  );
}
