/*
 * Gives the parts of the block form a common frame with an optional heading, and a grid for laying
 * out fields.
 */
import type { ComponentChildren } from 'preact';
import styles from './FormPart.module.css';

interface FormPartProps {
  title?: string;
  /**
   * Shown inside the heading, so it has no effect without a title.
   */
  hint?: string;
  children: ComponentChildren;
}

export function FormPart({ title, hint, children }: FormPartProps) {
  return (
    <div class={styles.part}>
      {title && (
        <h2>
          {title} {hint && <span class={styles.hint}>{hint}</span>}
        </h2>
      )}
      {children}
    </div>
  );
}

/** Fields side by side, as many as there is room for. */
export function FieldGrid({ children }: { children: ComponentChildren }) {
  return <div class={styles.grid}>{children}</div>;
}
