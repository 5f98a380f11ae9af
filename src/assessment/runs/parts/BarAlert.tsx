import type { ComponentChildren } from 'preact';
import styles from './BarAlert.module.css';

export interface BarAlertProps {
  tone?: 'alert' | 'careful';
  children: ComponentChildren;
  'data-testid'?: string;
}

/** An alert small enough for the bar under the items. */
export function BarAlert({ tone = 'alert', children, ...rest }: BarAlertProps) {
  return (
    <p {...rest} role={tone === 'alert' ? 'alert' : 'status'} class={styles.note} data-tone={tone}>
      {children}
    </p>
  );
}
