import type { ButtonHTMLAttributes } from 'preact';
import styles from './ClassButton.module.css';

/** Opens a class: its badge with small lines under it, edged in the colour `--edge`. */
export function ClassButton(props: Omit<ButtonHTMLAttributes, 'class' | 'type'>) {
  return <button {...props} type="button" class={styles.button} />;
}
