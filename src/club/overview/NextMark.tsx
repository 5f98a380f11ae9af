import styles from './NextMark.module.css';

/** Marks the session that comes next. */
export function NextMark() {
  return (
    <span class={styles.mark} data-testid="next-mark">
      Next
    </span>
  );
}
