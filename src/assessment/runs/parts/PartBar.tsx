import type { ComponentChildren } from 'preact';
import styles from './PartBar.module.css';

export interface PartBarProps {
  /** A line of its own above the rest. */
  above?: ComponentChildren;
  /** The main figure, at the left. */
  children?: ComponentChildren;
  /** The buttons that lead on. */
  actions: ComponentChildren;
}

/** Stays at the lower edge while the items scroll: the next step is always in reach of the thumb. */
export function PartBar({ above, children, actions }: PartBarProps) {
  return (
    <div class={styles.bar} data-bottom-bar>
      {above && <div class={styles.above}>{above}</div>}
      <div class={styles.figure}>{children}</div>
      <div class={styles.actions}>{actions}</div>
    </div>
  );
}
