import type { ComponentChildren } from 'preact';
import styles from './Dotted.module.css';

/** Words side by side with dots between them; no line begins or ends with a dot. */
export function Dotted({ parts }: { parts: readonly ComponentChildren[] }) {
  return (
    <span class={styles.row}>
      {parts.filter(Boolean).map((part, index) => (
        <span key={index} class={styles.part}>
          {index > 0 && <span class={styles.dot}> · </span>}
          {part}
        </span>
      ))}
    </span>
  );
}
