import type { ReadonlySignal } from '@preact/signals';
import styles from './PaceBar.module.css';

interface PaceBarProps {
  /** Every change starts the bar afresh. */
  restarts: ReadonlySignal<number>;
  seconds: number;
}

/** Fills while the child thinks; when it is full, the grid's edge lights up once. */
export function PaceBar({ restarts, seconds }: PaceBarProps) {
  return (
    <span
      key={restarts.value}
      class={styles.pace}
      style={{ '--beat': `${seconds}s` }}
      aria-hidden="true"
    >
      <span class={styles.bar} />
    </span>
  );
}
