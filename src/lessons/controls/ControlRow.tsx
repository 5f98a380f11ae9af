/*
 * Draws a group of controls whose visible label is also its accessible name.
 */
import type { ComponentChildren } from 'preact';
import { useId } from 'preact/hooks';
import styles from './Controls.module.css';

/** Buttons that belong together, under their name. */
export function ControlRow({ label, children }: { label: string; children: ComponentChildren }) {
  // Many rows share one page, so each needs its own id.
  const id = useId();
  return (
    <div role="group" aria-labelledby={id} class={styles.group}>
      <p id={id} class={styles.label}>
        {label}
      </p>
      <div class={styles.buttons}>{children}</div>
    </div>
  );
}
