import type { ComponentChildren } from 'preact';
import styles from './Loading.module.css';

/** Appears after a moment only, so that a quick load does not flicker. */
export function Loading({ children = 'Loading…' }: { children?: ComponentChildren }) {
  return (
    <p role="status" class={styles.loading}>
      <span class={styles.wheel} aria-hidden="true" />
      {children}
    </p>
  );
}
