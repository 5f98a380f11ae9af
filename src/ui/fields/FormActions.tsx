import type { ComponentChildren } from 'preact';
import styles from './FormActions.module.css';

/** The buttons that end a form: the way back first, the main one last, as in every dialog. */
export function FormActions({ children }: { children: ComponentChildren }) {
  return <div class={styles.actions}>{children}</div>;
}
